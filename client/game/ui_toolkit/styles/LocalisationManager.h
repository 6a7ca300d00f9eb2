#pragma once
#include "base/binding/BaseDataManager.h"
#include "client/game/ui_toolkit/styles/LocalisationAssets.h"

namespace Engine {
class Preferences;
}

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// The UI library's own texts, by key. The game's texts go by line id, through the LocalizationDB.
class ILocalisationManager : public virtual Loomark::IBaseDataManager {
public:
  /// A marker, and an error, for a key that no batch of the language has.
  virtual std::string_view GetString(std::string_view key) = 0;
  /// Stores the choice, and announces texts and fonts. A language that isn't available is refused.
  virtual void ChangeLanguage(std::string_view newLanguage) = 0;
  virtual std::string GetCurrentLanguage() = 0;
  virtual std::vector<std::string> GetAvailableLanguages() = 0;
  /// The player has chosen one.
  virtual bool IsCurrentLanguageSet() = 0;

  static void Describe(Schema<ILocalisationManager>&);
};

/// Loads a batch when one of its keys is first asked for. Throws when the assets that list keys or languages are
/// missing.
class LocalisationManager : public Loomark::BaseDataManager, public ILocalisationManager {
public:
  explicit LocalisationManager(bool fillParameters = true);

  std::string_view GetString(std::string_view key) override;
  void ChangeLanguage(std::string_view newLanguage) override;
  std::string GetCurrentLanguage() override { return CurrentLanguage(); }
  std::vector<std::string> GetAvailableLanguages() override { return AvailableLanguages(); }
  bool IsCurrentLanguageSet() override;
  /// The stored one if it is available, else English, else the first.
  virtual std::string LoadSavedLanguageName();
  virtual void SaveCurrentLanguageName(std::string_view name);

  const std::string& CurrentLanguage();
  const std::vector<std::string>& AvailableLanguages() { return Languageinfo().AvailableLanguages; }
  std::string_view FindBatchForKey(std::string_view key) const {
    return m_localisationKeyBatchData->FindBatchName(key);
  }
  /// False unless it is the current language, and the batch exists and wasn't loaded yet.
  bool LoadBatch(const std::string& batchName, std::string_view language);
  std::vector<Ref<LocalisationLanguageBatch>> GetAllLoadedBatches() const;
  void LoadFonts();

  static void Describe(Schema<LocalisationManager>&);

private:
  const LocalisationLanguageInfo& Languageinfo();

  Content& m_content;
  Preferences& m_preferences;
  std::map<std::string, Ref<LocalisationLanguageBatch>, std::less<>> m_batchesDictionary;  // of the current language
  std::string m_currentLanguage;
  Ref<LocalisationLanguageInfo> m_languageInfo;
  std::vector<std::string> m_LoadedBatches;  // in any language so far
  Ref<LocalisationKeyBatchData> m_localisationKeyBatchData;
};

}  // namespace Velk::Corvale::Orvix
