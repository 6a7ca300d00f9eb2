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

/// What this device remembers by itself, apart from the player's online save slots: a small text file with a line for
/// each value. Any thread may read and set values; the file belongs to the main thread.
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
  /// Is written first, and then takes the file's place.
  std::string GetNextFileName() const;

  /// The next Update writes the file.
  void OnValueChanged();
  /// A file that can't be opened may be sound: the defaults serve, and the file isn't written from then on.
  void ReadFromDisk();
  void WriteToDisk();
  /// Once a frame: writes the file when a value has changed.
  void Update();
  bool WasLoadedFromFile() const { return m_loadedFromFile; }

  bool FTUEComplete() const { return Get(&LocalPersistentData::m_FTUEComplete); }
  int32_t ClickCount() const { return Get(&LocalPersistentData::m_clickcount); }
  void SetFTUEComplete(bool value) { Set(&LocalPersistentData::m_FTUEComplete, value); }
  void SetClickCount(int32_t value) { Set(&LocalPersistentData::m_clickcount, value); }

  /// The text of the file.
  static std::string WriteText(const LocalPersistentData& data);
  /// False when the text is no such file; then nothing has changed. A single line that makes no sense is logged, and
  /// its value stays.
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
