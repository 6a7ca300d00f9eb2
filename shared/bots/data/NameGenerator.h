#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Random.h"

#include <span>
#include <vector>

namespace Zanter {
using namespace Engine;

/// Returns names in random order, and repeats a name only after all others have been used. Unlike other assets it has
/// state that changes when it is used.
class NameGenerator : public Asset {
public:
  std::optional<std::string> m_NameData;  // names separated by commas or line breaks; spaces aren't removed

  /// Returns an empty string if there are no names.
  std::string GetName();
  void SetNameList(std::span<const std::string> names) { m_NameList.assign(names.begin(), names.end()); }
  /// Starts over in an order that depends only on the seed. Needed for matches that must be reproducible.
  void Restart(uint64_t seed);

  void WhenLoaded() override;
  static void Describe(Schema<NameGenerator>& schema);

private:
  std::vector<std::string> m_NameList;
  int32_t m_CurrentIndex = 0;
  Random m_random;
};

}  // namespace Zanter
