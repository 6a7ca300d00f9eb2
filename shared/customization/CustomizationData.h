#pragma once
#include "engine/type/Schema.h"

#include <map>
#include <string>

namespace Zanter {
using namespace Engine;

/// What another player wears, as the services describe it in his profile.
struct CustomizationData {
  std::map<std::string, std::string> m_ListPlayerItems;  // by the names of the fields below
  std::string m_head, m_skate;

  /// Lists what he wears. Throws std::invalid_argument when that is listed already.
  void InstantiateCustomizationItemsList();

  static void Describe(Schema<CustomizationData>& schema);
};

}  // namespace Zanter
