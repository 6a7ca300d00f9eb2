#include "client/ui/sound/SoundManager.h"

#include "client/game/audio/core/SoundCookiePool.h"
#include "client/ui/sound/SubtitleController.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void SoundManager::Describe(Schema<SoundManager>& schema) {
  using T = SoundManager;
  schema.Fields<&T::m_MenuSoundHandler, &T::m_GameSoundHandler, &T::m_GameModeSoundHandler, &T::m_MusicSoundHandler,
                &T::m_TransitionSoundHandler>();
}

void SoundManager::Initialize() {
  CreateClusterEmitters(GetNode());
  GetWorld().Provide<ClusterEmitterPool>(*this, this);
  const auto add = [&](auto&... handlers) { ((handlers ? m_SoundHandlers.push_back(&*handlers) : void()), ...); };
  add(m_MenuSoundHandler, m_GameSoundHandler, m_GameModeSoundHandler, m_MusicSoundHandler, m_TransitionSoundHandler);
  for (ISoundHandler* handler : m_SoundHandlers) handler->Register(GetWorld());
  Tessaryn::Sound::SoundCookiePool::Of(GetWorld()).m_voiceMarkerReached.Add(&SubtitleController::OnVoiceMarker);
}

void SoundManager::OnUpdate() {
  for (ISoundHandler* handler : m_SoundHandlers) handler->OnUpdate();
}

void SoundManager::Shutdown() {
  for (ISoundHandler* handler : std::exchange(m_SoundHandlers, {})) handler->UnRegister();
  ShutDownClusterEmitters();
}

}  // namespace Zanter
