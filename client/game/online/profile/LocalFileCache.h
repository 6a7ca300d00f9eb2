#pragma once
#include "base/utils/LocalUtility.h"
#include "client/game/online/profile/OnlineCache.h"

#include <future>

namespace Zanter {

/// A cache whose record lives in a file of the player's data folder. It always gives a record, and loses none:
///
/// - A missing file is written with the defaults. So is one that makes no sense, after it has been set aside.
/// - A file that can't be opened may be sound. The defaults serve until the next fetch, and the file is left alone.
/// - A write that fails is tried again, and no fetch replaces a record that waits to be written.
template <class T> class LocalFileCache : public OnlineCacheManager<T> {
public:
  static constexpr float WriteRetrySeconds = 10;

  /// The options' calls to fetch and to write are set here.
  LocalFileCache(const Files& dataFolder, std::string_view file, OnlineCacheOption options, Call<T()> makeDefault)
      : OnlineCacheManager<T>(std::move(options)),
        m_folder(dataFolder),
        m_file(file),
        m_makeDefault(std::move(makeDefault)) {
    this->m_Options.m_GetData = Bind<&LocalFileCache::ReadFile>(this);
    this->m_Options.m_SetData = Bind<&LocalFileCache::WriteFile>(this);
  }

  /// Another thread writes the file. Unless this is off, the caller waits for it.
  void SetWaitsForDisk(bool waits) { m_waitsForDisk = waits; }

  void Update(float deltaTime) override {
    if (m_writing.valid() && m_writing.wait_for(std::chrono::seconds(0)) != std::future_status::timeout)
      FinishWriting();
    if (m_untilRetry && (*m_untilRetry -= deltaTime) <= 0) this->m_Overidden = true;
    OnlineCacheManager<T>::Update(deltaTime);
  }
  /// For when there will be no next update.
  void WriteIfDue() {
    FinishWriting();
    if (IsUnwritten()) this->SendData();
    FinishWriting();
  }

private:
  bool IsUnwritten() const { return this->Initialized() && (this->m_Overidden || m_untilRetry); }

  void ReadFile() {
    FinishWriting();
    if (IsUnwritten() && !m_isLeftAlone) return this->SetRawData(*this->Read());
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
    m_isLeftAlone = !m_folder.MakeWay(m_file, contents);
    Logs::LogError(Logs::Cat::ONLINE, "{0} can't be read, and is {1}: {2}", m_file,
                   m_isLeftAlone ? "neither used nor written" : "set aside", errors.substr(0, errors.find('\n')));
  }

  void WriteFile() {
    FinishWriting();  // or the older record could be the one that stays
    m_untilRetry.reset();
    if (m_isLeftAlone) return;
    const auto write = [folder = m_folder, file = m_file, record = *this->Read()] {
      return LocalUtility::WriteFileData(folder, file, record);
    };
    m_writing = std::async(write);  // copied: a moved one would be empty when the system refuses a thread
    if (m_waitsForDisk) FinishWriting();
  }
  void FinishWriting() {
    if (m_writing.valid() && !m_writing.get()) m_untilRetry = WriteRetrySeconds;
  }

  const Files& m_folder;
  const std::string m_file;
  const Call<T()> m_makeDefault;
  std::optional<float> m_untilRetry;  // seconds; none unless the last write has failed
  bool m_isLeftAlone = false, m_waitsForDisk = true;
  std::future<bool> m_writing;  // whether it went well; its end waits for the thread
};

}  // namespace Zanter
