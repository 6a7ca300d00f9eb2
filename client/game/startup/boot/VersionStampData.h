#pragma once
#include "engine/object/Node.h"

#include <string>

namespace Zanter {

using namespace Engine;

class LaunchCommandLineParams;

/// Identifies this build. Values from the launch options replace those of the build's own stamp, at every call.
class VersionStampData {
public:
  explicit VersionStampData(const LaunchCommandLineParams& launchOptions) : m_launchOptions(launchOptions) {}

  /// Reads the stamp, which is a template with a VersionWatermarked. Call it when the launch options have been read and
  /// the logs are open.
  void Initialize(Ref<Node> stamp);

  std::string BuildVersion() const;
  std::string BuildId() const;
  std::string GetBuildId() const { return BuildId(); }
  std::string BranchName() const;
  bool NeedVisualWatermark() const { return m_NeedVisualWatermark; }
  /// Client and game server can only play together if this is the same on both, because then they are built from the
  /// same code.
  std::string NetworkVersion() const;

private:
  const LaunchCommandLineParams& m_launchOptions;
  std::string m_BuildId, m_BuildVersion, m_BranchName, m_NetworkVersion;  // empty: unknown
  bool m_NeedVisualWatermark = false;
};

}  // namespace Zanter
