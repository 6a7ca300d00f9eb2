#pragma once
#include "client/game/audio/core/SoundEmitter.h"

namespace Zanter {
using namespace Engine;

class PawnProto;

/// Provides emitters for short-lived sound sources, such as projectiles. All sources of one pawn share an emitter. The
/// client's world provides the pool.
class ClusterEmitterPool {
public:
  using SoundEmitter = Tessaryn::Sound::SoundEmitter;
  using ClusterSoundEmitter = Tessaryn::Sound::ClusterSoundEmitter;
  static constexpr size_t CLUSTER_EMITTER_POOL_SIZE = 10;

  /// Returns the owner's emitter, which follows the object from now on. Returns null and logs a warning if other pawns
  /// use all of them.
  Ref<SoundEmitter> GetClusterEmitter(const Ref<Node>& object, const PawnProto* owner);
  Ref<SoundEmitter> GetClusterEmitter(const Ref<Node>& object, uint32_t ownerNetworkId);
  /// The emitter becomes free again when its last object is released.
  void ReleaseClusterEmitter(const Ref<Node>& object);

protected:
  /// Creates the emitters as children of this node.
  void CreateClusterEmitters(Node& parent);
  void ShutDownClusterEmitters();

private:
  struct Cluster {
    Ref<ClusterSoundEmitter> m_emitter;  // not in use while it is empty
    uint32_t m_ownerNetworkId = 0;
  };

  static Ref<ClusterSoundEmitter> InitClusterSoundEmitterPoolCallback(Node& parent, size_t number);

  std::vector<Cluster> m_ClusterSoundEmitterPool;  // the cluster that was released first comes first
};

}  // namespace Zanter
