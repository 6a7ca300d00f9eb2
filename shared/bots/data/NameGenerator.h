#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Random.h"

#include <span>
#include <vector>

namespace Zanter {
using namespace Engine;

/// Hands out names in random order, each once before any comes again. Unlike other assets it changes while it is used.
class NameGenerator : public Asset {
public:
  std::optional<std::string> m_NameData;  // names between commas or line ends; they aren't trimmed

  /// Empty without names.
  std::string GetName();
  void SetNameList(std::span<const std::string> names) { m_NameList.assign(names.begin(), names.end()); }
  /// Begins a new pass. From now on the order depends on the seed alone, as a match that can be repeated needs it.
  void Restart(uint64_t seed);

  void WhenLoaded() override;
  static void Describe(Schema<NameGenerator>& schema);

private:
  std::vector<std::string> m_NameList;
  int32_t m_CurrentIndex = 0;
  Random m_random;
};

}  // namespace Zanter
