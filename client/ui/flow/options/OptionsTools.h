#pragma once
#include "client/game/startup/config/GameOptionsConfig.h"
#include "client/ui/widgets/Selectors.h"
#include "engine/canvas/widgets/DropDown.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

#include <functional>

// What the screens and pages of options share.
namespace Zanter {

/// The player's options. No screen keeps a copy of them.
GameOptionsConfig& PlayerOptions();

/// Sliders go from 0 to 1, volumes to 100. A half goes to the even neighbour.
int VolumeOf(const Slider& slider);
void ShowVolume(Slider& slider, int volume);

/// The names of the quality levels, from the lowest, in the player's language.
std::vector<std::string> QualityLevelNames();

/// Makes changes outlast a kill of the program. The file is written once the player has paused, not for each step of a
/// slider.
class OptionsWriter {
public:
  void SaveAndApply(GameOptionsGroup& group);
  void Reset(GameOptionsGroup& group);
  void WriteSoon();

private:
  Running m_write;
};

/// Handlers on controls that are all taken off together.
class ControlHandlers {
public:
  ControlHandlers() = default;
  ControlHandlers(const ControlHandlers&) = delete;
  ~ControlHandlers() { Clear(); }

  /// `handler()` runs at each click on a button, and at each change of another control.
  template <class W, class F> void Add(Ref<W> control, F handler) {
    Attach(EventOf(*control), handler);
    m_removers.push_back([this, control] {
      if (control) EventOf(*control).RemoveAllOf(this);
    });
  }
  /// The same for a handler that serves several controls, and is told which one it was.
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

/// Gives the stepper or drop-down beside it entries that follow the language.
class LocalizedEntries : public Component {
public:
  static void Describe(Schema<LocalizedEntries>& schema);

private:
  void WhenWoken() override { m_entries.Compose(Bind<&LocalizedEntries::Fill>(this)); }
  void Fill();

  std::vector<int32_t> m_lines;
  ComposedText m_entries;
};

/// Leaves the chosen index as it is.
void SetEntries(ZanterComboBox& stepper, const std::vector<std::string>& texts);

}  // namespace Zanter
