#pragma once
#include "client/ui/flow/options/UIPanelOptions.h"

namespace Zanter {

class UIPanelOptionsGameplay : public UIPanelOptions {
public:
  void OnOpen() override;

  static void Describe(Schema<UIPanelOptionsGameplay>& schema);

private:
  std::array<std::pair<Ref<Slider>, GameOptionsParamFloat*>, 3> Sliders() const;
  void LoadValues();
  void SetComboBox(ZanterComboBox& stepper);
  void SetSlider(Slider& slider);
  void SetToggle(Toggle& toggle);
  void ResetGameplayOptions();

  Ref<ZanterComboBox> m_aimModeDropdown;
  Ref<Slider> m_aimSnapElasticitySlider, m_xsensitivitySlider, m_ysensitivitySlider;
  Ref<Node> m_aimSnapElasticityObject;
  Ref<Toggle> m_invertAxisToggle;
  Ref<Button> m_resetButton;
};

}  // namespace Zanter
