#pragma once
#include "base/utils/LocalUtility.h"
#include "client/game/online/profile/OnlineCache.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <future>

namespace Zanter {

/// Returns whether the main thread waits until its files are written. With a stepped clock it does, so that results
/// don't depend on the speed of the disk. Otherwise saving would interrupt the game.
inline bool WaitsForDisk(World& world) { return dynamic_cast<SteppedClock*>(&world.GetClock()); }

/// A cache for a record that is stored in a file in the player's data folder. A record is always available, and no
/// change to it is lost:
///
/// - If the file is missing, it is created with default values. If its content is invalid, the file is first renamed
/// as a backup.
/// - If the file can't be opened, its content may still be valid. The file isn't touched, and default values are used
/// until the next fetch.
/// - If writing fails, it is repeated later. A fetch never replaces a record that has yet to be written.
template <class T> class LocalFileCache : public OnlineCacheManager<T> {
public:
  static constexpr float WriteRetrySeconds = 10;

  /// `options` needs no calls to fetch and to write the record: the constructor sets them.
  LocalFileCache(const Files& dataFolder, std::string_view file, OnlineCacheOption options, Callback<T()> makeDefault)
      : OnlineCacheManager<T>(std::move(options)),
        m_folder(dataFolder),
        m_file(file),
        m_makeDefault(std::move(makeDefault)) {
    this->m_Options.m_GetData = Bind<&LocalFileCache::ReadFile>(this);
    this->m_Options.m_SetData = Bind<&LocalFileCache::WriteFile>(this);
  }

  /// A separate thread writes the file. By default the caller waits for it to finish.
  void SetWaitsForDisk(bool waits) { m_waitsForDisk = waits; }

  void Update(float deltaTime) override {
    if (m_writing.valid() && m_writing.wait_for(std::chrono::seconds(0)) != std::future_status::timeout)
      FinishWriting();
    if (m_untilRetry && (*m_untilRetry -= deltaTime) <= 0) this->m_Overidden = true;
    OnlineCacheManager<T>::Update(deltaTime);
  }
  /// Writes unsaved changes immediately. Call this when no further Update will follow.
  void SaveChanges() {
    FinishWriting();
    if (HasUnsavedChanges()) this->SendData();
    FinishWriting();
  }

private:
  bool HasUnsavedChanges() const { return this->Initialized() && (this->m_Overidden || m_untilRetry); }

  void ReadFile() {
    FinishWriting();
    if (HasUnsavedChanges() && !m_isLeftAlone) return this->SetRawData(*this->Read());
    const Files::Contents contents = m_folder.Read(m_file);
    T record;
    const std::string errors = contents ? this->Parse(contents.m_bytes, record) : contents.m_error;
    m_isLeftAlone = false;
    if (errors.empty()) return this->OnDataReceived({}, contents.m_bytes);
    if (!contents.m_isMissing) GiveUpFile(errors, contents);
    this->SetRawData(m_makeDefault());
    this->m_Overidden = true;
  }

  void GiveUpFile(std::string_view errors, const Files::Contents& contents) {
    m_isLeftAlone = !m_folder.PrepareOverwrite(m_file, contents);
    Logs::LogError(Logs::Cat::ONLINE, "{0} can't be read, and is {1}: {2}", m_file,
                   m_isLeftAlone ? "neither used nor written" : "set aside", errors.substr(0, errors.find('\n')));
  }

  void WriteFile() {
    FinishWriting();  // otherwise the older record could be written last
    m_untilRetry.reset();
    if (m_isLeftAlone) return;
    const auto write = [folder = m_folder, file = m_file, record = *this->Read()] {
      return LocalUtility::WriteFileData(folder, file, record);
    };
    m_writing = std::async(write);  // copied, because a moved record would be empty if no thread could be started
    if (m_waitsForDisk) FinishWriting();
  }
  void FinishWriting() {
    if (m_writing.valid() && !m_writing.get()) m_untilRetry = WriteRetrySeconds;
  }

  const Files& m_folder;
  const std::string m_file;
  const Callback<T()> m_makeDefault;
  std::optional<float> m_untilRetry;  // in seconds; nullopt unless the last write has failed
  bool m_isLeftAlone = false, m_waitsForDisk = true;
  std::future<bool> m_writing;  // the result is whether writing succeeded; its destructor waits for the thread
};

}  // namespace Zanter
