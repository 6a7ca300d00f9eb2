// The two assets that a deployment writes for the bug reporter.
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
  DirectlyToServer,      // over TCP
  SaveToFile,            // in the clear, and kept
  QorServiceEntityToS3,  // an encrypted file, which is uploaded later if the player allows it
};

/// Where reports go and what they hold.
struct QuenridgeEngineConfiguration : Asset {
  static constexpr const char* RESOURCES_PATH = "QuenridgeConfig";
  /// Without the file: a warning, and the defaults.
  static const QuenridgeEngineConfiguration& InitRuntime(Content& content);

  QuenridgeTransmissionMode m_transmissionMode = QuenridgeTransmissionMode::DirectlyToServer;
  std::string m_serverHost;
  uint16_t m_serverPort = 11330;
  std::string m_obfuscatedKey;  // of encrypted files: hexadecimal bytes with a space between each two
  std::string m_perforceServer, m_jiraUser;

  bool m_sendExceptions = true, m_sendAsserts = true, m_sendErrors = true;
  std::vector<std::string> m_regexsToExclude;  // errors and asserts that match one aren't reported
  bool m_takeScreenshotOnCrash = true, m_screenshotResize = true;
  int32_t m_screenshotWidth = 1280, m_screenshotHeight = 720;  // at most

  Ref<Font> m_uiFont;
  int32_t m_uiFontSize = 40;
  bool m_showFlagButton = true;
  float m_flagButtonPosX = 0, m_flagButtonPosY = 0;  // shares of the screen, from its lower left

  static void Describe(Schema<QuenridgeEngineConfiguration>& schema);
};

/// Which build a report comes from.
struct QuenridgeVersionInfo : Asset {
  static constexpr const char* RESOURCES_PATH = "QuenridgeVersionInfo";
  static const QuenridgeVersionInfo& InitRuntime(Content& content);

  std::string m_branch, m_gameVersion;
  int32_t m_perforceChangelist = 0;  // 0: there is no bug reporter
  std::string m_branchRoot, m_projectFolder;

  static void Describe(Schema<QuenridgeVersionInfo>& schema);
};

}  // namespace Quenridge
