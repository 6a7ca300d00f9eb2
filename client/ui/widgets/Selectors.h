#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "client/ui/widgets/ZanterButton.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

/// Lets the player choose one of several texts with two arrow buttons, or with left and right while it is selected. It
/// doesn't wrap around.
class ZanterComboBox : public Widget {
public:
  struct OptionData {
    std::string m_Text;
    static void Describe(Schema<OptionData>& schema);
  };
  static constexpr int MaxIndicators = 5;  // indicator dots are hidden if there are more options

  /// After changing the options, call RefreshComboBoxIndicator and SetValue.
  std::vector<OptionData>& Options() { return m_comboBoxOptions; }
  void ClearOptions() { m_comboBoxOptions.clear(); }
  int Value() const { return m_Index; }
  /// Raises the event even if the index doesn't change.
  void SetValue(int index);
  Event<int> onValueChanged;

  /// Creates the indicator dots again, one for each option.
  void RefreshComboBoxIndicator();
  /// Highlights the indicator dot of the selected option.
  void RefreshShownValue();

  bool WhenSteered(Vec2 direction) override;
  static void Describe(Schema<ZanterComboBox>& schema);

private:
  void WhenWoken() override { SetValue(0); }
  void WhenStarted() override;
  void WhenDestroyed() override;
  void Step(int by);
  int Count() const { return int(m_comboBoxOptions.size()); }

  Ref<Label> m_selectedTxt;
  Ref<ZanterButton> m_leftSelectorBtn, m_rightSelectorBtn;
  Ref<Image> m_comboBoxIndicatorTemplate;
  Ref<Node> m_comboBoxIndicatorContainer;
  Ref<Sprite> m_comboBoxIndicatorSelectedImg, m_comboBoxIndicatorUnselectedImg;
  std::vector<OptionData> m_comboBoxOptions;
  int m_Index = 0;
};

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
  bool WhenSteered(Vec2 direction) override;
  void Step(int by);
  void Refresh(bool notify);
  int Count() const { return int(m_Entries.size()); }

  Ref<Button> m_PreviousButton, m_NextButton;
  Ref<LocalizedUIText> m_LocalizedText;
  std::vector<StepperEntry> m_Entries;
  int m_SelectedIndex = 0;
};

}  // namespace Zanter
