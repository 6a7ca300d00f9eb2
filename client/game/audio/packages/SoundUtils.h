#pragma once
#include "shared/ui_toolkit/localization/Languages.h"

namespace Tessaryn::Sound {

using Localization::LanguageID;

struct SoundUtils {
  static constexpr float SoundMinVolumedB = -96.3f, SoundMaxVolumedB = 0, fdBGainDivider = 0.05f;

  // These convert between decibels and a ratio. The lowest volume is 0, full level (0 dB) is 1.
  static float VolumedBToRatio(float dB);
  static float RatioToVolumedB(float ratio);

  // Banks use the name of a language, "English(US)", and packages its code, "en". Unknown languages return Invalid or
  // "".
  static LanguageID SoundEngineLanguageToSystemLanguage(std::string_view name);
  static std::string_view SystemLanguageToSoundEngineLanguage(LanguageID language);
  static LanguageID LanguageShortnameToSystemLanguage(std::string_view code);
};

}  // namespace Tessaryn::Sound
