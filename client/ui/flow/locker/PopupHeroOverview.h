#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

class HeroOverviewConfiguration;

/// Popup that presents a character class. `info` is a PawnDescriptor::WeaponClass.
class PopupHeroOverview : public BaseScreen {
public:
  static constexpr std::string_view HeroOverviewConfigurationPath = "UI/HeroOverview/HeroOverviewConfiguration";

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  /// Continues the onboarding or the post-match flow if one of them opened the popup.
  void OnClose() override;
  bool SelectFirstSelectable() override { return ClearSelection(); }

private:
  bool BackInternal() override;
  void SetupCanvas(Ref<Camera> uiCamera) override;
  /// Returns null and logs an error if the configuration is missing.
  Ref<HeroOverviewConfiguration> TryGetHeroOverviewConfiguration() const;
};

}  // namespace Zanter
