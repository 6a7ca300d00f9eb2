#pragma once
#include "engine/content/Asset.h"

#include <map>
#include <vector>

namespace Velk::Corvale::Orvix {
using namespace Engine;

class LocalisationLanguageInfo : public Asset {
public:
  static constexpr std::string_view File = "Localisation/LocalisationInfo";
  std::vector<std::string> AvailableLanguages;
  static void Describe(Schema<LocalisationLanguageInfo>&);
};

/// Texts of one language by key. Files store them as two lists of equal length, `keys` and `values`.
class LocalisationLanguageBatch : public Asset {
public:
  /// This folder contains a folder for each language, with one file for each batch.
  static constexpr std::string_view Folder = "Localisation/LanguageBatches";
  using WordMap = std::map<std::string, std::string, std::less<>>;

  ~LocalisationLanguageBatch() override;
  /// Removes all texts, and sets the batch's name and language. White space in the name is removed.
  void Initialize(std::string_view name, std::string_view language);
  const std::string& BatchName() const { return m_batchName; }
  const std::string& BatchLanguage() const { return m_batchLanguage; }
  const WordMap& Words() const { return m_words; }

  bool ContainsKey(std::string_view key) const { return m_words.contains(key); }
  /// Returns an empty string if the key is missing.
  std::string_view GetWord(std::string_view key) const;
  /// Throws if the key already exists.
  void AddWord(const std::string& key, std::string_view text);
  void SetWord(const std::string& key, std::string_view text) { m_words[key] = text; }
  bool RemoveWord(const std::string& key) { return m_words.erase(key) > 0; }
  std::vector<std::string> GetAllKeys() const;
  std::vector<std::string> GetAllWords() const;

  /// Must be called before the batch is written to a file.
  void PrepareToStore();
  void WhenLoaded() override;
  static void Describe(Schema<LocalisationLanguageBatch>&);

private:
  std::string m_batchName, m_batchLanguage;
  WordMap m_words;
  std::vector<std::string> m_keys, m_values;
};

/// Lists the keys of each batch.
class LocalisationKeyBatchData : public Asset {
public:
  static constexpr std::string_view File = "Localisation/LocalisationKeyBatchData";
  struct KeyBatch {
    std::string batchName;
    std::vector<std::string> keys;
    static void Describe(Schema<KeyBatch>&);
  };

  /// Returns an empty name if no batch has this key.
  std::string_view FindBatchName(std::string_view key) const;
  /// Adds the batch if it is missing.
  KeyBatch& GetKeyBatch(std::string_view batchName);
  /// Returns true if the batch already had this key.
  bool AddKeyBatchPair(std::string_view key, std::string_view batchName);
  /// Adds the keys of all English text files. Each file is one batch.
  void UpdateKeyBatches(Content& content);
  bool hasChanged() const { return m_hasChanged; }

  static void Describe(Schema<LocalisationKeyBatchData>&);

private:
  std::vector<KeyBatch> m_keyBatches;
  bool m_hasChanged = false;
};

}  // namespace Velk::Corvale::Orvix
