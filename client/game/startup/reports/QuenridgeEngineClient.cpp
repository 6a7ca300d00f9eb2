#include "client/game/startup/reports/QuenridgeEngineClient.h"

#include "client/game/startup/reports/ReportContainer.h"
#include "client/game/startup/reports/ReportSender.h"
#include "client/game/startup/reports/ScreenShotTaker.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/log/LogListener.h"
#include "engine/render/Renderer.h"
#include "engine/text/Format.h"
#include "engine/text/LocalTime.h"
#include "engine/text/Pattern.h"
#include "shared/assets/ProgramVersion.h"

#include <algorithm>
#include <set>

namespace Quenridge {
namespace {

std::mutex s_additionsLock;
ReportAdditions s_additions;  // added to every report

/// The text before each line of the log, indexed by LogKind.
constexpr std::string_view LogTags[] = {"<Error>     ", "<Assert>    ", "<Warning>   ", "<Message>   ", "<Exception> "};

ReportType TypeOf(LogKind kind, const QuenridgeEngineConfiguration& config) {
  if (kind == LogKind::Error && config.m_sendErrors) return ReportType::Warning;
  if (kind == LogKind::Assert && config.m_sendAsserts) return ReportType::Assert;
  return kind == LogKind::Exception && config.m_sendExceptions ? ReportType::Exception : ReportType::None;
}

}  // namespace

/// The data that other threads use.
struct QuenridgeEngineClient::State {
  explicit State(const QuenridgeEngineConfiguration& config) : m_config(config) {}

  void OnLog(const LogEntry& entry);
  /// Adds the entry to the log. Returns None if it shouldn't be reported.
  ReportType Record(const LogEntry& entry);
  void PushReport(Report report);

  const QuenridgeEngineConfiguration& m_config;
  const std::thread::id m_engineThread = std::this_thread::get_id();
  std::vector<Pattern> m_regexsToExclude;
  Helpers::ScreenShotTaker m_crashScreenshotTaker;
  std::function<void()> m_capture;  // runs on the main thread
  Inbox* m_inbox = nullptr;

  std::mutex m_logLock;
  std::string m_logBuilder;
  std::set<size_t> m_alreadyReportedCallstacks;  // hashes of the stacks

