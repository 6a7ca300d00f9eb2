#pragma once
#include "base/pools/PoolSize.h"
#include "engine/content/Asset.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

#include <array>
#include <span>
#include <vector>

namespace Engine {
class Node;
template <class T> class Schema;
}  // namespace Engine

namespace Zanter {
using namespace Engine;

/// One pool, as a skater needs it: what is in it, and how much of that.
struct NetworkedTemplatePoolDefinition {
  NetworkedTemplatePoolID m_TemplateType = NetworkedTemplatePoolID::Invalid;
  Ref<Node> m_ServerTemplate, m_ClientTemplate;  // each end instantiates its own
  PoolSize m_PoolSize;

  void SetupTemplates(const NetworkedTemplatePoolDefinition& other) { m_ClientTemplate = other.m_ClientTemplate; }
  void InvalidateTemplateType() { m_TemplateType = NetworkedTemplatePoolID::Invalid; }
  static void Describe(Schema<NetworkedTemplatePoolDefinition>& schema);
};

/// All pools that a skater needs. Every pawn settings asset names one, even if it is empty.
class NetworkedTemplatePoolSettings : public Asset {
public:
  std::vector<NetworkedTemplatePoolDefinition> m_NetworkedTemplatePoolDefinitions;
  static void Describe(Schema<NetworkedTemplatePoolSettings>& schema);
};

/// What all skaters of a match need together: a definition for each pool. Who takes part twice counts twice.
struct RuntimeNetworkedTemplatePoolSettings {
  static constexpr size_t PoolCount = size_t(NetworkedTemplatePoolID::HealingFlask) + 1;
  struct Skater {
    std::string_view m_settingsName;  // of its pawn settings
    Ref<NetworkedTemplatePoolSettings> m_pools;
  };

  std::array<NetworkedTemplatePoolDefinition, PoolCount> m_RuntimePoolDefinitions;

  RuntimeNetworkedTemplatePoolSettings() = default;
  /// One without settings ends the count for all after it, as it does on the other end.
  explicit RuntimeNetworkedTemplatePoolSettings(std::span<const Skater> skaters);
};

}  // namespace Zanter
