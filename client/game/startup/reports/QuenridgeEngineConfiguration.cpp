#include "client/game/startup/reports/QuenridgeEngineConfiguration.h"

#include "engine/canvas/text/Font.h"
#include "engine/content/Content.h"
#include "engine/log/Log.h"
#include "engine/type/Schema.h"

namespace Quenridge {
namespace {

template <class T> const T& LoadOrDefault(Content& content, const char* warning) {
  if (const Ref<T> asset = content.Has(T::RESOURCES_PATH) ? content.Load<T>(T::RESOURCES_PATH) : nullptr) return *asset;
  Log(LogKind::Warning, warning);
  static const T defaults{};
  return defaults;
}

}  // namespace

const QuenridgeEngineConfiguration& QuenridgeEngineConfiguration::InitRuntime(Content& content) {
  return LoadOrDefault<QuenridgeEngineConfiguration>(content, "QuenridgeEngineConfiguration not in resources");
}

const QuenridgeVersionInfo& QuenridgeVersionInfo::InitRuntime(Content& content) {
  return LoadOrDefault<QuenridgeVersionInfo>(content, "QuenridgeVersionInfo not in resources");
}

void QuenridgeEngineConfiguration::Describe(Schema<QuenridgeEngineConfiguration>& schema) {
  using T = QuenridgeEngineConfiguration;
  schema.Fields<&T::m_serverHost, &T::m_serverPort, &T::m_perforceServer, &T::m_jiraUser, &T::m_obfuscatedKey,
                &T::m_uiFontSize, &T::m_showFlagButton, &T::m_flagButtonPosX, &T::m_flagButtonPosY,
                &T::m_transmissionMode, &T::m_screenshotResize, &T::m_screenshotWidth, &T::m_screenshotHeight,
                &T::m_takeScreenshotOnCrash, &T::m_sendExceptions, &T::m_sendAsserts, &T::m_sendErrors,
                &T::m_regexsToExclude>();
  schema.Optional<&T::m_uiFont>();
}

void QuenridgeVersionInfo::Describe(Schema<QuenridgeVersionInfo>& schema) {
  using T = QuenridgeVersionInfo;
  schema.Fields<&T::m_branch, &T::m_gameVersion, &T::m_perforceChangelist, &T::m_branchRoot, &T::m_projectFolder>();
}

}  // namespace Quenridge
