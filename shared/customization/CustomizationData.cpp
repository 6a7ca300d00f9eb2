#include "shared/customization/CustomizationData.h"

#include <stdexcept>

namespace Zanter {

void CustomizationData::InstantiateCustomizationItemsList() {
  for (const auto& [name, item] : {std::pair("head", &m_head), std::pair("skate", &m_skate)}) {
    if (item->empty()) continue;
    if (!m_ListPlayerItems.emplace(name, *item).second) {
      throw std::invalid_argument(std::string(name) + " is listed already");
    }
  }
}

void CustomizationData::Describe(Schema<CustomizationData>& schema) {
  using T = CustomizationData;
  schema.Fields<&T::m_ListPlayerItems, &T::m_head, &T::m_skate>();
}

}  // namespace Zanter
