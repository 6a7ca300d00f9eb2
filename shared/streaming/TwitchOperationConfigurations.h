#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Random.h"

#include <vector>

namespace Zanter {
using namespace Engine;

struct TwitchCommand;
struct TwitchOperationConfigurationBase;

struct TwitchOperationConfigurationEntryVariation {
  float m_Weight = 0;
  Ref<TwitchOperationConfigurationBase> m_ConfigurationVariation;

  static void Describe(Schema<TwitchOperationConfigurationEntryVariation>& schema);
};

struct TwitchOperationConfigurationEntry {
  std::string m_Command;  // as typed in the chat, such as "!clap"; case-insensitive
  std::vector<TwitchOperationConfigurationEntryVariation> m_WeightedConfigurationEntries;

  float GetTotalVariationWeights() const;
  /// Selects a variation at random. The first one has an effective weight of its weight plus 1, and the last one of its
  /// weight minus 1, so weights should be much larger than 1.
  int32_t GetRandomConfigurationVariationIndex(Random& random) const;

  static void Describe(Schema<TwitchOperationConfigurationEntry>& schema);
};

/// Defines the effects of chat commands. The server selects the variation of a command, so that all players get the
/// same.
class TwitchOperationConfigurations : public Asset {
public:
  static constexpr std::string_view File = "Crowd/Commands";

  std::vector<TwitchOperationConfigurationEntry> m_TwitchOperationConfigurations;

  /// Returns null for an unknown command. If the variation doesn't exist, returns the first one.
  Ref<TwitchOperationConfigurationBase> GetConfiguration(const TwitchCommand& command) const;
  /// Returns false and sets the index to 0 for an unknown command.
  bool TryGetRandomConfigurationVariationIndex(std::string_view command, Random& random, int32_t& variationIndex) const;
  /// Returns the configurations in their original order, including duplicates.
  std::vector<Ref<TwitchOperationConfigurationBase>> GetAllConfigurations() const;

  static void Describe(Schema<TwitchOperationConfigurations>& schema);

private:
  const TwitchOperationConfigurationEntry* Find(std::string_view command) const;
};

}  // namespace Zanter
