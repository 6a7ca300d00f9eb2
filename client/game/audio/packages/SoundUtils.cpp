#include "client/game/audio/packages/SoundUtils.h"

#include <algorithm>
#include <cmath>

namespace Tessaryn::Sound {
namespace {

struct SoundLanguage {
  LanguageID m_id;
  std::string_view m_name, m_code;
};

constexpr SoundLanguage SoundLanguages[] = {
    {LanguageID::English, "English(US)", "en"},
    {LanguageID::French, "French(France)", "fr"},
    {LanguageID::Italian, "Italian", "it"},
    {LanguageID::German, "German", "de"},
    {LanguageID::Spanish, "Spanish(Spain)", "es"},
    {LanguageID::Spanish, "Spanish(Mexico)", "es"},
    {LanguageID::BrazilianPortuguese, "Portuguese(Brazil)", "pt-BR"},
    {LanguageID::Czech, "Czech", "cs"},
    {LanguageID::Danish, "Danish", "da"},
    {LanguageID::Dutch, "Dutch", "nl"},
    {LanguageID::Finnish, "Finnish", "fi"},
    {LanguageID::Norwegian, "Norwegian", "no"},
    {LanguageID::Polish, "Polish", "pl"},
    {LanguageID::Russian, "Russian", "ru"},
    {LanguageID::Swedish, "Swedish", "sv"},
    {LanguageID::Japanese, "Japanese", "ja"},
    {LanguageID::Korean, "Korean", "ko"},
    {LanguageID::SimplifiedChinese, "SimplifiedChinese", "zh"},
    {LanguageID::TraditionalChinese, "TraditionalChinese", "zh-Hant"},
    {LanguageID::Arabic, "Arabic", "ar"},
    {LanguageID::Greek, "Greek", "el"},
    {LanguageID::Thai, "Thai", "th"},
    {LanguageID::Vietnamese, "Vietnamese", "vi"},
    {LanguageID::Turkish, "Turkish", "tr"},
    {LanguageID::Romanian, "Romanian", "ro"},
    {LanguageID::Portuguese, "Portuguese", "pt"},
    {LanguageID::Hungarian, "Hungarian", "hu"},
    {LanguageID::Indonesian, "Indonesian", "in"},
};

template <class T> SoundLanguage FindLanguage(T SoundLanguage::*field, T value) {
  const auto* found = std::ranges::find(SoundLanguages, value, field);
  return found == std::end(SoundLanguages) ? SoundLanguage{LanguageID::Invalid} : *found;
}

constexpr float VolumeTolerance = 0.000001f;

}  // namespace

float SoundUtils::VolumedBToRatio(float dB) {
  if (dB <= SoundMinVolumedB + VolumeTolerance) return 0;
  return dB > SoundMaxVolumedB - VolumeTolerance ? 1 : std::pow(10.0f, dB * fdBGainDivider);
}

float SoundUtils::RatioToVolumedB(float ratio) {
  if (ratio < VolumeTolerance) return SoundMinVolumedB;
  return ratio > 1 - VolumeTolerance ? SoundMaxVolumedB : std::max(20 * std::log10(ratio), SoundMinVolumedB);
}

LanguageID SoundUtils::SoundEngineLanguageToSystemLanguage(std::string_view name) {
  return FindLanguage(&SoundLanguage::m_name, name).m_id;
}

std::string_view SoundUtils::SystemLanguageToSoundEngineLanguage(LanguageID language) {
  return FindLanguage(&SoundLanguage::m_id, language).m_name;
}

LanguageID SoundUtils::LanguageShortnameToSystemLanguage(std::string_view code) {
  return FindLanguage(&SoundLanguage::m_code, code).m_id;
}

}  // namespace Tessaryn::Sound
