#include "shared/streaming/TwitchOperationConfigurations.h"

#include "engine/type/Schema.h"
#include "shared/streaming/TwitchCommand.h"

namespace Zanter {

void TwitchOperationConfigurationEntryVariation::Describe(Schema<TwitchOperationConfigurationEntryVariation>& schema) {
  using T = TwitchOperationConfigurationEntryVariation;
  schema.Fields<&T::m_Weight, &T::m_ConfigurationVariation>();
}

void TwitchOperationConfigurationEntry::Describe(Schema<TwitchOperationConfigurationEntry>& schema) {
  using T = TwitchOperationConfigurationEntry;
  schema.Fields<&T::m_Command, &T::m_WeightedConfigurationEntries>();
}

void TwitchOperationConfigurations::Describe(Schema<TwitchOperationConfigurations>& schema) {
  schema.Fields<&TwitchOperationConfigurations::m_TwitchOperationConfigurations>();
}

float TwitchOperationConfigurationEntry::GetTotalVariationWeights() const {
  float total = 0;
  for (const auto& variation : m_WeightedConfigurationEntries) total += variation.m_Weight;
  return total;
}

int32_t TwitchOperationConfigurationEntry::GetRandomConfigurationVariationIndex(Random& random) const {
  float roll = random.Float(0, GetTotalVariationWeights());
  for (size_t i = 0; i < m_WeightedConfigurationEntries.size(); ++i) {
    if ((roll -= m_WeightedConfigurationEntries[i].m_Weight) < 1) return int32_t(i);
  }
  return 0;
}

const TwitchOperationConfigurationEntry* TwitchOperationConfigurations::Find(std::string_view command) const {
  const auto lower = [](unsigned char letter) { return std::tolower(letter); };
  for (const auto& entry : m_TwitchOperationConfigurations) {
    if (std::ranges::equal(entry.m_Command, command, {}, lower, lower)) return &entry;
  }
  return nullptr;
}

Ref<TwitchOperationConfigurationBase> TwitchOperationConfigurations::GetConfiguration(
    const TwitchCommand& command) const {
  const TwitchOperationConfigurationEntry* entry = Find(command.m_Command);
  if (!entry || entry->m_WeightedConfigurationEntries.empty()) return {};
  const auto& variations = entry->m_WeightedConfigurationEntries;
  const auto index = size_t(command.m_Variation);
  return variations[index < variations.size() ? index : 0].m_ConfigurationVariation;
}

bool TwitchOperationConfigurations::TryGetRandomConfigurationVariationIndex(std::string_view command, Random& random,
                                                                            int32_t& variationIndex) const {
  const TwitchOperationConfigurationEntry* entry = Find(command);
  variationIndex = entry ? entry->GetRandomConfigurationVariationIndex(random) : 0;
  return entry != nullptr;
}

std::vector<Ref<TwitchOperationConfigurationBase>> TwitchOperationConfigurations::GetAllConfigurations() const {
  std::vector<Ref<TwitchOperationConfigurationBase>> all;
  for (const auto& entry : m_TwitchOperationConfigurations) {
    for (const auto& variation : entry.m_WeightedConfigurationEntries)
      all.push_back(variation.m_ConfigurationVariation);
  }
  return all;
}

}  // namespace Zanter
