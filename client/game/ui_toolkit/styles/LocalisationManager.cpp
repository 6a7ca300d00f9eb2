/*
 * Turns a key into a text of the current language: the key index gives the batch name, the batch
 * is loaded if it isn't there yet, and the batch gives the word. The language is determined on
 * first use from the preferences and the list of available languages. A language change drops the
 * loaded batches, loads the same names in the new language, and then notifies text and font
 * bindings in that order.
 */
#include "client/game/ui_toolkit/styles/LocalisationManager.h"

#include "base/binding/DataInterface.h"
#include "base/binding/DependencyInjector.h"
#include "client/game/ui_toolkit/styles/FontStyleSheetManager.h"
#include "engine/content/Content.h"
#include "engine/content/Preferences.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"

namespace Velk::Corvale::Orvix {
namespace {

constexpr std::string_view LanguagePreference = "Localisation_Language_name", DefaultLanguage = "english";

}  // namespace

void ILocalisationManager::Describe(Schema<ILocalisationManager>& s) {
  Loomark::Bindable<&ILocalisationManager::GetString>(s);
}

void LocalisationManager::Describe(Schema<LocalisationManager>& s) { s.Annotate(Loomark::LMMock()); }

LocalisationManager::LocalisationManager(bool fillParameters)
    : BaseDataManager(fillParameters),
      m_content(*Loomark::LoomarkController::Module<Content>()),
      m_preferences(*Loomark::LoomarkController::Module<Preferences>()),
      m_localisationKeyBatchData(m_content.Load<LocalisationKeyBatchData>(LocalisationKeyBatchData::File)) {
  if (m_localisationKeyBatchData) return;
  throw std::runtime_error(
      "Missing LocalisationKeyBatchData in Resource path, Check if languages was imported correctly");
}

// Languages

const LocalisationLanguageInfo& LocalisationManager::Languageinfo() {
  if (!m_languageInfo) m_languageInfo = m_content.Load<LocalisationLanguageInfo>(LocalisationLanguageInfo::File);
  if (m_languageInfo) return *m_languageInfo;
  throw std::runtime_error("Missing LocalisationInfo in Resource path, Check if languages was imported correctly");
}

const std::string& LocalisationManager::CurrentLanguage() {
  // An empty name means that the language isn't determined yet.
  if (m_currentLanguage.empty()) m_currentLanguage = LoadSavedLanguageName();
  return m_currentLanguage;
}

std::string LocalisationManager::LoadSavedLanguageName() {
  const std::vector<std::string>& available = AvailableLanguages();
  if (available.empty()) throw std::runtime_error("Game is missing language files");
  // Candidates are tried in order. If "french" is stored but only "english" and "german" are
  // available, the result is "english"; if only "german" is available, neither matches and the
  // first available language is used.
  for (const std::string& name :
       {m_preferences.Get(LanguagePreference, DefaultLanguage), std::string(DefaultLanguage)}) {
    if (std::ranges::count(available, name)) return name;
  }
  return available.front();
}

void LocalisationManager::SaveCurrentLanguageName(std::string_view name) {
  m_preferences.Set(LanguagePreference, name);
  m_preferences.Save();
}

bool LocalisationManager::IsCurrentLanguageSet() { return m_preferences.Has(LanguagePreference); }

void LocalisationManager::ChangeLanguage(std::string_view newLanguage) {
  if (newLanguage == CurrentLanguage()) {
    // Choosing the language that is already active as a default still stores it, so that
    // IsCurrentLanguageSet becomes true. Nothing is reloaded or notified.
    if (!IsCurrentLanguageSet()) SaveCurrentLanguageName(newLanguage);
    return;
  }
  if (!std::ranges::count(AvailableLanguages(), newLanguage)) {
    return Log(LogKind::Error, Format("Language does not exist aborting change {0}", newLanguage));
  }
  // The next steps depend on their order. LoadBatch refuses names that are still in the dictionary
  // and languages other than the current one, so the dictionary must be emptied and
  // m_currentLanguage set before the loop.
  m_batchesDictionary.clear();
  SaveCurrentLanguageName(newLanguage);
  m_currentLanguage = newLanguage;
  // LoadBatch appends only names that are missing from m_LoadedBatches, so the list doesn't grow
  // while this loop walks it.
  for (const std::string& batch : m_LoadedBatches) LoadBatch(batch, m_currentLanguage);
  CallOnChanged<&ILocalisationManager::GetString>();
  LoadFonts();
}

void LocalisationManager::LoadFonts() {
  // The font manager asks this class for the current language in GetFont, so the new language must
  // be set before this call.
  Loomark::DependencyInjector::instance().GetDependency<IFontStyleSheetManager>()->LanguageChanged();
}

// Texts

std::string_view LocalisationManager::GetString(std::string_view key) {
  const std::string_view batch = FindBatchForKey(key);
  if (batch.empty() || key.empty()) {
    Log(LogKind::Error, Format("Key not found: {0}", key));
    return "NULL NOT FOUND";
  }
  // The dictionary is checked first because LoadBatch also returns false for a batch that is
  // already loaded. Here, false therefore means that the file wasn't found, and the next request
  // for the key tries again.
  if (m_batchesDictionary.contains(batch) || LoadBatch(std::string(batch), CurrentLanguage())) {
    return m_batchesDictionary.find(batch)->second->GetWord(key);
  }
  Log(LogKind::Error, Format("String for '{0}' not in language '{1}", key, m_currentLanguage));
  return "NULL NOT IN LANGUAGE";
}

bool LocalisationManager::LoadBatch(const std::string& batchName, std::string_view language) {
  if (language != CurrentLanguage() || m_batchesDictionary.contains(batchName)) return false;
  const auto batch = m_content.Load<LocalisationLanguageBatch>(
      Format("{0}/{1}/{2}", LocalisationLanguageBatch::Folder, language, batchName));
  if (!batch) {
    Log(LogKind::Error, "Missing batch with id: " + batchName);
    return false;
  }
  m_batchesDictionary.emplace(batchName, batch);
  // Names outlive a language change. A batch that one language lacks stays listed, and is tried
  // again at the next change.
  if (!std::ranges::count(m_LoadedBatches, batchName)) m_LoadedBatches.push_back(batchName);
  return true;
}

std::vector<Ref<LocalisationLanguageBatch>> LocalisationManager::GetAllLoadedBatches() const {
  std::vector<Ref<LocalisationLanguageBatch>> batches;
  for (const auto& [name, batch] : m_batchesDictionary) batches.push_back(batch);
  return batches;
}

}  // namespace Velk::Corvale::Orvix
