/*
 * Holds the texts of one language batch in a sorted map, and an index that tells which batch a key
 * belongs to. The map isn't among the described fields: PrepareToStore copies it into two parallel
 * lists, and WhenLoaded rebuilds it from them. The index is filled from the English batches, and
 * its change flag tells whether the last update added something.
 */
#include "client/game/ui_toolkit/styles/LocalisationAssets.h"

#include "engine/content/Content.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"

namespace Velk::Corvale::Orvix {

void LocalisationLanguageInfo::Describe(Schema<LocalisationLanguageInfo>& s) {
  s.Fields<&LocalisationLanguageInfo::AvailableLanguages>();
}

// Batches

LocalisationLanguageBatch::~LocalisationLanguageBatch() { Log(LogKind::Message, "destroyed"); }

void LocalisationLanguageBatch::Initialize(std::string_view name, std::string_view language) {
  m_batchName = name;
  // "Main Menu" becomes "MainMenu". The parameter is unsigned because std::isspace is undefined
  // for negative char values.
  std::erase_if(m_batchName, [](unsigned char c) { return std::isspace(c); });
  m_batchLanguage = language;
  m_words.clear();
}

std::string_view LocalisationLanguageBatch::GetWord(std::string_view key) const {
  const auto found = m_words.find(key);
  // The view points into the map's own string, so it must not be used after that word is changed
  // or removed.
  return found == m_words.end() ? std::string_view("") : found->second;
}

void LocalisationLanguageBatch::AddWord(const std::string& key, std::string_view text) {
  // emplace leaves an existing text as it is, whereas SetWord overwrites it.
  if (!m_words.emplace(key, text).second) throw std::invalid_argument(m_batchName + " has the key " + key + " already");
}

std::vector<std::string> LocalisationLanguageBatch::GetAllKeys() const {
  std::vector<std::string> keys;
  for (const auto& [key, text] : m_words) keys.push_back(key);
  return keys;
}

std::vector<std::string> LocalisationLanguageBatch::GetAllWords() const {
  std::vector<std::string> texts;
  for (const auto& [key, text] : m_words) texts.push_back(text);
  return texts;
}

void LocalisationLanguageBatch::PrepareToStore() {
  // Both lists come from the same sorted map, so entry i of one belongs to entry i of the other.
  // Words changed after this call aren't in the lists until it is called again.
  m_keys = GetAllKeys();
  m_values = GetAllWords();
}

void LocalisationLanguageBatch::WhenLoaded() {
  m_words.clear();
  if (m_keys.size() != m_values.size()) {
    throw std::runtime_error(
        Format("there are {0} keys and {1} values after deserialization. Make sure that both key and value types are "
               "serializable.",
               m_keys.size(), m_values.size()));
  }
  // A key that occurs twice in the list makes AddWord throw, so loading stops there.
  for (size_t i = 0; i < m_keys.size(); ++i) AddWord(m_keys[i], m_values[i]);
}

void LocalisationLanguageBatch::Describe(Schema<LocalisationLanguageBatch>& s) {
  using Self = LocalisationLanguageBatch;
  s.Fields<&Self::m_batchName, &Self::m_batchLanguage, &Self::m_keys, &Self::m_values>();
}

// Keys

std::string_view LocalisationKeyBatchData::FindBatchName(std::string_view key) const {
  for (const KeyBatch& batch : m_keyBatches) {
    // Batches are searched in list order, so if two contain the key, the first one wins.
    if (std::ranges::count(batch.keys, key)) return batch.batchName;
  }
  return {};
}

LocalisationKeyBatchData::KeyBatch& LocalisationKeyBatchData::GetKeyBatch(std::string_view batchName) {
  const auto found = std::ranges::find(m_keyBatches, batchName, &KeyBatch::batchName);
  if (found != m_keyBatches.end()) return *found;
  m_hasChanged = true;
  // Adding a batch can move the vector's elements, so a reference from an earlier call must not be
  // kept across this one. A new batch counts as a change even before it has keys.
  return m_keyBatches.emplace_back(KeyBatch{std::string(batchName)});
}

bool LocalisationKeyBatchData::AddKeyBatchPair(std::string_view key, std::string_view batchName) {
  std::vector<std::string>& keys = GetKeyBatch(batchName).keys;
  if (std::ranges::count(keys, key)) return true;
  keys.emplace_back(key);
  m_hasChanged = true;
  return false;
}

void LocalisationKeyBatchData::UpdateKeyBatches(Content& content) {
  // The flag covers one update: a second run over the same files finds each pair present and
  // leaves it false. Keys are added but not removed, so a key deleted from the English files stays
  // listed.
  m_hasChanged = false;
  const std::string folder = Format("{0}/english", LocalisationLanguageBatch::Folder);
  for (const Ref<LocalisationLanguageBatch>& batch : content.LoadAll<LocalisationLanguageBatch>(folder)) {
    for (const auto& [key, text] : batch->Words()) AddKeyBatchPair(key, batch->BatchName());
  }
}

void LocalisationKeyBatchData::KeyBatch::Describe(Schema<KeyBatch>& s) {
  s.Fields<&KeyBatch::batchName, &KeyBatch::keys>();
}

void LocalisationKeyBatchData::Describe(Schema<LocalisationKeyBatchData>& s) {
  s.Fields<&LocalisationKeyBatchData::m_keyBatches>();
}

}  // namespace Velk::Corvale::Orvix
