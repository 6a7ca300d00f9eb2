#pragma once
#include "client/ui/widgets/ZanterButton.h"

namespace Engine {
class Label;
}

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

  bool WhenNavigated(Vec2 direction) override;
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

}  // namespace Zanter
