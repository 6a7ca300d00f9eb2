#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

namespace Tessaryn::Localization {

/// Stored as a number in the player's preferences and save slots.
enum class LanguageID : int32_t {
  // clang-format off
  Invalid, English, French, Italian, German, Spanish, BrazilianPortuguese, Czech, Danish, Dutch, Finnish, Norwegian,
  Polish, Russian, Swedish, Japanese, Korean, SimplifiedChinese, TraditionalChinese, Arabic, Greek, Thai, Vietnamese,
  Turkish, Romanian, Portuguese, Hungarian, Indonesian,
  // clang-format on
};

struct LanguageInfo {
  LanguageID Language = LanguageID::Invalid;
  std::string_view Code;   // as analytics report it
  bool Supported = false;  // may be offered and chosen
  std::string_view Name;   // in the language itself; only a supported one has it
};

/// The table of languages. A device's language is a locale such as "pt-BR".
struct Constants {
  /// Invalid for a language that isn't in the table.
  static LanguageID GetSystemLanguageID(std::string_view deviceLanguage);
  /// The device's if it is supported, else English.
  static LanguageID GetBestLanguageToUse(std::string_view deviceLanguage);
  /// What the options offer.
  static std::vector<LanguageInfo> GetSupportedLanguageInfo();
  static std::string_view GetLanguageCode(LanguageID language);
};

}  // namespace Tessaryn::Localization
