#include "client/ui/flow/models/HeroOverviewUIDataManager.h"
#include "client/ui/online/UiPanelCharacterItemShop.h"
#include "client/ui/online/UiShopOffer.h"
#include "client/ui/online/UiSponsorCard.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/wardrobe/WardrobeFixture.h"

namespace {

ShopOffer OfferOf(const std::string& bundleId, ShopItemRarity rarity, ShopItemType type = ShopItemType::Preset) {
  const ShopItem item{
      .m_nameId = bundleId, .m_obj = {.m_bundles = {bundleId}}, .m_ShopItemType = type, .m_ShopItemRarity = rarity};
  return {.m_items = {{.m_itemId = std::string(ShopItem::CreditId), .m_quantity = -250},
                      {.m_quantity = 1, .m_ShopItem = item}},
          .m_nameId = bundleId};
}

UiShopOfferContainer::Offers TwoOffers() {
  return UiPanelCharacterItemShop::GetShopOffers({OfferOf("PS_Head_Cap", ShopItemRarity::Rare),
                                                  OfferOf("Credits", ShopItemRarity::Legendary, ShopItemType::Credit),
                                                  OfferOf("PS_Head_Crest", ShopItemRarity::Epic), ShopOffer()});
}

std::vector<std::string> CardsIn(const Node& node) {
  std::vector<std::string> names;
  for (const auto& card : node.FindAll<UiShopOffer>(In::Children, With::ActiveOnly)) names.push_back(card->BundleId());
  return names;
}

TEST(ShopTest, AnOfferIsTriedOnButCannotBeBought) {
  MenuSession session;
  const LogCapture log;
  Node& screen = session.GoTo(ScreenType::CharacterShopItem);
  session.Play("+ click btnPurchase");
  EXPECT_TRUE(session.m_client.Shows("Customize"));
  EXPECT_FALSE(ScreenManager::Get()->IsScreenOpen(ScreenType::Generic));

  screen.Child("daily")->Find<MultipliedRangeFilteredUiShopOfferContainer>()->m_multiplier = 3;
  screen.Find<UiPanelCharacterItemShop>(In::Children)->ShowOffers(TwoOffers());
  EXPECT_THAT(CardsIn(*screen.Child("featured")), ElementsAre("PS_Head_Crest", "PS_Head_Cap"));
  EXPECT_THAT(CardsIn(*screen.Child("daily")), ElementsAre("PS_Head_Cap", "PS_Head_Crest", "PS_Head_Cap"));
  session.Play("+ click featured/PS_Head_Cap\n+ see 250\n+ click btnPurchase\n+ see Not for sale\n+0.4 Escape tap");
  session.Play(
      "+ click featured/PS_Head_Cap\n+ click btnPurchase\n+ see Not for sale\n+0.4 Escape down\n+0.5 Escape up");
  EXPECT_THAT(session.Worn(), testing::StartsWith("CapAndPonytail"));
  session.Play("+ click btnCustomize\n+ wait PlayerCustomization");
  EXPECT_EQ(session.Equipped(Presets::Head), "PS_Head_Default");
  EXPECT_THAT(log.Errors(), IsEmpty());
}

TEST(ShopTest, TheShopMarksTheSelectedCardAsOwned) {
  MenuSession session;
  const LogCapture log;
  Node& screen = session.GoTo(ScreenType::Shop);
  session.Play("+ Digit2 tap");  // the shop has no offers yet
  screen.Find<UiShopOfferContainer>(In::Children)->SetData(TwoOffers());
  session.Play("+ click PS_Head_Cap\n+ Digit2 tap\n+ Digit2 tap\n+ click PS_Head_Crest");
  EXPECT_FALSE(screen.Child("shopItemsContainer/PS_Head_Crest")->Find<UiShopOffer>()->IsOwned);
  EXPECT_FALSE(session.m_client.Shows("Owned"));
  session.Play("+ click PS_Head_Cap");
  EXPECT_TRUE(screen.Child("shopItemsContainer/PS_Head_Cap")->Find<UiShopOffer>()->IsOwned);
  EXPECT_TRUE(session.m_client.Shows("Owned"));
  session.Play("+ PadB tap\n+ wait MainMenu");
  EXPECT_THAT(log.Errors(), IsEmpty());
}

TEST(CareerScreensTest, TheProfileHasThreeSponsorCardsAndLeadsBackToTheCareer) {
  MenuSession session;
  EXPECT_EQ(session.GoTo(ScreenType::Profile).FindAll<UiSponsorCard>().size(), 3u);
  session.Play("+ Escape tap\n+ click btnProfile\n+ see Not available\n+0.4 Escape tap");
  EXPECT_TRUE(ScreenManager::Get()->IsScreenOpen(ScreenType::Career));
  session.Play("+ Escape tap\n+ wait MainMenu");
}

TEST(HeroOverviewTest, ItPresentsItsClassUntilItIsClosed) {
  MenuSession session;
  const LogCapture log;
  const HeroOverviewUIDataManager& hero = *UIManager::Get().HeroOverviewUIDataManager();
  ScreenManager::Get()->OpenScreen(ScreenType::HeroOverview, WeaponClass::Archer);
  session.Reach(ScreenType::HeroOverview);
  EXPECT_TRUE(!hero.Ability3Title().empty() && session.m_client.Shows(hero.Ability3Title()));
  session.Play("+ Enter tap");
  EXPECT_FALSE(ScreenManager::Get()->IsScreenOpen(ScreenType::HeroOverview));
  EXPECT_EQ(hero.HeroName(), "");
  EXPECT_THAT(log.Errors(), IsEmpty());

  ScreenManager::Get()->OpenScreen(ScreenType::HeroOverview, WeaponClass(9));
  EXPECT_THAT(log.Errors(), ElementsAre(HasSubstr("Cannot load hero overview template for")));
}

}  // namespace
