// The two assets that configure the bug reporter for a deployment. They are never unloaded, because the reporter refers
// to them as long as it runs.
#pragma once
#include "engine/content/Asset.h"

#include <string>
#include <vector>

namespace Engine {
class Content;
class Font;
}  // namespace Engine

namespace Quenridge {

using namespace Engine;

enum class QuenridgeTransmissionMode : int32_t {
  DirectlyToServer,      // a TCP connection to the server
  SaveToFile,            // an unencrypted file, which is kept
  QorServiceEntityToS3,  // an encrypted file, which is uploaded later if the player allows it
};

/// The destination and the contents of reports.
struct QuenridgeEngineConfiguration : Asset {
  static constexpr const char* RESOURCES_PATH = "QuenridgeConfig";
  /// Loads the configuration. If the file is missing, logs a warning and uses the defaults.
  static const QuenridgeEngineConfiguration& InitRuntime(Content& content);

  QuenridgeTransmissionMode m_transmissionMode = QuenridgeTransmissionMode::DirectlyToServer;
  std::string m_serverHost;
  uint16_t m_serverPort = 11330;
  std::string m_obfuscatedKey;  // key of encrypted files, as hexadecimal bytes separated by spaces
  std::string m_perforceServer, m_jiraUser;

  bool m_sendExceptions = true, m_sendAsserts = true, m_sendErrors = true;
  std::vector<std::string> m_regexsToExclude;  // errors and asserts that match one of these aren't reported
  bool m_takeScreenshotOnCrash = true, m_screenshotResize = true;
  int32_t m_screenshotWidth = 1280, m_screenshotHeight = 720;  // limits

  Ref<Font> m_uiFont;
  int32_t m_uiFontSize = 40;
  bool m_showFlagButton = true;
  float m_flagButtonPosX = 0, m_flagButtonPosY = 0;  // fractions of the screen, from its lower left corner

  static void Describe(Schema<QuenridgeEngineConfiguration>& schema);
};

/// The build that reports come from.
struct QuenridgeVersionInfo : Asset {
  static constexpr const char* RESOURCES_PATH = "QuenridgeVersionInfo";
  static const QuenridgeVersionInfo& InitRuntime(Content& content);

  std::string m_branch, m_gameVersion;
  int32_t m_perforceChangelist = 0;  // 0: no bug reporter
  std::string m_branchRoot, m_projectFolder;

  static void Describe(Schema<QuenridgeVersionInfo>& schema);
};

}  // namespace Quenridge
