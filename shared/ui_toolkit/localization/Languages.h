#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

namespace Tessaryn::Localization {

/// Languages. The numbers are stored in the player's preferences and save slots, so never change them.
enum class LanguageID : int32_t {
  // clang-format off
  Invalid, English, French, Italian, German, Spanish, BrazilianPortuguese, Czech, Danish, Dutch, Finnish, Norwegian,
  Polish, Russian, Swedish, Japanese, Korean, SimplifiedChinese, TraditionalChinese, Arabic, Greek, Thai, Vietnamese,
  Turkish, Romanian, Portuguese, Hungarian, Indonesian,
  // clang-format on
};

struct LanguageInfo {
  LanguageID Language = LanguageID::Invalid;
  std::string_view Code;   // locale code that is sent to analytics
  bool Supported = false;  // the player can choose it
  std::string_view Name;   // name in the language itself; empty if it isn't supported
};

/// Functions for the table of languages. The parameter `deviceLanguage` is a locale such as "pt-BR".
struct Constants {
  /// Returns Invalid if the language isn't in the table.
  static LanguageID GetSystemLanguageID(std::string_view deviceLanguage);
  /// Returns the device's language if it is supported, or else English.
  static LanguageID GetBestLanguageToUse(std::string_view deviceLanguage);
  /// Returns the languages that the player can choose in the options.
  static std::vector<LanguageInfo> GetSupportedLanguageInfo();
  static std::string_view GetLanguageCode(LanguageID language);
};

}  // namespace Tessaryn::Localization
