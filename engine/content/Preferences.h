#pragma once
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace Engine {

class Files;

/// What a player likes, by key: whole numbers, numbers and texts. They are kept in one file, which is written by Save,
/// and at the end.
class Preferences {
public:
  explicit Preferences(const Files& files, std::string file = "preferences.json");
  Preferences(const Preferences&) = delete;
  ~Preferences() { Save(); }

  /// `Get("OptionsVolumeMusic", 0.8f)`: what was set, or else, and where that was of another kind, the given value.
  int Get(std::string_view key, int usual) const;
  float Get(std::string_view key, float usual) const;
  std::string Get(std::string_view key, std::string_view usual) const;
  bool Has(std::string_view key) const { return m_values.contains(key); }

  void Set(std::string_view key, int value) { Change(key, value); }
  void Set(std::string_view key, float value) { Change(key, value); }
  void Set(std::string_view key, std::string_view value) { Change(key, std::string(value)); }
  void Remove(std::string_view key);

  /// False when the file couldn't be written, which is logged. The changes then wait for the next time. A file that
  /// couldn't be opened at the start may be sound, and is never written.
  bool Save();

private:
  using Value = std::variant<int, float, std::string>;
  void Load();
  void Change(std::string_view key, Value value);

  const Files& m_files;
  const std::string m_file;
  std::map<std::string, Value, std::less<>> m_values;
  bool m_hasChanged = false, m_isLeftAlone = false;
};

}  // namespace Engine
