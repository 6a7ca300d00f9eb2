#pragma once
#include "engine/object/Object.h"

#include <cstdint>
#include <string>

namespace Tessaryn::Sound {

class SoundEmitter;

/// A sound as content names it: `{ "ID": "Horn" }`. Playing it gives the number of what plays; 0 when nothing does.
struct SoundEvent {
  std::string m_ID;  // its name in a sound bank; empty: none

  bool IsValid() const { return !m_ID.empty(); }
  uint32_t Play(const Engine::Ref<SoundEmitter>& emitter) const;
  /// Heard alike everywhere.
  uint32_t Play() const;

  static void Describe(Engine::Schema<SoundEvent>& schema);
};

}  // namespace Tessaryn::Sound
