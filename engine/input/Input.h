#pragma once
#include "engine/input/ActionState.h"
#include "engine/input/PadDrag.h"
#include "engine/input/Pointers.h"

#include <map>
#include <span>

namespace Engine {

/// An input device of the player. Refer to it by its id, as gamepads can be unplugged.
struct Controller {
  int m_id = 0;
  ControllerKind m_kind = ControllerKind::Keyboard;
  std::string m_name, m_model;  // the device's own name, and an id shared by all gamepads of this model
  double m_lastActive = -1;     // time of the clock passed to Update
};

/// Converts the player's input to the actions of an InputMap.
///
/// Update runs once a frame, before the game's own code. It processes the events of all devices in order; raises
/// pointer events, after which on-screen controls write their values; sets the values of all actions for the whole
/// frame; and finally raises the events for pressed and released actions. A button that was pressed and released
/// between two frames counts as held for one frame, so that no tap gets lost at a low frame rate. Use it on the main
/// thread only.
class Input {
public:
  Input(Device& device, const InputMap& map);
  Input(const Input&) = delete;
  Input& operator=(const Input&) = delete;

  void Update(double now);
  /// Adds a source of events besides the device, such as a script.
  void AddSource(IInputSource& source) { m_sources.push_back(&source); }
  void RemoveSource(IInputSource& source) { std::erase(m_sources, &source); }

  // Values of actions in this frame. They are 0 or false for an action that isn't in the map.
  float Axis(int action) const { return Find(action).m_axis; }
  /// Use this for steps, such as in a menu. Unlike Axis, it also returns a side of an axis that was pressed and
  /// released between two frames.
  float Push(int action) const { return Find(action).m_push; }
  bool Held(int action) const { return Find(action).m_held; }
  bool WasHeld(int action) const { return Find(action).m_wasHeld; }  // in the previous frame
  bool WentDown(int action) const { return Find(action).m_wentDown; }
  bool WentUp(int action) const { return Find(action).m_wentUp; }
  /// Returns whether actions may have gone up in this frame without a release by the player: their bindings were
  /// disabled, the window lost the focus, or a gamepad was unplugged.
  bool WasInterrupted() const { return m_wasInterrupted; }

  /// These events pass the action's id to the listener: `input.WhenPressed(MenuB).Add(Bind<&Prompt::Close>(this));`
  Event<int>& WhenPressed(int action) { return Find(action).m_pressed; }
  Event<int>& WhenPressedNegative(int action) { return Find(action).m_pressedNegative; }
  Event<int>& WhenReleased(int action) { return Find(action).m_released; }
  /// Raised once for each press that lasts this long.
  Event<int>& WhenHeldFor(int action, float seconds) { return Find(action).WhenHeldFor(seconds); }
  /// Raised in every frame in which the action's value isn't 0.
  Event<int>& WhileActive(int action) { return Find(action).m_active; }

  // A binding works while both the category of its action and its kind of controller are enabled. If a button is
  // already held when its binding becomes enabled, it must be pressed again.
  void EnableCategory(int category, bool on);
  void EnableKind(ControllerKind kind, bool on);
  /// Makes all that is held count as released until the player releases it, also for axes.
  void IgnoreHeld();
  /// Disables all bindings of keyboard and mouse while a tool uses these devices, whatever else is enabled. Calls are
  /// counted: each call with true needs one with false.
  void CaptureKeysAndMouse(bool captures);
  bool AreKeysAndMouseCaptured() const { return m_captures > 0; }
  /// Enables the categories that this rule set of the map lists, and disables all others.
  void UseRuleSet(int id);
  /// Sets whether input continues while another window has the focus. By default, losing the focus releases everything.
  void SetWorksWithoutFocus(bool works);

  const InputMap& Map() const { return m_map; }
  const std::vector<InputBinding>& Bindings() const { return m_bindings; }
  void SetBindings(std::vector<InputBinding> bindings);
  /// Returns the first enabled binding of the action for this kind of controller. Null if there is none.
  const InputBinding* FindBinding(int action, ControllerKind kind) const;

  /// Returns the keyboard, the mouse, the on-screen controls and the gamepads, in this order.
  std::span<const Controller> Controllers() const { return m_controllers; }
  const Controller* FindController(int id) const;
  /// Returns null before any controller was used, and after the last used one was unplugged.
  const Controller* LastActive() const { return FindController(m_lastActive); }
  Event<const Controller&> m_lastActiveChanged;

  Pointers m_pointers;
  /// Raised for all events of devices before they take effect. For typed text, repeated keys and keys of tools.
  Event<const InputEvent&> m_raw;
  /// Returns the current value of the device's element.
  float Value(Element element) const { return m_values[size_t(element)]; }

  /// Sets the value of an on-screen control, also for scripts and tools that simulate one. It stays until it is set
  /// again.
  void WriteControl(Element control, float value);
  /// Raised when on-screen controls should write their values: after each pointer event, and once in every frame.
  Event<> m_pollControls;
  std::map<Element, PadDrag> m_padDrags;  // of on-screen pads; the key is the element that shows the x coordinate
  /// Returns the time of the event that is being processed.
  double Now() const { return m_now; }

private:
  struct BindingState {  // state of the binding with the same index in m_bindings
    ActionState* m_action = nullptr;
    bool m_isOn = false;
    bool m_waits = false;  // the element must be released before the binding works
  };
  using PadValues = std::array<float, size_t(Element::Control0) - size_t(Element::PadA)>;

  const ActionState& Find(int action) const { return const_cast<Input*>(this)->Find(action); }
  ActionState& Find(int action);

  void Apply(const InputEvent& event);
  void ApplyChange(const InputEvent& event);
  void AddPad(const InputEvent& event);
  void RemovePad(const InputEvent& event);
  void ReadPads(Element element);
  void ReadAllPads();
  bool IsListening() const { return m_hasFocus || m_worksWithoutFocus; }
  void FollowFocus();
  void Use(int controller);
  bool IsNudge(const InputEvent& event);
  bool IsInUse(const Controller& controller) const;
  void SetValue(Element element, float value);
  void SwitchBindings();
  void UpdateAction(ActionState& action);
  void RaisePendingEvents();

  Device& m_device;
  const InputMap& m_map;
  std::vector<IInputSource*> m_sources;
  std::vector<InputEvent> m_events;
  double m_now = 0;
  bool m_hasFocus = true, m_worksWithoutFocus = false;
  bool m_isInterrupted = false, m_wasInterrupted = false;  // since the last update, and in the frame before it

  std::array<float, ElementCount> m_values{};
  std::map<int, PadValues> m_pads;  // keys are controller ids
  std::vector<Controller> m_controllers;
  int m_lastActive = -1;
  Vec2 m_mouseMoved;  // in pixels, since another controller was used

  std::map<int, ActionState> m_actions;
  ActionState m_unknown;
  std::vector<InputBinding> m_bindings;
  std::vector<BindingState> m_bindingStates;
  std::vector<int> m_categoriesOff;
  std::vector<ControllerKind> m_kindsOff;
  int m_captures = 0;
  std::vector<PendingEvent> m_pending, m_raising;
};

}  // namespace Engine
