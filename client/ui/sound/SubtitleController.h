#pragma once
#include "client/game/audio/core/SoundEvent.h"

namespace Zanter {

/// Tells the hub what is being said. A spoken sound has markers whose names are the ids of its lines of text.
struct SubtitleController {
  static void OnVoiceMarker(const Tessaryn::Sound::CallbackInfo& marker);
  /// Nothing happens for the line -1.
  static void SendSubtitle(uint32_t eventID, int32_t lineId);
};

}  // namespace Zanter
