#pragma once
#include "services/Store.h"
#include "shared/online/Shop.h"

/// Converts records of the services' store into the game's own types.
namespace Zanter {

ShopItem FromQSItem(const QorServices::StoreItem& item);
ShopOffer FromQSOffer(const QorServices::StoreOffer& offer);
InventoryItem FromQSInventoryElement(const QorServices::InventoryElement& element);

}  // namespace Zanter
