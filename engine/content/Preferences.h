#pragma once
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace Engine {

class Files;

/// A player's preferences: integers, decimal numbers and texts, each with a key. They are kept in one file, which is
/// written by Save and by the destructor.
class Preferences {
public:
  explicit Preferences(const Files& files, std::string file = "preferences.json");
  Preferences(const Preferences&) = delete;
  ~Preferences() { Save(); }  // NOLINT(bugprone-exception-escape): throws only if there is no memory left

  /// Returns the value of a key, or `defaultValue` if it wasn't set or has another type: `Get("OptionsVolumeMusic",
  /// 0.8f)`.
  int Get(std::string_view key, int defaultValue) const;
  float Get(std::string_view key, float defaultValue) const;
  std::string Get(std::string_view key, std::string_view defaultValue) const;
  bool Has(std::string_view key) const { return m_values.contains(key); }

  void Set(std::string_view key, int value) { Change(key, value); }
  void Set(std::string_view key, float value) { Change(key, value); }
  void Set(std::string_view key, std::string_view value) { Change(key, std::string(value)); }
  void Remove(std::string_view key);

  /// Writes the file if something has changed. Returns false and logs an error if it couldn't be written; the next call
  /// tries again. If the file existed but couldn't be opened at the start, its content may be valid, so it is never
  /// overwritten.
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
