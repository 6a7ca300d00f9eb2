#pragma once
#include "base/pools/PoolSize.h"
#include "engine/content/Asset.h"
#include "engine/type/Enum.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

#include <array>
#include <span>
#include <vector>

namespace Engine {
class Collider;
class Node;
template <class T> class Schema;
}  // namespace Engine

namespace Zanter {
using namespace Engine;

/// A pool that a skater needs: the template of its objects, and their number.
struct NetworkedTemplatePoolDefinition {
  NetworkedTemplatePoolID m_TemplateType = NetworkedTemplatePoolID::Invalid;
  Ref<Node> m_ServerTemplate, m_ClientTemplate;  // the server uses the first, the client the second
  PoolSize m_PoolSize;

  void SetupTemplates(const NetworkedTemplatePoolDefinition& other) { m_ClientTemplate = other.m_ClientTemplate; }
  void InvalidateTemplateType() { m_TemplateType = NetworkedTemplatePoolID::Invalid; }
  static void Describe(Schema<NetworkedTemplatePoolDefinition>& schema);
};

/// All pools that a skater needs. Every PawnSettings asset must refer to one, even if it is empty.
class NetworkedTemplatePoolSettings : public Asset {
public:
  /// Returns the collider that a pool's objects have on the server. Null if they have none.
  Ref<Collider> FindCollider(NetworkedTemplatePoolID type) const;

  std::vector<NetworkedTemplatePoolDefinition> m_NetworkedTemplatePoolDefinitions;
  static void Describe(Schema<NetworkedTemplatePoolSettings>& schema);
};

/// The total pool sizes for all skaters of a match. If two skaters use the same settings, these count twice.
struct RuntimeNetworkedTemplatePoolSettings {
  static constexpr size_t PoolCount = CountOf<NetworkedTemplatePoolID>;
  struct Skater {
    std::string_view m_settingsName;  // name of the skater's PawnSettings, for log messages
    Ref<NetworkedTemplatePoolSettings> m_pools;
  };

  std::array<NetworkedTemplatePoolDefinition, PoolCount> m_RuntimePoolDefinitions;

  RuntimeNetworkedTemplatePoolSettings() = default;
  /// If a skater has no settings, the remaining skaters are ignored. The server does the same.
  explicit RuntimeNetworkedTemplatePoolSettings(std::span<const Skater> skaters);
};

}  // namespace Zanter
