#pragma once
#include <cstdint>
#include <mutex>
#include <string>
#include <string_view>

namespace Engine {
class Files;
}

namespace Zanter {

using namespace Engine;

/// Data that is stored on this device and not in the player's online save slots: a small text file with one line per
/// value. Any thread may read and set values. Only the main thread accesses the file.
class LocalPersistentDataManager {
public:
  struct LocalPersistentData {
    bool m_FTUEComplete = false;
    int32_t m_clickcount = 0;
    bool operator==(const LocalPersistentData&) const = default;
  };

  static constexpr std::string_view FileName = "localstate.yaml";

  explicit LocalPersistentDataManager(const Files& dataFolder) : m_files(dataFolder) {}

  std::string GetFileName() const;
  /// Name of the temporary file that is written first and then replaces the file.
  std::string GetNextFileName() const;

  /// Makes the next Update write the file.
  void OnValueChanged();
  /// If the file exists but can't be opened, it may still be intact. Then the defaults are used, and the file is never
  /// written.
  void ReadFromDisk();
  void WriteToDisk();
  /// Call this once per frame. Writes the file if a value has changed.
  void Update();
  bool WasLoadedFromFile() const { return m_loadedFromFile; }

  bool FTUEComplete() const { return Get(&LocalPersistentData::m_FTUEComplete); }
  int32_t ClickCount() const { return Get(&LocalPersistentData::m_clickcount); }
  void SetFTUEComplete(bool value) { Set(&LocalPersistentData::m_FTUEComplete, value); }
  void SetClickCount(int32_t value) { Set(&LocalPersistentData::m_clickcount, value); }

  /// Returns the contents of the file.
  static std::string WriteText(const LocalPersistentData& data);
  /// Returns false and changes nothing if the text isn't such a file. A single invalid line is logged, and its value
  /// stays unchanged.
  static bool ReadText(std::string_view text, LocalPersistentData& data);

private:
  template <class T> T Get(T LocalPersistentData::*field) const {
    const std::lock_guard lock(m_lock);
    return m_data.*field;
  }
  template <class T> void Set(T LocalPersistentData::*field, T value) {
    const std::lock_guard lock(m_lock);
    m_needsToWrite |= m_data.*field != value;
    m_data.*field = value;
  }

  const Files& m_files;
  mutable std::mutex m_lock;
  LocalPersistentData m_data;
  bool m_needsToWrite = false;
  bool m_loadedFromFile = false, m_isLeftAlone = false;
};

}  // namespace Zanter
