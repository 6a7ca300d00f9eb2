#include "client/ui/UiTypes.h"

#include "client/ui/online/DeepLinkUI.h"
#include "client/ui/online/DeepLinker.h"
#include "client/ui/online/UiPanelCharacterItemShop.h"
#include "client/ui/online/UiQuestNotification.h"
#include "client/ui/online/UiShopOffer.h"
#include "client/ui/online/UiSponsorCard.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiOnlineTypes(Engine::Types& types) {
  types.Module("Online");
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
  types.Add<UiQuestNotification>();
  types.Add<UiSponsorCard>();
}

}  // namespace Zanter
