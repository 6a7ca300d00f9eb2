#pragma once
#include "engine/object/Component.h"

namespace Tessaryn::Sound {

struct SoundEvent;

/// Lets sounds come from its node. They end with it.
class SoundEmitter : public Engine::Component {
public:
  /// 0 when no bank has that sound.
  uint32_t Play(const SoundEvent& event);
  void StopAll();
};

}  // namespace Tessaryn::Sound
