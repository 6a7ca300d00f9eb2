#pragma once
#include "engine/input/ActionState.h"
#include "engine/input/Pointers.h"

#include <map>
#include <span>

namespace Engine {

/// Something that the player holds. Known by id, as pads unplug.
struct Controller {
  int m_id = 0;
  ControllerKind m_kind = ControllerKind::Keyboard;
  std::string m_name, m_model;  // a pad's own name, and the id that all pads of its model share
  double m_lastActive = -1;     // on the clock that Update is given
};

/// What the player does, as actions of an InputMap.
///
/// Update runs once a frame, before the game's own code. It takes what has happened on the devices, in that order;
/// tells pointer events, after which on-screen controls write their values; fixes the values of all actions for the
/// whole frame; and at last tells what was pressed and released. What was pressed and let go between two frames is held
/// for one of them, so no tap gets lost at a low frame rate. Main thread.
class Input {
public:
  Input(Device& device, const InputMap& map);
  Input(const Input&) = delete;
  Input& operator=(const Input&) = delete;

  void Update(double now);
  /// Something that is played beside the devices, such as a script.
  void AddSource(IInputSource& source) { m_sources.push_back(&source); }
  void RemoveSource(IInputSource& source) { std::erase(m_sources, &source); }

  // Actions. One that isn't in the map is never touched.
  float Axis(int action) const { return Find(action).m_axis; }
  /// For steps, as through a menu: an axis that was tapped between two frames counts for one of them, too.
  float Push(int action) const { return Find(action).m_push; }
  bool Held(int action) const { return Find(action).m_held; }
  bool WasHeld(int action) const { return Find(action).m_wasHeld; }  // in the frame before
  bool WentDown(int action) const { return Find(action).m_wentDown; }
  bool WentUp(int action) const { return Find(action).m_wentUp; }

  /// Listeners are told the action: `input.WhenPressed(MenuB).Add(Bind<&Prompt::Close>(this));`
  Event<int>& WhenPressed(int action) { return Find(action).m_pressed; }
  Event<int>& WhenPressedNegative(int action) { return Find(action).m_pressedNegative; }
  Event<int>& WhenReleased(int action) { return Find(action).m_released; }
  /// Once for each press that lasts so long.
  Event<int>& WhenHeldFor(int action, float seconds) { return Find(action).WhenHeldFor(seconds); }
  /// In every frame in which its value isn't 0.
  Event<int>& WhileActive(int action) { return Find(action).m_active; }

  // Bindings work while their action's category and their kind of controller are on. A button that is held when its
  // binding is switched on waits for a new press.
  void EnableCategory(int category, bool on);
  void EnableKind(ControllerKind kind, bool on);
  /// While a tool has them, no binding of keyboard or mouse works, whatever is enabled. Each true needs its false.
  void LendKeysAndMouse(bool lends);
  bool AreKeysAndMouseLent() const { return m_borrowers > 0; }
  void UseRuleSet(int id);
  /// Otherwise losing the focus releases everything.
  void SetWorksWithoutFocus(bool works);

  const InputMap& Map() const { return m_map; }
  const std::vector<InputBinding>& Bindings() const { return m_bindings; }
  void SetBindings(std::vector<InputBinding> bindings);
  /// The first one at work that lets such a controller do the action, if there is one.
  const InputBinding* FindBinding(int action, ControllerKind kind) const;

  /// Keyboard, mouse, the on-screen controls, then pads.
  std::span<const Controller> Controllers() const { return m_controllers; }
  const Controller* FindController(int id) const;
  /// None before the first was used, and when it is gone.
  const Controller* LastActive() const { return FindController(m_lastActive); }
  Event<const Controller&> m_lastActiveChanged;

  Pointers m_pointers;
  /// All that devices tell, just before it takes effect: typed text, repeated keys, keys for tools.
  Event<const InputEvent&> m_raw;
  /// As the device has it at present.
  float Value(Element element) const { return m_values[size_t(element)]; }

  /// What on-screen controls do, and whoever acts for them. What is written stays until it is written anew.
  void WriteControl(Element control, float value);
  /// The time for it. Comes after each pointer event, and once in every frame.
  Event<> m_eachPass;
  /// The time of what is being handled.
  double Now() const { return m_now; }

private:
  struct Work {  // of the binding at the same place
    ActionState* m_action = nullptr;
    bool m_isOn = false;
    bool m_waits = false;  // for its element to be let go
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
  bool IsInUse(const Controller& controller) const;
  void SetValue(Element element, float value);
  void SwitchBindings();
  void Settle(ActionState& action);
  void RaiseNews();

  Device& m_device;
  const InputMap& m_map;
  std::vector<IInputSource*> m_sources;
  std::vector<InputEvent> m_events;
  double m_now = 0;
  bool m_hasFocus = true, m_worksWithoutFocus = false;

  std::array<float, ElementCount> m_values{};
  std::map<int, PadValues> m_pads;  // by controller
  std::vector<Controller> m_controllers;
  int m_lastActive = -1;

  std::map<int, ActionState> m_actions;
  ActionState m_unknown;
  std::vector<InputBinding> m_bindings;
  std::vector<Work> m_work;
  std::vector<int> m_categoriesOff;
  std::vector<ControllerKind> m_kindsOff;
  int m_borrowers = 0;
  std::vector<ActionNews> m_news, m_telling;
};

}  // namespace Engine
