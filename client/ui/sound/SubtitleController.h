#pragma once
#include "client/game/audio/core/SoundEvent.h"

namespace Zanter {

/// Sends the subtitles of spoken sounds to the event hub. Markers in the sound are named after the ids of its lines of
/// text.
struct SubtitleController {
  static void OnVoiceMarker(const Tessaryn::Sound::CallbackInfo& marker);
  /// Does nothing if the line id is -1.
  static void SendSubtitle(uint32_t eventID, int32_t lineId);
};

}  // namespace Zanter
