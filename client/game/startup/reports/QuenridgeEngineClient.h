#pragma once
#include "client/game/startup/reports/Report.h"
#include "engine/data/Picture.h"
#include "engine/event/Event.h"
#include "engine/event/ThreadEvent.h"
#include "engine/object/Component.h"

#include <memory>

namespace QorServices {
class IFacade;
}

namespace Quenridge {

using namespace Engine;

struct QuenridgeEngineConfiguration;
struct QuenridgeVersionInfo;

/// The bug reporter. It keeps the last two megabytes of the engine's log. It reports each error whose stack it hasn't
/// seen before, and also the player's own reports ("flags"). It only exists in builds whose version info has a
/// changelist; in other builds the static functions do nothing.
class QuenridgeEngineClient : public Component {
public:
  static constexpr size_t MAX_LOG_LENGTH = 2097152;

  /// Creates the bug reporter. Returns null in builds that have none.
  static Ref<QuenridgeEngineClient> Init(World& world);
  QuenridgeEngineClient(const QuenridgeEngineConfiguration& config, const QuenridgeVersionInfo& version);
  ~QuenridgeEngineClient() override;

  /// These add data to all later reports.
  static void AddCustomData(const std::string& name, std::string value);
  static void AddCustomFilePath(const std::string& name, std::string path);
  static void ShowFlagPopup();
  /// Uploads the saved encrypted reports if the player allows it. Keeps at most ten of them.
  static void UploadFilesToQorservices(bool isAuthorizedToUpload, std::shared_ptr<QorServices::IFacade> facade);

  void SendFlag(Buffer screenshot, std::string message, std::string description, int32_t reproRate);
  /// Returns the last frame, scaled down to the configured size. Nullopt if nothing is drawn.
  std::optional<Picture> CaptureScreen() const;
  Picture ResizeScreenshot(Picture picture) const;
  const QuenridgeEngineConfiguration& Config() const { return m_config; }

  /// Raised before a report from the main thread is queued. Listeners can add their data to it.
  static inline Event<ReportAdditions&> OnReportSent;
  /// Raised on the worker thread with the escaped message, even if the report couldn't be delivered.
  static inline ThreadEvent<ReportType, const std::string&> AfterReportSent;
  Event<> m_FlagPopupRequested;

private:
  struct State;

  void WhenWoken() override;
  void WhenDestroyed() override;
  Routine CoCaptureScreenshotTexture();

  static inline Ref<QuenridgeEngineClient> s_instance;
  const QuenridgeEngineConfiguration& m_config;
  const QuenridgeVersionInfo& m_version;
  std::unique_ptr<State> m_state;
};

}  // namespace Quenridge
