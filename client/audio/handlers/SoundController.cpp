/*
 * Picks the emitter for each call instead of keeping one, because the arena may change. If there
 * is an arena, its answer stands even when it is none.
 */
#include "client/audio/handlers/SoundController.h"

#include "client/audio/core/SoundEmitter.h"
#include "client/match/arena/Arena.h"
#include "client/startup/boot/Main.h"
#include "client/startup/scenes/Loader.h"
#include "engine/object/Node.h"

namespace Zanter {

Ref<Tessaryn::Sound::SoundEmitter> SoundController::Current2DEmitter() const {
  const Ref<Arena> arena = Main::Instance->Loader()->Arena();
  return arena ? arena->Arena2DEmitter() : GetNode().Find<Tessaryn::Sound::SoundEmitter>();
}

}  // namespace Zanter
