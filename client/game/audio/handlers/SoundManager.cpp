#include "client/game/audio/handlers/SoundManager.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundCookiePool.h"
#include "client/game/audio/handlers/SubtitleController.h"
#include "engine/type/Schema.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void SoundManager::Describe(Schema<SoundManager>& schema) {
  using T = SoundManager;
  schema.Fields<&T::m_MenuSoundHandler, &T::m_GameSoundHandler, &T::m_GameModeSoundHandler, &T::m_MusicSoundHandler,
                &T::m_TransitionSoundHandler>();
}

void SoundManager::Initialize() {
  while (m_ClusterSoundEmitterPool.size() < CLUSTER_EMITTER_POOL_SIZE) {
    m_ClusterSoundEmitterPool.push_back({InitClusterSoundEmitterPoolCallback()});
  }
  const auto add = [&](auto&... handlers) { ((handlers ? m_SoundHandlers.push_back(&*handlers) : void()), ...); };
  add(m_MenuSoundHandler, m_GameSoundHandler, m_GameModeSoundHandler, m_MusicSoundHandler, m_TransitionSoundHandler);
  for (ISoundHandler* handler : m_SoundHandlers) handler->Register();
  Tessaryn::Sound::SoundCookiePool::Of(GetWorld()).m_voiceMarkerReached.Add(&SubtitleController::OnVoiceMarker);
}

void SoundManager::OnUpdate() {
  for (ISoundHandler* handler : m_SoundHandlers) handler->OnUpdate();
}

void SoundManager::Shutdown() {
  for (ISoundHandler* handler : std::exchange(m_SoundHandlers, {})) handler->UnRegister();
  for (const Cluster& cluster : std::exchange(m_ClusterSoundEmitterPool, {})) {
    if (cluster.m_emitter) cluster.m_emitter->Shutdown();
  }
}

// Cluster emitters ---------------------------------------------------------------------------------------------------

Ref<SoundManager::ClusterSoundEmitter> SoundManager::InitClusterSoundEmitterPoolCallback() {
  Node* node = GetNode().AddChild(Format("Managed_ClusterSoundEmitter_{0}", m_ClusterSoundEmitterPool.size()));
  ClusterSoundEmitter* emitter = node->Add<ClusterSoundEmitter>();
  emitter->m_positionHandledExternally = true;
  emitter->SetIsDynamic(true);
  return emitter;
}

Ref<SoundEmitter> SoundManager::GetClusterEmitter(const Ref<Node>& object, const PawnProto* owner) {
  return owner ? GetClusterEmitter(object, owner->NetworkID()) : nullptr;
}

Ref<SoundEmitter> SoundManager::GetClusterEmitter(const Ref<Node>& object, uint32_t ownerNetworkId) {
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

void SoundManager::ReleaseClusterEmitter(const Ref<Node>& object) {
  auto& pool = m_ClusterSoundEmitterPool;
  for (auto cluster = pool.begin(); cluster != pool.end(); ++cluster) {
    if (!cluster->m_emitter->RemoveReference(object)) continue;
    if (cluster->m_emitter->IsClusterEmpty()) std::rotate(cluster, cluster + 1, pool.end());  // it may still ring out
    return;
  }
}

}  // namespace Zanter
