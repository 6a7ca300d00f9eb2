#include "shared/bots/data/NameGenerator.h"

#include "base/logging/Logs.h"
#include "base/utils/ListExtensions.h"
#include "engine/type/Schema.h"

#include <algorithm>
#include <random>

namespace Zanter {

void NameGenerator::Describe(Schema<NameGenerator>& schema) { schema.Fields<&NameGenerator::m_NameData>(); }

void NameGenerator::WhenLoaded() {
  if (!m_NameData) {
    return Logs::LogWarning(Logs::Cat::AI,
                            "No NameData provided to NameGenerator. Random name generation will be disabled");
  }
  std::string text = *m_NameData;
  std::erase(text, '\r');
  for (size_t begin = 0, end = 0; begin < text.size(); begin = end + 1) {
    end = std::min(text.find_first_of(",\n", begin), text.size());
    const std::string_view name = std::string_view(text).substr(begin, end - begin);
    if (name.find_first_not_of(" \t\f\v") != name.npos) m_NameList.emplace_back(name);
  }
  if (m_NameList.empty()) {
    Logs::LogWarning(Logs::Cat::AI,
                     "Could not parse NameData - it is either empty or an invalid format (please use .csv). Random "
                     "name generation will be disabled");
  }
  m_random = Random(std::random_device()());
  ListExtensions::Shuffle(m_NameList, m_random);
}

void NameGenerator::Restart(uint64_t seed) {
  m_random = Random(seed);
  std::ranges::sort(m_NameList);
  m_CurrentIndex = int32_t(m_NameList.size());
}

std::string NameGenerator::GetName() {
  if (m_NameList.empty()) return {};
  if (size_t(m_CurrentIndex) >= m_NameList.size()) {
    ListExtensions::Shuffle(m_NameList, m_random);
    m_CurrentIndex = 0;
  }
  return m_NameList[size_t(m_CurrentIndex++)];
}

}  // namespace Zanter
