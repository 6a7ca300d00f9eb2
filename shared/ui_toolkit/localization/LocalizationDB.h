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

/// Finishes lines that hold live values.
class ILocalizedTextContentBinder {
public:
  virtual ~ILocalizedTextContentBinder() = default;
  /// False for a line that isn't this binder's.
  virtual bool Localize(int32_t id, std::string& text) = 0;
  /// Hands it all lines of the active language.
  virtual void SetupStringsForReplacement(const StringsLookup& strings) = 0;
  /// The finished texts of these lines have changed.
  Event<std::span<const int32_t>> OnStringsUpdated;
};

/// Turns line ids into the texts of the player's language, and keeps the texts on the screen up to date. Main thread.
///
///     LocalizationDB::Localize(LocalizationKeys::SCOREBOARD_VICTORY)
///     LocalizationDB::LocalizeFormat(LocalizationKeys::KILL_FEED_CAPTURE, zone, Escape(name))
///
/// Lines may have markup, so other people's texts go through Engine::Escape before they become arguments.
class LocalizationDB {
public:
  static constexpr int32_t InvalidID = -1;  // no line
  static constexpr std::string_view PrefsLanguageKey = "Language";

  static Ref<LocalizationDBData> DBData();
  static void SetDBData(Ref<LocalizationDBData> data);
  /// Builds the lookups, and chooses a language if none is active: the stored one, else the device's, else any. The
  /// world gives content, preferences and device, and outlives the next Reset.
  static void RefreshCache(World& world);
  /// Forgets the data, the language and the binders.
  static void Reset();

  // Languages

  /// The names of all values of LanguageID, from RefreshCache on.
  static const std::vector<std::string>& SupportedLanguages();
  static void SetSupportedLanguages(std::vector<std::string> names);
  static std::vector<std::string> SupportedLanguagesSlow();
  /// Invalid while there is none.
  static LanguageID ActiveLanguage();
  /// Refreshes all texts and stores the choice. Nothing happens for a language that isn't shipped.
  static void SetActiveLanguage(LanguageID language);
  static inline Event<LanguageID> OnActiveLanguageChanged;

  // Lines

  /// As stored; a marker with the id when the line is missing.
  static std::string Localize(int32_t id);
  /// With its live values. False, and an empty text, when the line is missing.
  static bool Localize(int32_t id, std::string& text);
  static bool LocalizeWithoutSubstitution(int32_t id, std::string& text);

  /// The line as a format; a marker with the id when it is missing.
  template <class... A> static std::string LocalizeFormat(int32_t id, const A&... arguments) {
    std::string text;
    return LocalizeAppendFormat(id, text, arguments...) ? text : Format("[{0}]NOT LOCALIZED_3", id);
  }
  /// Into a text that the caller reuses, so that nothing is allocated. A missing line leaves it as it is.
  template <class... A> static bool LocalizeFormatTo(int32_t id, std::string& builder, const A&... arguments) {
    if (FindLine(id)) builder.clear();
    return LocalizeAppendFormat(id, builder, arguments...);
  }
  template <class... A> static bool LocalizeAppendFormat(int32_t id, std::string& builder, const A&... arguments) {
    return AppendLine(id, builder, std::initializer_list<FormatArgument>{arguments...});
  }

  // Who follows changes

  static void RegisterText(LocalizedUIText& text);
  static void RegisterText(LocalizedWorldText& text);
  static void UnRegisterText(LocalizedUIText& text);
  static void UnRegisterText(LocalizedWorldText& text);
  /// It stays until Reset. False when it is registered already.
  static bool RegisterStringBinder(std::shared_ptr<ILocalizedTextContentBinder> binder);
  static void OnBoundStringsUpdate(std::span<const int32_t> ids);

private:
  static const std::string* FindLine(int32_t id);
  static bool AppendLine(int32_t id, std::string& builder, std::span<const FormatArgument> arguments);
};

/// A text that is in the player's language already.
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
