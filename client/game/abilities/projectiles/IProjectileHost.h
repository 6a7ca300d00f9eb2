#pragma once
#include <cstdint>

namespace Zanter {

class INetworkedState;
class NetworkedTemplatePoolManager;
class PawnProto;

/// The match, as the projectiles of a client need it.
class IProjectileHost {
public:
  virtual void RegisterNetworkObject(INetworkedState& state) = 0;
  /// None when there is no such pawn.
  virtual PawnProto* GetPawnProtoFromNetworkID(uint32_t networkId) const = 0;
  virtual Zanter::NetworkedTemplatePoolManager& NetworkedTemplatePoolManager() = 0;

protected:
  ~IProjectileHost() = default;
};

}  // namespace Zanter
