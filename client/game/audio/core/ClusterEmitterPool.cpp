#include "client/game/audio/core/ClusterEmitterPool.h"

#include "base/logging/Logs.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void ClusterEmitterPool::CreateClusterEmitters(Node& parent) {
  for (size_t i = m_ClusterSoundEmitterPool.size(); i < CLUSTER_EMITTER_POOL_SIZE; ++i) {
    m_ClusterSoundEmitterPool.push_back({InitClusterSoundEmitterPoolCallback(parent, i)});
  }
}

void ClusterEmitterPool::ShutDownClusterEmitters() {
  for (const Cluster& cluster : std::exchange(m_ClusterSoundEmitterPool, {})) {
    if (cluster.m_emitter) cluster.m_emitter->Shutdown();
  }
}

Ref<ClusterEmitterPool::ClusterSoundEmitter> ClusterEmitterPool::InitClusterSoundEmitterPoolCallback(Node& parent,
                                                                                                     size_t number) {
  Node* node = parent.AddChild(Format("Managed_ClusterSoundEmitter_{0}", number));
  ClusterSoundEmitter* emitter = node->Add<ClusterSoundEmitter>();
  emitter->m_positionHandledExternally = true;
  emitter->SetIsDynamic(true);
  return emitter;
}

Ref<ClusterEmitterPool::SoundEmitter> ClusterEmitterPool::GetClusterEmitter(const Ref<Node>& object,
                                                                            const PawnProto* owner) {
  return owner ? GetClusterEmitter(object, owner->NetworkID()) : nullptr;
}

Ref<ClusterEmitterPool::SoundEmitter> ClusterEmitterPool::GetClusterEmitter(const Ref<Node>& object,
                                                                            uint32_t ownerNetworkId) {
  auto& pool = m_ClusterSoundEmitterPool;
  if (!object || pool.empty()) return {};
  const auto isFree = [](const Cluster& cluster) { return cluster.m_emitter->IsClusterEmpty(); };
  auto found = std::ranges::find_if(
      pool, [&](const Cluster& cluster) { return !isFree(cluster) && cluster.m_ownerNetworkId == ownerNetworkId; });
  if (found == pool.end()) found = std::ranges::find_if(pool, isFree);
  if (found == pool.end()) {
    Logs::LogWarning(Logs::Cat::SOUND, "SoundManager: Trying to exceed the limit of {0} active ClusterSoundEmitter.",
                     CLUSTER_EMITTER_POOL_SIZE);
    return {};
  }
  found->m_ownerNetworkId = ownerNetworkId;
  if (!found->m_emitter->UpdateReference(object)) found->m_emitter->AddReference(object);
  return found->m_emitter;
}

void ClusterEmitterPool::ReleaseClusterEmitter(const Ref<Node>& object) {
  auto& pool = m_ClusterSoundEmitterPool;
  for (auto cluster = pool.begin(); cluster != pool.end(); ++cluster) {
    if (!cluster->m_emitter->RemoveReference(object)) continue;
    // The released emitter is reused last, because its sounds may still fade out.
    if (cluster->m_emitter->IsClusterEmpty()) std::rotate(cluster, cluster + 1, pool.end());
    return;
  }
}

}  // namespace Zanter
