#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Engine {
class Button;
}

namespace Zanter {

/// Steps through localized entries, each of which has a number as its value. If there is a Widget on the same node,
/// left and right also change the entry while it is selected.
class StringStepper : public UIBehaviour, public ISelect {
public:
  struct StepperEntry {
    int32_t m_Value = 0;
    int32_t m_StringId = LocalizationDB::InvalidID;
    static void Describe(Schema<StepperEntry>& schema);
  };

  /// Returns 0 and logs a warning if there are no entries.
  int32_t Value() const;
  /// Selects the first entry with that value without raising the event.
  void SetValue(int32_t value);
  void AddEntry(int32_t stringId, int32_t value);
  void ClearEntries();
  Event<int32_t> m_OnValueChanged;

  static void Describe(Schema<StringStepper>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  bool CanBeSelected() const override { return false; }  // the widget on the same node decides this
  bool WhenNavigated(Vec2 direction) override;
  void Step(int by);
  void Refresh(bool notify);
  int Count() const { return int(m_Entries.size()); }

  Ref<Button> m_PreviousButton, m_NextButton;
  Ref<LocalizedUIText> m_LocalizedText;
  std::vector<StepperEntry> m_Entries;
  int m_SelectedIndex = 0;
};

}  // namespace Zanter
