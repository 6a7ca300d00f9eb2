#pragma once
#include "shared/ui_toolkit/localization/Languages.h"

namespace Tessaryn::Sound {

using Localization::LanguageID;

struct SoundUtils {
  static constexpr float SoundMinVolumedB = -96.3f, SoundMaxVolumedB = 0, fdBGainDivider = 0.05f;

  // Between the two ends: silence is 0 and the lowest volume, full level is 1 and 0 dB.
  static float VolumedBToRatio(float dB);
  static float RatioToVolumedB(float ratio);

  // Banks know a language by a name, "English(US)", and packages by a code, "en". What isn't known gives Invalid or "".
  static LanguageID SoundEngineLanguageToSystemLanguage(std::string_view name);
  static std::string_view SystemLanguageToSoundEngineLanguage(LanguageID language);
  static LanguageID LanguageShortnameToSystemLanguage(std::string_view code);
};

}  // namespace Tessaryn::Sound
