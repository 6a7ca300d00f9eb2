#include "client/game/startup/boot/VersionStampData.h"

#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/log/Log.h"
#include "shared/assets/VersionWatermarked.h"

namespace Zanter {
namespace {

/// Returns the first text that isn't empty.
std::string FirstOf(std::string_view launchOption, std::string_view stamp, std::string_view otherwise) {
  return std::string(!launchOption.empty() ? launchOption : !stamp.empty() ? stamp : otherwise);
}

}  // namespace

std::string VersionStampData::BuildVersion() const {
  return FirstOf(m_launchOptions.m_BuildVersion, m_BuildVersion, VersionWatermarked::DefaultBuildVersion);
}

std::string VersionStampData::BuildId() const {
  return FirstOf(m_launchOptions.m_BuildId, m_BuildId, VersionWatermarked::DefaultBuildId) +
         (m_launchOptions.m_ForceUat ? ".uat" : "");
}

std::string VersionStampData::BranchName() const {
  return FirstOf(m_launchOptions.m_BranchName, m_BranchName, VersionWatermarked::DefaultBranchName);
}

std::string VersionStampData::NetworkVersion() const { return FirstOf({}, m_NetworkVersion, "UNSET NETWORK VERSION"); }

void VersionStampData::Initialize(Ref<Node> stamp) {
  m_BuildId = m_BuildVersion = m_BranchName = "";
  m_NeedVisualWatermark = false;
  if (!stamp) {
    return Log(LogKind::Error, "VersionStampData:Initialize: Cannot find the stamp object to set the buildversion.");
  }
  const Ref<VersionWatermarked> texts = stamp->Find<VersionWatermarked>();
  if (!texts) return Log(LogKind::Error, "VersionStampData:Initialize:Cannot find VersionWatermarked class.");

  m_BuildId = texts->BuildId();
  m_BuildVersion = texts->BuildVersion();
  m_BranchName = texts->BranchName();
  m_NeedVisualWatermark = texts->IsWatermarked();

  m_NetworkVersion = VersionWatermarked::NetworkVersion(BranchName(), BuildVersion());
  Logs::LogAlways(Logs::Cat::SYSTEM,
                  "VersionStampData: BuildVersion = {0}, BuildId = {1}, NeedVisualWatermarked = {2}, BranchName = {3}, "
                  "NetworkVersion = {4}",
                  BuildVersion(), BuildId(), m_NeedVisualWatermark, BranchName(), m_NetworkVersion);
}

}  // namespace Zanter
