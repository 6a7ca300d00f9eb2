#pragma once
#include "client/game/audio/core/SoundEvent.h"

namespace Zanter {

/// Sends the subtitles of spoken sounds to the event hub. The name of each marker in a sound is the localization key of
/// a subtitle.
struct SubtitleController {
  static void OnVoiceMarker(const Tessaryn::Sound::CallbackInfo& marker);
  /// Does nothing if the key is -1.
  static void SendSubtitle(uint32_t eventID, int32_t localizationKey);
};

}  // namespace Zanter
