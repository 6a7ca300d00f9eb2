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
  std::string m_Command;  // as it is typed, "!clap", in any letter case
  std::vector<TwitchOperationConfigurationEntryVariation> m_WeightedConfigurationEntries;

  float GetTotalVariationWeights() const;
  /// The first variation gets 1 more than its weight, and the last 1 less: weights should be well above that.
  int32_t GetRandomConfigurationVariationIndex(Random& random) const;

  static void Describe(Schema<TwitchOperationConfigurationEntry>& schema);
};

/// What the chat's commands do. The server draws a command's variation, so that all players get the same.
class TwitchOperationConfigurations : public Asset {
public:
  static constexpr std::string_view File = "Crowd/Commands";

  std::vector<TwitchOperationConfigurationEntry> m_TwitchOperationConfigurations;

  /// None for an unknown command. A variation that doesn't exist means the first.
  Ref<TwitchOperationConfigurationBase> GetConfiguration(const TwitchCommand& command) const;
  /// False, and 0, for an unknown command.
  bool TryGetRandomConfigurationVariationIndex(std::string_view command, Random& random, int32_t& variationIndex) const;
  /// In their order, with repeats.
  std::vector<Ref<TwitchOperationConfigurationBase>> GetAllConfigurations() const;

  static void Describe(Schema<TwitchOperationConfigurations>& schema);

private:
  const TwitchOperationConfigurationEntry* Find(std::string_view command) const;
};

}  // namespace Zanter
