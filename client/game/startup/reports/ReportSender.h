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

/// The worker thread of the bug reporter. It delivers queued reports, and uploads and deletes saved ones. The game only
/// queues reports, so frames never wait for a disk or a server. Thread-safe.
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
  /// Functions that are called on the worker thread.
  struct Hooks {
    std::function<std::string()> m_copyLog;
    std::function<Buffer()> m_getScreenshot;  // called for reports without a screenshot
    std::function<void(const Report&)> m_afterReport;
    std::function<void()> m_afterPass;  // called when the queue is empty
  };

  ReportSender(Configuration config, Hooks hooks);
  /// Finishes all requested work before it returns.
  ~ReportSender();

  void Push(Report report);
  /// Uploads encrypted files and deletes the oldest ones. They are also deleted if the player doesn't allow the upload.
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
  /// Opens the destination of a report. `status` describes what was attempted, for the error message.
  std::unique_ptr<IReportStream> OpenStream(const std::string& baseName, std::string& status) const;
  void InternalUploadFilesToQorservices(QorServices::IFacade& facade) const;
  void CleanupPendingUploadFiles() const;
  /// Returns the files in the folder of saved reports, oldest first.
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
