#pragma once
#include "engine/type/Schema.h"

#include <map>
#include <string>

namespace Zanter {
using namespace Engine;

/// The items that another player wears, as received from the online services.
struct CustomizationData {
  std::map<std::string, std::string> m_ListPlayerItems;  // item ids, indexed by "head" and "skate"
  std::string m_head, m_skate;

  /// Fills m_ListPlayerItems from the fields. Throws std::invalid_argument if an item is already in the list.
  void InstantiateCustomizationItemsList();

  static void Describe(Schema<CustomizationData>& schema);
};

}  // namespace Zanter
