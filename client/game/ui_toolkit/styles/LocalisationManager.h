#pragma once
#include "base/binding/BaseDataManager.h"
#include "client/game/ui_toolkit/styles/LocalisationAssets.h"

namespace Engine {
class Preferences;
}

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Finds the UI library's own texts by key. The game's texts are found by line id in the LocalizationDB.
class ILocalisationManager : public virtual Loomark::IBaseDataManager {
public:
  /// Returns an empty text if the key's batch is loaded but lacks the key. If there is no batch, logs an error and
  /// returns a text that says so.
  virtual std::string_view GetString(std::string_view key) = 0;
  /// Stores the choice, and notifies the bindings that show texts and fonts. Logs an error if the language isn't
  /// available.
  virtual void ChangeLanguage(std::string_view newLanguage) = 0;
  virtual std::string GetCurrentLanguage() = 0;
  virtual std::vector<std::string> GetAvailableLanguages() = 0;
  /// True if the player has chosen a language.
  virtual bool IsCurrentLanguageSet() = 0;

  static void Describe(Schema<ILocalisationManager>&);
};

/// Loads a batch of texts when one of its keys is first needed. Throws if the assets that list the keys or the
/// languages are missing.
class LocalisationManager : public Loomark::BaseDataManager, public ILocalisationManager {
public:
  explicit LocalisationManager(bool fillParameters = true);

  std::string_view GetString(std::string_view key) override;
  void ChangeLanguage(std::string_view newLanguage) override;
  std::string GetCurrentLanguage() override { return CurrentLanguage(); }
  std::vector<std::string> GetAvailableLanguages() override { return AvailableLanguages(); }
  bool IsCurrentLanguageSet() override;
  /// Returns the stored language if it is available, otherwise English, otherwise the first available language.
  virtual std::string LoadSavedLanguageName();
  virtual void SaveCurrentLanguageName(std::string_view name);

  const std::string& CurrentLanguage();
  const std::vector<std::string>& AvailableLanguages() { return Languageinfo().AvailableLanguages; }
  std::string_view FindBatchForKey(std::string_view key) const {
    return m_localisationKeyBatchData->FindBatchName(key);
  }
  /// Returns true if the batch was loaded by this call. Only batches of the current language are loaded.
  bool LoadBatch(const std::string& batchName, std::string_view language);
  std::vector<Ref<LocalisationLanguageBatch>> GetAllLoadedBatches() const;
  void LoadFonts();

  static void Describe(Schema<LocalisationManager>&);

private:
  const LocalisationLanguageInfo& Languageinfo();

  Content& m_content;
  Preferences& m_preferences;
  // The loaded batches of the current language by name.
  std::map<std::string, Ref<LocalisationLanguageBatch>, std::less<>> m_batchesDictionary;
  std::string m_currentLanguage;
  Ref<LocalisationLanguageInfo> m_languageInfo;
  std::vector<std::string> m_LoadedBatches;  // names of all batches loaded so far, in any language
  Ref<LocalisationKeyBatchData> m_localisationKeyBatchData;
};

}  // namespace Velk::Corvale::Orvix
