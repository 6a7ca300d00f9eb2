#pragma once
#include "engine/object/Node.h"

#include <string>

namespace Zanter {

using namespace Engine;

class LaunchCommandLineParams;

/// Which build this is. Launch options win over the build's own stamp, at every call.
class VersionStampData {
public:
  explicit VersionStampData(const LaunchCommandLineParams& launchOptions) : m_launchOptions(launchOptions) {}

  /// Reads the stamp: a template with a VersionWatermarked. Call it once the launch options are read and the logs run.
  void Initialize(Ref<Node> stamp);

  std::string BuildVersion() const;
  std::string BuildId() const;
  std::string GetBuildId() const { return BuildId(); }
  std::string BranchName() const;
  bool NeedVisualWatermark() const { return m_NeedVisualWatermark; }
  /// Client and game server play together when these are equal, as both are then built from the same code.
  std::string NetworkVersion() const;

private:
  const LaunchCommandLineParams& m_launchOptions;
  std::string m_BuildId, m_BuildVersion, m_BranchName, m_NetworkVersion;  // empty: not known
  bool m_NeedVisualWatermark = false;
};

}  // namespace Zanter
