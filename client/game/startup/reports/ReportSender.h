#pragma once
#include "client/game/startup/reports/QuenridgeEngineConfiguration.h"
#include "client/game/startup/reports/Report.h"
#include "client/game/startup/reports/ReportStreams.h"

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace QorServices {
class IFacade;
}

namespace Quenridge {

/// The bug reporter's worker thread: it delivers queued reports, and uploads and prunes the saved ones. The game only
/// queues, so no disk and no server holds up a frame. Any thread.
class ReportSender {
public:
  struct Configuration {
    QuenridgeTransmissionMode m_transmissionMode;
    std::string m_quenridgeServerHost;
    uint16_t m_quenridgeServerPort;
    std::string m_obfuscatedKey;
    std::filesystem::path m_savedReportsFolder;
    ReportOrigin m_origin;
  };
  /// Called on the worker thread.
  struct Hooks {
    std::function<std::string()> m_copyLog;
    std::function<Buffer()> m_getScreenshot;  // for a report that has none
    std::function<void(const Report&)> m_afterReport;
    std::function<void()> m_afterPass;  // the queue is empty
  };

  ReportSender(Configuration config, Hooks hooks);
  /// Finishes what was asked for.
  ~ReportSender();

  void Push(Report report);
  /// Only encrypted files are uploaded and pruned. They are pruned also when the player allows no upload.
  void RequestUpload(bool isAuthorized, std::shared_ptr<QorServices::IFacade> facade);
  QuenridgeTransmissionMode Mode() const { return m_config.m_transmissionMode; }

private:
  struct Work {
    std::deque<Report> m_messageSendingQueue;
    bool m_requestUploadPendingFiles = false, m_requestCleanupPendingFiles = false;
    std::shared_ptr<QorServices::IFacade> m_QSFacade;
  };

  void ReportSendingJob();
  void FlushReportsQueue(std::deque<Report>& queue);
  bool SendReport(Report& report);
  /// `status` tells what was tried, should it fail.
  std::unique_ptr<IReportStream> OpenStream(const std::string& baseName, std::string& status) const;
  void InternalUploadFilesToQorservices(QorServices::IFacade& facade) const;
  void CleanupPendingUploadFiles() const;
  /// In the folder of saved reports, the oldest first.
  std::vector<std::filesystem::path> FilesOf(std::string_view extension) const;
  void RemovePartialReports() const;
  bool IsEnding();

  const Configuration m_config;
  const Hooks m_hooks;
  std::mutex m_lock;
  std::condition_variable m_messageSendingThreadSignal;
  Work m_work;
  bool m_messageSendingThreadRunning = true;
  std::thread m_messageSendingThread;
};

}  // namespace Quenridge
