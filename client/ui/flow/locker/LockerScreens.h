#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Engine {
class Animator;
class Image;
class Label;
class Sprite;
}  // namespace Engine

// Screens about the player's characters and items.
namespace Zanter {

class HeroOverviewConfiguration;
class HeroOverviewTemplate;
class UiShopOffer;
class UiSponsorCard;
class ZanterButton;

/// Lets the player choose a character. All its content is bound to the WeaponSelectionUIDataManager.
class ScreenCharacterSelection : public BaseScreen {
  bool BackInternal() override;
  void RegisterEvents() override;

  ComposedText m_weaponName;
};

class PopupCharacterInformation : public BaseScreen {
public:
  bool SelectFirstSelectable() override { return ClearSelection(); }

private:
  bool BackInternal() override;
};

/// Popup that presents a character class. Its argument is a PawnDescriptor::WeaponClass.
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

class ScreenCharacterShopItem : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;

private:
  bool BackInternal() override { return false; }
};

/// Shows the selected offer of its list of cards. Accepting an offer only marks its card.
class ScreenShop : public BaseScreen {
public:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1); }
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  static void Describe(Schema<ScreenShop>& schema);

private:
  bool BackInternal() override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnUpdate(float deltatime) override;
  void CreateDisplay();
  void UpdateCurrentShopItemDisplay();
  void OnInputUISubmit(int action);

  Ref<Animator> m_animator;
  Ref<Node> m_shopItemsContainer;
  Ref<Image> m_currentItemPreviewImg;
  Ref<Sprite> m_defaultItemPreviewImg;
  Ref<Label> m_currentItemNameTxt;
  Ref<Node> m_lastShopItemSelected;
  Ref<UiShopOffer> m_currentShopOffer;
};

class ScreenCareer : public BaseScreen {
public:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1); }
  static void Describe(Schema<ScreenCareer>& schema);

private:
  bool BackInternal() override { return false; }
  void RegisterEvents() override;
  void UnregisterEvents() override;

  Ref<ZanterButton> m_btnProfile, m_btnLeaderboard;
};

class ScreenProfile : public BaseScreen {
public:
  static constexpr int EQUIPPED_SPONSOR_MAX = 3;

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  static void Describe(Schema<ScreenProfile>& schema);

private:
  bool BackInternal() override;
  void CreateDisplay();

  Ref<UiSponsorCard> m_sponsorCardTemplate;
  Ref<Node> m_sponsorCardContainer;
};

}  // namespace Zanter
