#pragma once
#include "engine/event/Event.h"
#include "engine/text/Format.h"
#include "shared/ui_toolkit/localization/LocalizationDBData.h"

#include <span>

namespace Engine {
class World;
}

namespace Tessaryn::Localization {

class LocalizedUIText;
class LocalizedWorldText;

/// Replaces placeholders in texts with current values.
class ILocalizedTextContentBinder {
public:
  virtual ~ILocalizedTextContentBinder() = default;
  /// Returns false if the text has no placeholders of this binder.
  virtual bool Localize(int32_t id, std::string& text) = 0;
  /// Passes all texts of the active language to the binder.
  virtual void SetupStringsForReplacement(const StringsLookup& strings) = 0;
  /// Raised with the ids of the texts whose values have changed.
  Event<std::span<const int32_t>> OnStringsUpdated;
};

/// Translates text ids into the player's language, and updates the displayed texts. For use on the main thread only.
///
///     LocalizationDB::Localize(LocalizationKeys::SCOREBOARD_VICTORY)
///     LocalizationDB::LocalizeFormat(LocalizationKeys::KILL_FEED_CAPTURE, zone, Escape(name))
///
/// Texts may contain markup. Therefore pass texts from other players through Engine::Escape before using them as
/// arguments.
class LocalizationDB {
public:
  static constexpr int32_t InvalidID = -1;  // stands for no text
  static constexpr std::string_view PrefsLanguageKey = "Language";

  static Ref<LocalizationDBData> DBData();
  static void SetDBData(Ref<LocalizationDBData> data);
  /// Builds the lookup tables. If no language is active it selects one: the stored language, or else that of the
  /// device, or else the first available. The world provides content, preferences and device, and must exist until
  /// Reset is called.
  static void RefreshCache(World& world);
  /// Discards the data, the active language and the binders.
  static void Reset();

  // Languages

  /// The names of all values of LanguageID. Empty before RefreshCache.
  static const std::vector<std::string>& SupportedLanguages();
  static void SetSupportedLanguages(std::vector<std::string> names);
  static std::vector<std::string> SupportedLanguagesSlow();
  /// Returns Invalid if no language is active.
  static LanguageID ActiveLanguage();
  /// Updates all displayed texts and saves the choice. Does nothing if the language isn't available.
  static void SetActiveLanguage(LanguageID language);
  static inline Event<LanguageID> OnActiveLanguageChanged;

  // Texts

  /// Returns the text without replacing placeholders, or a marker with the id if the text is missing.
  static std::string Localize(int32_t id);
  /// Replaces placeholders with current values. Returns false and an empty string if the text is missing.
  static bool Localize(int32_t id, std::string& text);
  static bool LocalizeWithoutSubstitution(int32_t id, std::string& text);

  /// Uses the text as a format. Returns a marker with the id if it is missing.
  template <class... A> static std::string LocalizeFormat(int32_t id, const A&... arguments) {
    std::string text;
    return LocalizeAppendFormat(id, text, arguments...) ? text : Format("[{0}]NOT LOCALIZED_3", id);
  }
  /// Like LocalizeFormat, but reuses the caller's string to avoid an allocation. Returns false and leaves it unchanged
  /// if the text is missing.
  template <class... A> static bool LocalizeFormatTo(int32_t id, std::string& builder, const A&... arguments) {
    if (FindLine(id)) builder.clear();
    return LocalizeAppendFormat(id, builder, arguments...);
  }
  template <class... A> static bool LocalizeAppendFormat(int32_t id, std::string& builder, const A&... arguments) {
    return AppendLine(id, builder, std::initializer_list<FormatArgument>{arguments...});
  }

  // Registration for updates

  static void RegisterText(LocalizedUIText& text);
  static void RegisterText(LocalizedWorldText& text);
  static void UnRegisterText(LocalizedUIText& text);
  static void UnRegisterText(LocalizedWorldText& text);
  /// The binder is kept until Reset. Returns false if it is already registered.
  static bool RegisterStringBinder(std::shared_ptr<ILocalizedTextContentBinder> binder);
  static void OnBoundStringsUpdate(std::span<const int32_t> ids);

private:
  static const std::string* FindLine(int32_t id);
  static bool AppendLine(int32_t id, std::string& builder, std::span<const FormatArgument> arguments);
};

/// A text that is already translated.
class LocalizedString {
public:
  explicit LocalizedString(std::string text) : m_text(std::move(text)) {}
  static const LocalizedString Empty;

  const std::string& Text() const { return m_text; }
  size_t GetHashCode() const { return std::hash<std::string>()(m_text); }
  bool operator==(const LocalizedString&) const = default;

private:
  std::string m_text;
};

}  // namespace Tessaryn::Localization

namespace Zanter {
using Tessaryn::Localization::LanguageID;
using Tessaryn::Localization::LocalizationDB;
}  // namespace Zanter
