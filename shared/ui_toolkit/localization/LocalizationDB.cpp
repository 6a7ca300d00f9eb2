#include "shared/ui_toolkit/localization/LocalizationDB.h"

#include "engine/content/Content.h"
#include "engine/content/Preferences.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"
#include "shared/ui_toolkit/localization/TextFormat.h"

namespace Tessaryn::Localization {
namespace {

using LanguageSet = LocalizationDBData::LanguageLocalizationSet;

struct Database {
  Ref<LocalizationDBData> m_data;
  Preferences* m_preferences = nullptr;
  std::vector<std::string> m_supportedLanguages;
  std::map<LanguageID, const LanguageSet*> m_setsPerLanguageID;
  const LanguageSet* m_activeLanguage = nullptr;
  std::vector<std::shared_ptr<ILocalizedTextContentBinder>> m_LocalizedTextContentBinders;

  /// Returns null if the asset, which owns the language sets, no longer exists.
  const LanguageSet* Active() const { return m_data ? m_activeLanguage : nullptr; }
} s_database;

std::vector<Ref<LocalizedText>> s_ActiveLocalizedUGUITexts, s_ActiveLocalizedTexts;

template <class F> void EachText(F visit) {
  for (const auto* texts : {&s_ActiveLocalizedUGUITexts, &s_ActiveLocalizedTexts}) {
    for (const Ref<LocalizedText>& text : *texts) {
      if (text) visit(*text);
    }
  }
}

void ChooseLanguage(World& world) {
  const LanguageID best = Constants::GetBestLanguageToUse(world.Get<Device>()->Language());
  const auto stored = LanguageID(s_database.m_preferences->Get(LocalizationDB::PrefsLanguageKey, int(best)));
  const auto& sets = s_database.m_data->LanguageSets;
  for (const LanguageID language : {stored, best, sets.empty() ? best : sets.front().Language}) {
    if (!s_database.Active()) LocalizationDB::SetActiveLanguage(language);
  }
}

}  // namespace

const LocalizedString LocalizedString::Empty("");

Ref<LocalizationDBData> LocalizationDB::DBData() { return s_database.m_data; }

void LocalizationDB::SetDBData(Ref<LocalizationDBData> data) {
  if (data && data == s_database.m_data) return;
  s_database.m_data = data;
  s_database.m_activeLanguage = nullptr;
  s_database.m_setsPerLanguageID.clear();
}

void LocalizationDB::RefreshCache(World& world) {
  if (!s_database.m_data) return Log(LogKind::Error, "Could not load localization database");
  s_database.m_preferences = world.Get<Preferences>();
  s_database.m_supportedLanguages = SupportedLanguagesSlow();
  s_database.m_data->BuildLookups(*world.Get<Content>());
  for (const LanguageSet& set : s_database.m_data->LanguageSets) {
    s_database.m_setsPerLanguageID.try_emplace(set.Language, &set);
  }
  ChooseLanguage(world);
}

void LocalizationDB::Reset() {
  for (const auto& binder : s_database.m_LocalizedTextContentBinders)
    binder->OnStringsUpdated.Remove(&OnBoundStringsUpdate);
  s_database = {};
}

// Languages

const std::vector<std::string>& LocalizationDB::SupportedLanguages() { return s_database.m_supportedLanguages; }

void LocalizationDB::SetSupportedLanguages(std::vector<std::string> names) {
  s_database.m_supportedLanguages = std::move(names);
}

std::vector<std::string> LocalizationDB::SupportedLanguagesSlow() {
  std::vector<std::string> names;
  for (const auto& language : EnumNamesOf<LanguageID>()) names.emplace_back(language.m_name);
  return names;
}

LanguageID LocalizationDB::ActiveLanguage() {
  return s_database.Active() ? s_database.Active()->Language : LanguageID::Invalid;
}

void LocalizationDB::SetActiveLanguage(LanguageID language) {
  const auto set = s_database.m_setsPerLanguageID.find(language);
  if (!s_database.m_data || set == s_database.m_setsPerLanguageID.end()) return;
  s_database.m_activeLanguage = set->second;
  for (const auto& binder : s_database.m_LocalizedTextContentBinders)
    binder->SetupStringsForReplacement(set->second->LocalizedStringsLookup);
  EachText([](LocalizedText& text) { text.UpdateLocalization(); });
  OnActiveLanguageChanged.Raise(language);
  s_database.m_preferences->Set(PrefsLanguageKey, int(language));
  s_database.m_preferences->Save();
}

// Texts

const std::string* LocalizationDB::FindLine(int32_t id) {
  const LanguageSet* set = s_database.Active();
  if (!set) return nullptr;
  const auto line = set->LocalizedStringsLookup.find(id);
  return line != set->LocalizedStringsLookup.end() ? &line->second : nullptr;
}

std::string LocalizationDB::Localize(int32_t id) {
  const std::string* line = FindLine(id);
  return line ? *line : Format("[{0}]NOT LOCALIZED_1", id);
}

bool LocalizationDB::Localize(int32_t id, std::string& text) {
  const auto supplies = [&](const auto& binder) { return binder->Localize(id, text); };
  return std::ranges::any_of(s_database.m_LocalizedTextContentBinders, supplies) ||
         LocalizeWithoutSubstitution(id, text);
}

bool LocalizationDB::LocalizeWithoutSubstitution(int32_t id, std::string& text) {
  const std::string* line = FindLine(id);
  text = line ? std::string_view(*line) : "";
  return line;
}

bool LocalizationDB::AppendLine(int32_t id, std::string& builder, std::span<const FormatArgument> arguments) {
  const std::string* line = FindLine(id);
  if (line) AppendFormatted(builder, *line, arguments);
  return line;
}

// Registration for updates

void LocalizationDB::RegisterText(LocalizedUIText& text) { s_ActiveLocalizedUGUITexts.push_back(&text); }
void LocalizationDB::RegisterText(LocalizedWorldText& text) { s_ActiveLocalizedTexts.push_back(&text); }
void LocalizationDB::UnRegisterText(LocalizedUIText& text) { std::erase(s_ActiveLocalizedUGUITexts, &text); }
void LocalizationDB::UnRegisterText(LocalizedWorldText& text) { std::erase(s_ActiveLocalizedTexts, &text); }

bool LocalizationDB::RegisterStringBinder(std::shared_ptr<ILocalizedTextContentBinder> binder) {
  if (std::ranges::count(s_database.m_LocalizedTextContentBinders, binder)) return false;
  if (const LanguageSet* set = s_database.Active()) binder->SetupStringsForReplacement(set->LocalizedStringsLookup);
  binder->OnStringsUpdated.Add(&OnBoundStringsUpdate);
  s_database.m_LocalizedTextContentBinders.push_back(std::move(binder));
  return true;
}

void LocalizationDB::OnBoundStringsUpdate(std::span<const int32_t> ids) {
  EachText([&](LocalizedText& text) { text.UpdateLocalizationIfIdMatches(ids); });
}

}  // namespace Tessaryn::Localization
