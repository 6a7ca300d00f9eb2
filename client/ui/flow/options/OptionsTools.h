#pragma once
#include "client/game/startup/config/GameOptionsConfig.h"
#include "client/ui/widgets/ZanterComboBox.h"
#include "engine/canvas/widgets/DropDown.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

#include <functional>

// Functions that the screens and pages of options share.
namespace Zanter {

/// Returns the player's options. Screens don't keep a copy of them.
GameOptionsConfig& PlayerOptions();

/// Converts the value of a slider (0 to 1) to a volume (0 to 100). Halves are rounded to the nearest even number.
int VolumeOf(const Slider& slider);
void ShowVolume(Slider& slider, int volume);

/// Returns the names of the quality levels in the current language, lowest first.
std::vector<std::string> QualityLevelNames();

/// Saves changed options soon after the last change, so that they aren't lost if the program is killed. It waits for a
/// pause, so that dragging a slider doesn't write the file at each step.
class OptionsWriter {
public:
  void SaveAndApply(GameOptionsGroup& group);
  void Reset(GameOptionsGroup& group);
  void WriteSoon();

private:
  RoutineHandle m_write;
};

/// A list of handlers on controls, which can be removed together.
class ControlHandlers {
public:
  ControlHandlers() = default;
  ControlHandlers(const ControlHandlers&) = delete;
  ~ControlHandlers() { Clear(); }

  /// Calls `handler()` when a button is clicked, or when the value of another control changes.
  template <class W, class F> void Add(Ref<W> control, F handler) {
    Attach(EventOf(*control), handler);
    m_removers.push_back([this, control] {
      if (control) EventOf(*control).RemoveAllOf(this);
    });
  }
  /// Adds a handler that is shared by several controls. It receives the control as its argument.
  template <class T, class Base, class W>
  void Add(std::initializer_list<Ref<W>> controls, T* owner, void (T::*handler)(Base&)) {
    for (const Ref<W>& control : controls) Add(control, [=] { (owner->*handler)(*control); });
  }
  void Clear();

private:
  static Event<>& EventOf(Button& button) { return button.m_clicked; }
  static Event<int>& EventOf(ZanterComboBox& stepper) { return stepper.onValueChanged; }
  static Event<int>& EventOf(DropDown& list) { return list.m_changed; }
  static Event<float>& EventOf(Slider& slider) { return slider.m_changed; }
  static Event<bool>& EventOf(Toggle& toggle) { return toggle.m_changed; }

  template <class F, class... A> void Attach(Event<A...>& event, F handler) {
    event.Add(Bind(this, [handler](A...) { handler(); }));
  }

  std::vector<std::function<void()>> m_removers;
};

/// Fills the stepper or drop-down list on the same node with localized entries, and updates them if the language
/// changes.
class LocalizedEntries : public Component {
public:
  static void Describe(Schema<LocalizedEntries>& schema);

private:
  void WhenWoken() override { m_entries.Compose(Bind<&LocalizedEntries::Fill>(this)); }
  void Fill();

  std::vector<int32_t> m_lines;  // localization keys of the entries
  ComposedText m_entries;
};

/// Replaces the texts and keeps the selected index. Call SetValue to display the new text.
void SetEntries(ZanterComboBox& stepper, const std::vector<std::string>& texts);

}  // namespace Zanter
