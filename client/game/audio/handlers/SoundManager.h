#pragma once
#include "base/core/Singleton.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/audio/handlers/GameModeSoundHandler.h"
#include "client/game/audio/handlers/MenuSoundHandlers.h"

#include <optional>

namespace Zanter {

class PawnProto;

/// Owns the handlers that play what the match and the menus want to be heard. It also lends emitters: all short-lived
/// sources of one pawn, such as its projectiles, share one.
class SoundManager : public Singleton<SoundManager> {
public:
  using ClusterSoundEmitter = Tessaryn::Sound::ClusterSoundEmitter;
  static constexpr size_t CLUSTER_EMITTER_POOL_SIZE = 10;

  /// After the client flow and the sound controller.
  void Initialize();
  void OnUpdate();
  void Shutdown();

  /// The owner's emitter, which follows the object from now on. None, and a warning, when other pawns hold them all.
  Ref<SoundEmitter> GetClusterEmitter(const Ref<Node>& object, const PawnProto* owner);
  Ref<SoundEmitter> GetClusterEmitter(const Ref<Node>& object, uint32_t ownerNetworkId);
  /// With its last object, the pawn gives its emitter back.
  void ReleaseClusterEmitter(const Ref<Node>& object);

  static void Describe(Schema<SoundManager>& schema);

private:
  struct Cluster {
    Ref<ClusterSoundEmitter> m_emitter;  // free while it is empty
    uint32_t m_ownerNetworkId = 0;
  };

  void OnAwake() override {}
  Ref<ClusterSoundEmitter> InitClusterSoundEmitterPoolCallback();

  std::optional<MenuSoundHandler> m_MenuSoundHandler;
  std::optional<GameSoundHandler> m_GameSoundHandler;
  std::optional<GameModeSoundHandler> m_GameModeSoundHandler;
  std::optional<MusicSoundHandler> m_MusicSoundHandler;
  std::optional<TransitionSoundHandler> m_TransitionSoundHandler;
  std::vector<ISoundHandler*> m_SoundHandlers;  // those of them that are registered

  std::vector<Cluster> m_ClusterSoundEmitterPool;  // the one that was given back first comes first
};

}  // namespace Zanter
