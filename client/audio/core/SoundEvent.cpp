/*
 * Plays a named sound on a given emitter or on the current 2D one. A missing emitter or an empty
 * name gives 0 before the sound engine is asked.
 */
#include "client/audio/core/SoundEvent.h"

#include "client/audio/core/SoundEmitter.h"
#include "client/audio/handlers/SoundController.h"
#include "client/startup/boot/Main.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Sound {

void SoundEvent::Describe(Engine::Schema<SoundEvent>& schema) { schema.Fields<&SoundEvent::m_ID>(); }

uint32_t SoundEvent::Play(const Engine::Ref<SoundEmitter>& emitter) const {
  return emitter && IsValid() ? emitter->Play(*this) : 0;
}

// The emitter is looked up on each call, and Main::Instance must already be set.
uint32_t SoundEvent::Play() const { return Play(Zanter::Main::Instance->SoundController()->Current2DEmitter()); }

}  // namespace Tessaryn::Sound
