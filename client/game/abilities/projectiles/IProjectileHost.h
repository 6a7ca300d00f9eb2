#pragma once
#include <cstdint>

namespace Zanter {

class INetworkedState;
class NetworkedTemplatePoolManager;
class PawnProto;

/// The functions of the match that a client's projectiles use.
class IProjectileHost {
public:
  virtual void RegisterNetworkObject(INetworkedState& state) = 0;
  /// Returns null if there is no such pawn.
  virtual PawnProto* GetPawnProtoFromNetworkID(uint32_t networkId) const = 0;
  virtual Zanter::NetworkedTemplatePoolManager& NetworkedTemplatePoolManager() = 0;

protected:
  ~IProjectileHost() = default;
};

}  // namespace Zanter
