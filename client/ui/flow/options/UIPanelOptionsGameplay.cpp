#include "client/ui/flow/options/UIPanelOptionsGameplay.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void UIPanelOptionsGameplay::OnOpen() {
  using T = UIPanelOptionsGameplay;
  constexpr float MinSensitivity = 0.5f, MaxSensitivity = 2;
  UIPanelOptions::OnOpen();
  for (const Ref<Slider>& slider : {m_xsensitivitySlider, m_ysensitivitySlider}) {
    slider->SetRange(MinSensitivity, MaxSensitivity);  // must be set first, because SetValue clamps to the range
  }
  LoadValues();
  m_handlers.Add({m_aimModeDropdown}, this, &T::SetComboBox);
  m_handlers.Add({m_aimSnapElasticitySlider, m_xsensitivitySlider, m_ysensitivitySlider}, this, &T::SetSlider);
  m_handlers.Add(m_resetButton, [this] { ResetGameplayOptions(); });
  m_handlers.Add({m_invertAxisToggle}, this, &T::SetToggle);
}

std::array<std::pair<Ref<Slider>, GameOptionsParamFloat*>, 3> UIPanelOptionsGameplay::Sliders() const {
  GameOptionsConfig::Gameplay& gameplay = PlayerOptions().m_Gameplay;
  return {{{m_aimSnapElasticitySlider, &gameplay.m_AimSnapElasticity},
           {m_xsensitivitySlider, &gameplay.m_XSensitivity},
           {m_ysensitivitySlider, &gameplay.m_YSensitivity}}};
}

void UIPanelOptionsGameplay::LoadValues() {
  const GameOptionsConfig::Gameplay& gameplay = PlayerOptions().m_Gameplay;
  m_aimModeDropdown->SetValue(gameplay.m_AimMode);
  for (const auto& [slider, option] : Sliders()) slider->SetValue(*option);
  m_invertAxisToggle->SetOn(gameplay.m_InvertAxis != 0);
  m_aimSnapElasticityObject->SetActive(gameplay.m_AimMode != 0);
}

void UIPanelOptionsGameplay::SetComboBox(ZanterComboBox& stepper) {
  PlayerOptions().m_Gameplay.m_AimMode = stepper.Value();
  m_aimSnapElasticityObject->SetActive(stepper.Value() != 0);
  m_writer.SaveAndApply(PlayerOptions().m_Gameplay);
}

void UIPanelOptionsGameplay::SetSlider(Slider& slider) {
  for (const auto& [control, option] : Sliders()) {
    if (control == &slider) *option = slider.Value();
  }
  m_writer.SaveAndApply(PlayerOptions().m_Gameplay);
}

void UIPanelOptionsGameplay::SetToggle(Toggle& toggle) {
  PlayerOptions().m_Gameplay.m_InvertAxis = int(toggle.IsOn());
  m_writer.SaveAndApply(PlayerOptions().m_Gameplay);
}

void UIPanelOptionsGameplay::ResetGameplayOptions() {
  m_writer.Reset(PlayerOptions().m_Gameplay);
  LoadValues();
}

void UIPanelOptionsGameplay::Describe(Schema<UIPanelOptionsGameplay>& schema) {
  using T = UIPanelOptionsGameplay;
  schema.Fields<&T::m_aimModeDropdown, &T::m_aimSnapElasticitySlider, &T::m_xsensitivitySlider,
                &T::m_ysensitivitySlider, &T::m_aimSnapElasticityObject, &T::m_invertAxisToggle, &T::m_resetButton>();
}

}  // namespace Zanter
