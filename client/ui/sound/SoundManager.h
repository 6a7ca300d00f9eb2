#pragma once
#include "base/core/Singleton.h"
#include "client/game/audio/core/ClusterEmitterPool.h"
#include "client/ui/sound/GameModeSoundHandler.h"
#include "client/ui/sound/MenuSoundHandlers.h"

#include <optional>

namespace Zanter {

/// Owns the handlers that play the sounds of the menus and of the match's rules, and the pool of emitters for
/// projectiles.
class SoundManager : public Singleton<SoundManager>, public ClusterEmitterPool {
public:
  /// Requires the ClientFlow and the SoundController, which must be initialized before.
  void Initialize();
  void OnUpdate();
  void Shutdown();

  static void Describe(Schema<SoundManager>& schema);

private:
  void OnAwake() override {}

  std::optional<MenuSoundHandler> m_MenuSoundHandler;
  std::optional<GameSoundHandler> m_GameSoundHandler;
  std::optional<GameModeSoundHandler> m_GameModeSoundHandler;
  std::optional<MusicSoundHandler> m_MusicSoundHandler;
  std::optional<TransitionSoundHandler> m_TransitionSoundHandler;
  std::vector<ISoundHandler*> m_SoundHandlers;  // the handlers above that exist
};

}  // namespace Zanter
