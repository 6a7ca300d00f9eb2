/*
 * Posts sounds under the address of the component's node. Emitters on the same node share that
 * key, so StopAll on one also addresses what the others started.
 */
#include "client/audio/core/SoundEmitter.h"

#include "client/audio/core/SoundEvent.h"
#include "engine/object/Node.h"
#include "engine/sound/Sounds.h"

namespace Tessaryn::Sound {

uint32_t SoundEmitter::Play(const SoundEvent& event) {
  Engine::Sounds& sounds = Engine::Sounds::Of(GetWorld());
  // Done before each post, so that the node is registered when the sound starts.
  sounds.Add(&GetNode(), GetNode().Name());
  return sounds.Post(event.m_ID, &GetNode());
}

void SoundEmitter::StopAll() { Engine::Sounds::Of(GetWorld()).StopAll(&GetNode()); }

}  // namespace Tessaryn::Sound
