#include "client/ClientTypes.h"
#include "client/audio/core/SoundEmitter.h"
#include "client/audio/handlers/SoundController.h"
#include "client/audio/handlers/SoundManager.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddAudioTypes(Engine::Types& types) {
  types.Module("Audio");
  types.Add<SoundController>();
  types.Add<SoundManager>();
  types.Add<Tessaryn::Sound::SoundEmitter>();
}

}  // namespace Zanter