  std::optional<ReportSender> m_sender;  // declared last, because its thread uses the other members
};

Ref<QuenridgeEngineClient> QuenridgeEngineClient::Init(World& world) {
  if (s_instance) return s_instance;
  Content& content = *world.Get<Content>();
  const QuenridgeVersionInfo& version = QuenridgeVersionInfo::InitRuntime(content);
  if (version.m_perforceChangelist == 0) return nullptr;
  const Ref<Node> node = world.Create("QuenridgeClient");
  node->KeepAcrossScenes();
  return node->Add<QuenridgeEngineClient>(QuenridgeEngineConfiguration::InitRuntime(content), version);
}

QuenridgeEngineClient::QuenridgeEngineClient(const QuenridgeEngineConfiguration& config,
                                             const QuenridgeVersionInfo& version)
    : m_config(config), m_version(version), m_state(std::make_unique<State>(config)) {}
QuenridgeEngineClient::~QuenridgeEngineClient() = default;

void QuenridgeEngineClient::WhenWoken() {
  s_instance = this;
  State& state = *m_state;
  for (const std::string& expression : m_config.m_regexsToExclude) state.m_regexsToExclude.emplace_back(expression);
  state.m_logBuilder.reserve(MAX_LOG_LENGTH + 512);
  state.m_inbox = &GetWorld().GetInbox();
  state.m_capture = [self = s_instance] {
    if (self) self->Run(self->CoCaptureScreenshotTexture());
  };
  AddCustomData("EngineVersion", Zanter::ProgramVersion);

  App& app = *GetWorld().Get<App>();
  const ReportOrigin origin{
      app.Options().m_title,  app.GetDevice().Info().m_name, m_version.m_gameVersion,        m_version.m_branch,
      m_version.m_branchRoot, m_version.m_projectFolder,     m_version.m_perforceChangelist, m_config.m_perforceServer,
      m_config.m_jiraUser};
  const auto copyLog = [&state] {
    const std::lock_guard lock(state.m_logLock);
    return state.m_logBuilder;
  };
  state.m_sender.emplace(
      ReportSender::Configuration{m_config.m_transmissionMode, m_config.m_serverHost, m_config.m_serverPort,
                                  m_config.m_obfuscatedKey, app.GetFiles().PathOf("PendingErrorReports"), origin},
      ReportSender::Hooks{
          copyLog, [&state] { return state.m_crashScreenshotTaker.GetScreenShot(2000); },
          [](const Report& report) { AfterReportSent.Raise(report.m_type, XmlEncode(report.m_message)); },
          [&state] { state.m_crashScreenshotTaker.Clear(); }});
  AddLogListener(Bind<&State::OnLog>(&state));
}

void QuenridgeEngineClient::WhenDestroyed() {
  RemoveLogListener(Bind<&State::OnLog>(m_state.get()));
  s_instance = {};
  m_state->m_crashScreenshotTaker.Clear();  // there will be no more frames that could be captured
  m_state->m_sender.reset();
}

void QuenridgeEngineClient::AddCustomData(const std::string& name, std::string value) {
  const std::lock_guard lock(s_additionsLock);
  s_additions.m_customData[name] = std::move(value);
}

void QuenridgeEngineClient::AddCustomFilePath(const std::string& name, std::string path) {
  const std::lock_guard lock(s_additionsLock);
  s_additions.m_customFilePaths[name] = std::move(path);
}

void QuenridgeEngineClient::ShowFlagPopup() {
  if (s_instance) s_instance->m_FlagPopupRequested.Raise();
}

void QuenridgeEngineClient::UploadFilesToQorservices(bool isAuthorizedToUpload,
                                                     std::shared_ptr<QorServices::IFacade> facade) {
  if (!s_instance || s_instance->m_config.m_transmissionMode != QuenridgeTransmissionMode::QorServiceEntityToS3) return;
  if (!facade) return Log(LogKind::Error, "UploadFilesToQorservices - QSFacade was null");
  s_instance->m_state->m_sender->RequestUpload(isAuthorizedToUpload, std::move(facade));
}

void QuenridgeEngineClient::SendFlag(Buffer screenshot, std::string message, std::string description,
                                     int32_t reproRate) {
  m_state->PushReport(
      {ReportType::Flag, std::move(message), "", reproRate, std::move(description), std::move(screenshot)});
}

std::optional<Picture> QuenridgeEngineClient::CaptureScreen() const {
  std::optional<Picture> picture = Renderer::Of(GetWorld()).Capture();
  return picture ? std::optional(ResizeScreenshot(std::move(*picture))) : std::nullopt;
}

Picture QuenridgeEngineClient::ResizeScreenshot(Picture picture) const {
  const int64_t width = picture.m_width, height = picture.m_height;
  const int64_t maxWidth = std::max(m_config.m_screenshotWidth, 1),
                maxHeight = std::max(m_config.m_screenshotHeight, 1);
  if (!m_config.m_screenshotResize || (width <= maxWidth && height <= maxHeight)) return picture;
  if (width * maxHeight > height * maxWidth)
    return Helpers::TextureScaler::Naive(picture, int(maxWidth), int(height * maxWidth / width));
  return Helpers::TextureScaler::Naive(picture, int(width * maxHeight / height), int(maxHeight));
}

Routine QuenridgeEngineClient::CoCaptureScreenshotTexture() {
  co_await EndOfFrame();
  const std::optional<Picture> picture = CaptureScreen();
  m_state->m_crashScreenshotTaker.FinishCapture(picture ? WriteJpeg(*picture) : Buffer());
}

// Called on the thread that logs

void QuenridgeEngineClient::State::OnLog(const LogEntry& entry) {
  const ReportType type = Record(entry);
  if (type == ReportType::None) return;
  if (m_config.m_takeScreenshotOnCrash && m_crashScreenshotTaker.StartCapture()) m_inbox->Post(m_capture);
  PushReport({.m_type = type, .m_message = entry.m_text, .m_calls = entry.m_stack});
}

ReportType QuenridgeEngineClient::State::Record(const LogEntry& entry) {
  const std::string line = Format("{0:yyyy-MM-dd HH:mm:ss}\t{1}{2}\n", ToLocalTime(std::chrono::system_clock::now()),
                                  LogTags[size_t(entry.m_kind)], entry.m_text);
  const std::lock_guard lock(m_logLock);
  m_logBuilder += line;
  while (m_logBuilder.size() > MAX_LOG_LENGTH) m_logBuilder.erase(0, MAX_LOG_LENGTH / 2);

  const ReportType type = TypeOf(entry.m_kind, m_config);
  if (type == ReportType::None || !m_alreadyReportedCallstacks.insert(entry.m_stack.Hash()).second)
    return ReportType::None;
  const auto excludes = [&](const Pattern& pattern) { return pattern.IsIn(entry.m_text); };
  return type != ReportType::Exception && std::ranges::any_of(m_regexsToExclude, excludes) ? ReportType::None : type;
}

void QuenridgeEngineClient::State::PushReport(Report report) {
  {
    const std::lock_guard lock(s_additionsLock);
    report.m_additions = s_additions;
  }
  if (std::this_thread::get_id() == m_engineThread) OnReportSent.Raise(report.m_additions);
  m_sender->Push(std::move(report));
}

}  // namespace Quenridge
