#include "client/game/startup/reports/ReportSender.h"

#include "client/game/startup/reports/ReportContainer.h"
#include "engine/content/Files.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/text/LocalTime.h"
#include "services/IFacade.h"

#include <strings.h>

#include <algorithm>

namespace Quenridge {
namespace {

constexpr size_t MaxSavedReports = 10;

/// Returns nullopt if the services don't respond.
std::optional<bool> IsInUploadReportPopulation(QorServices::IFacade& facade) {
  auto populations = facade.RequestPopulations();
  populations.Wait();
  if (!populations.Succeeded()) {
    Log(LogKind::Error, "Failed to retrieve qorservices populations");
    return std::nullopt;
  }
  return std::ranges::any_of(populations.Result(), [](const QorServices::Population& population) {
    return !strcasecmp(population.Subject.c_str(), "tg_CrashReport") &&
           !strcasecmp(population.Name.c_str(), "UploadReport");
  });
}

/// `failure` is the format of the error message, with placeholders for the path and the reason.
void RemoveReport(const std::filesystem::path& file, std::string_view failure) {
  std::error_code error;
  std::filesystem::remove(file, error);
  if (error) Log(LogKind::Warning, Format(failure, file.string(), error.message()));
}

void UploadReport(QorServices::IFacade& facade, const std::filesystem::path& file) {
  constexpr std::string_view failure = "Exception when sending report {0} - {1}";
  const Files::Contents contents = Files(file.parent_path()).Read(file.filename().string());
  if (!contents) return Log(LogKind::Warning, Format(failure, file.string(), contents.m_error));
  auto created =
      facade.CreateEntity("tg_CrashReport", file.stem(), "{}", {contents.m_bytes.begin(), contents.m_bytes.end()});
  created.Wait();
  if (!created.Succeeded()) return Log(LogKind::Warning, "Failed to upload to qorservices: " + created.Error());
  RemoveReport(file, failure);
}

}  // namespace

ReportSender::ReportSender(Configuration config, Hooks hooks)
    : m_config(std::move(config)), m_hooks(std::move(hooks)), m_messageSendingThread([this] { ReportSendingJob(); }) {}

ReportSender::~ReportSender() {
  {
    const std::lock_guard lock(m_lock);
    m_messageSendingThreadRunning = false;
  }
  m_messageSendingThreadSignal.notify_one();
  m_messageSendingThread.join();
}

void ReportSender::Push(Report report) {
  const std::lock_guard lock(m_lock);
  m_work.m_messageSendingQueue.push_back(std::move(report));
  m_messageSendingThreadSignal.notify_one();
}

void ReportSender::RequestUpload(bool isAuthorized, std::shared_ptr<QorServices::IFacade> facade) {
  const std::lock_guard lock(m_lock);
  m_work.m_QSFacade = std::move(facade);
  m_work.m_requestUploadPendingFiles = isAuthorized;
  m_work.m_requestCleanupPendingFiles = true;
  m_messageSendingThreadSignal.notify_one();
}

bool ReportSender::IsEnding() {
  const std::lock_guard lock(m_lock);
  return !m_messageSendingThreadRunning;
}

void ReportSender::ReportSendingJob() {
  RemovePartialReports();
  for (bool isRunning = true; isRunning;) {
    std::unique_lock lock(m_lock);
    m_messageSendingThreadSignal.wait(lock, [this] {
      return !m_messageSendingThreadRunning || !m_work.m_messageSendingQueue.empty() ||
             m_work.m_requestCleanupPendingFiles;
    });
    isRunning = m_messageSendingThreadRunning;
    Work work = std::exchange(m_work, {});  // later requests are handled in another pass
    lock.unlock();
    try {
      FlushReportsQueue(work.m_messageSendingQueue);
      if (work.m_requestUploadPendingFiles) InternalUploadFilesToQorservices(*work.m_QSFacade);
      if (work.m_requestCleanupPendingFiles) CleanupPendingUploadFiles();
    } catch (...) { LogCurrentException(); }
  }
}

void ReportSender::FlushReportsQueue(std::deque<Report>& queue) {
  if (queue.empty()) return;
  for (Report& report : queue) {
    const bool wasSent = SendReport(report);
    m_hooks.m_afterReport(report);
    if (!wasSent && IsEnding()) break;  // at the end of the program, don't wait for one timeout after another
  }
  const std::lock_guard lock(m_lock);
  if (m_work.m_messageSendingQueue.empty()) m_hooks.m_afterPass();
}

bool ReportSender::SendReport(Report& report) {
  if (!report.m_calls.IsEmpty()) report.m_stackTrace = report.m_calls.ToString();
  ReportNames names{Format("{0:yyyyMMdd'T'HHmmss}", ToLocalTime(std::chrono::system_clock::now()))};
  names.m_baseName = Format("{0}_{1}", names.m_time, TextHash(report.m_stackTrace));
  std::string status;
  try {
    const std::unique_ptr<IReportStream> stream = OpenStream(names.m_baseName, status);
    if (report.m_screenshot.empty()) report.m_screenshot = m_hooks.m_getScreenshot();
    WriteReportContainer(*stream, report, m_config.m_origin, names, m_hooks.m_copyLog());
    stream->Close();
    return true;
  } catch (const std::exception& error) {
    Log(LogKind::Warning, Format("Failed to send quenridge report. {0} - {1}", status, error.what()));
    return false;
  }
}

std::unique_ptr<IReportStream> ReportSender::OpenStream(const std::string& baseName, std::string& status) const {
  const bool isEncrypted = Mode() == QuenridgeTransmissionMode::QorServiceEntityToS3;
  if (!isEncrypted && Mode() != QuenridgeTransmissionMode::SaveToFile) {
    status = Format("Sending to {0}:{1}", m_config.m_quenridgeServerHost, m_config.m_quenridgeServerPort);
    return MakeTcpStream(m_config.m_quenridgeServerHost, m_config.m_quenridgeServerPort);
  }
  const std::filesystem::path file = m_config.m_savedReportsFolder / (baseName + ".qreport");
  status = (isEncrypted ? "Saving encrypted to " : "Saving to ") + file.string();
  std::filesystem::create_directories(m_config.m_savedReportsFolder);
  return isEncrypted ? QuenridgeEngineEncryption::MakeEncryptedFileStream(file, m_config.m_obfuscatedKey)
                     : MakeFileStream(file);
}

std::vector<std::filesystem::path> ReportSender::FilesOf(std::string_view extension) const {
  std::vector<std::filesystem::path> files;
  std::error_code noFolder;
  for (const auto& entry : std::filesystem::directory_iterator(m_config.m_savedReportsFolder, noFolder)) {
    if (entry.path().extension() == extension) files.push_back(entry.path());
  }
  std::ranges::sort(files);
  return files;
}

/// Deletes unfinished files of clients that were killed while they wrote a report. Files that are less than a minute
/// old may belong to another client that is still writing.
void ReportSender::RemovePartialReports() const {
  const auto minuteAgo = std::filesystem::file_time_type::clock::now() - std::chrono::minutes(1);
  for (const std::filesystem::path& file : FilesOf(PartialReportExtension)) {
    std::error_code error;
    if (std::filesystem::last_write_time(file, error) < minuteAgo && !error)
      RemoveReport(file, "failed to clean up partial report {0} - {1}");
  }
}

void ReportSender::InternalUploadFilesToQorservices(QorServices::IFacade& facade) const {
  const std::vector<std::filesystem::path> files = FilesOf(".qreport");
  const std::optional<bool> areWanted = files.empty() ? std::nullopt : IsInUploadReportPopulation(facade);
  if (!areWanted) return;
  for (const std::filesystem::path& file : files) {
    *areWanted ? UploadReport(facade, file) : RemoveReport(file, "Exception when deleting report {0} - {1}");
  }
}

void ReportSender::CleanupPendingUploadFiles() const {
  const std::vector<std::filesystem::path> files = FilesOf(".qreport");
  for (size_t i = 0; i + MaxSavedReports < files.size(); ++i)
    RemoveReport(files[i], "failed to clean up pending report {0} - {1}");
}

}  // namespace Quenridge
