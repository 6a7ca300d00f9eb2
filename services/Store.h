#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace QorServices {

// The records of the services' store. Dates are texts, and none where the store sets none.

struct StoreItem {
  std::string NameId, ItemId, Type;
  std::vector<std::string> Tags;
  std::string Obj;  // a JSON object of the game's own; empty without one
  std::optional<int32_t> MaximumQuantity;
  int32_t Revision = 0;
};

/// What a buyer gets in place of an item that he can't have any more of.
struct OfferReplacement {
  std::string ItemId;
  int32_t Value = 0;
  std::string ReplacementType;
  int32_t SequenceNumber = 0;
};

struct OfferElement {
  std::string ItemId;
  int32_t Quantity = 0;  // negative for a price
  std::vector<OfferReplacement> Replacements;
};

struct StoreOffer {
  std::optional<std::string> ApplicableStartDate, ApplicableEndDate, VisibleStartDate, VisibleEndDate;
  std::vector<OfferElement> Elements;
  std::string LastModified, NameId, OfferId, SpaceId, Type;
  std::string Obj;  // as an item's
  std::vector<std::string> Tags;
  int32_t PartitionIndex = 0, Revision = 0;
  bool IsPublic = true;
};

struct InventoryElement {
  std::string ItemId, LastModified;
  std::optional<std::string> ExpirationDate;
  uint32_t Quantity = 0;
};

}  // namespace QorServices
