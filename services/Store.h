#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace QorServices {

// Records of the services' store. Dates are strings, and nullopt if the store sets no date.

struct StoreItem {
  std::string NameId, ItemId, Type;
  std::vector<std::string> Tags;
  std::string Obj;  // a JSON object with the game's own data, or empty
  std::optional<int32_t> MaximumQuantity;
  int32_t Revision = 0;
};

/// What a buyer receives instead of an item of which they already own the maximum quantity.
struct OfferReplacement {
  std::string ItemId;
  int32_t Value = 0;
  std::string ReplacementType;
  int32_t SequenceNumber = 0;
};

struct OfferElement {
  std::string ItemId;
  int32_t Quantity = 0;  // negative if the buyer pays with it
  std::vector<OfferReplacement> Replacements;
};

struct StoreOffer {
  std::optional<std::string> ApplicableStartDate, ApplicableEndDate, VisibleStartDate, VisibleEndDate;
  std::vector<OfferElement> Elements;
  std::string LastModified, NameId, OfferId, SpaceId, Type;
  std::string Obj;  // a JSON object with the game's own data, or empty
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
