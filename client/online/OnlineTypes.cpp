#include "client/ClientTypes.h"
#include "client/online/progression/ProgressionConfiguration.h"
#include "client/online/ui/DeepLinkUI.h"
#include "client/online/ui/DeepLinker.h"
#include "client/online/ui/QuestWidgets.h"
#include "client/online/ui/ShopWidgets.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddOnlineTypes(Engine::Types& types) {
  types.Module("Online");
  types.Add<UiItemContainer<UiShopOffer, std::optional<ShopOffer>>>();
  types.Add<CharacterItemShopDynamicAButtonText>();
  types.Add<MultipliedRangeFilteredUiShopOfferContainer>();
  types.Add<RangeFilteredUiShopOfferContainer>();
  types.Add<UiOfferPrice>();
  types.Add<UiPanelCharacterItemShop>();
  types.Add<UiPrice>();
  types.Add<UiShopOffer>();
  types.Add<UiShopOfferContainer>();
  types.Add<Velk::Corvale::Orvix::IDeepLinker>();
  types.Add<Velk::Corvale::Orvix::DeepLinker>();
  types.Add<Velk::Corvale::Orvix::DeepLinkerMock>();
  types.Add<DeepLinkUI>();
  types.Add<Progression::ProgressionConfiguration>();
  types.Add<UnlockCelebrationTemplate>();
  types.Add<UiQuestNotification>();
  types.Add<UiSponsorCard>();
}

}  // namespace Zanter
