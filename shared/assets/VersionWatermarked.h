#pragma once
#include "engine/event/Event.h"
#include "engine/object/Component.h"

#include <string>
#include <string_view>

namespace Zanter {

using namespace Engine;

/// Version information of a build, for client and game server. Each build writes its own texts to the template.
class VersionWatermarked : public Component {
public:
  static constexpr std::string_view Template = "Templates/Boot/VersionStamp";
  static constexpr std::string_view DefaultWatermarkText = "Tamsk_Str";
  static constexpr std::string_view DefaultBuildVersion = "CL0_B?";
  static constexpr std::string_view DefaultBuildId = "0.0";
  static constexpr std::string_view DefaultBranchName = "Main";

  /// Raised when the information has been loaded from its file.
  static inline Event<VersionWatermarked&> Loaded;

  const std::string& BuildVersion() const { return m_BuildVersionText; }
  const std::string& BuildId() const { return m_BuildIdText; }
  const std::string& BranchName() const { return m_BranchNameText; }
  /// The character after "Tamsk_" indicates this. `S` stands for a build without a watermark.
  bool IsWatermarked() const { return m_WaterMarkText.size() > 6 && m_WaterMarkText[6] != 'S'; }

  /// Returns the branch, followed by the changelist and build number that `buildVersion` contains. If the results are
  /// equal on client and game server, both were built from the same code.
  static std::string NetworkVersion(std::string_view branch, std::string_view buildVersion);

  static void Describe(Schema<VersionWatermarked>& schema);

private:
  void WhenLoaded() override { Loaded.Raise(*this); }
  std::string m_WaterMarkText{DefaultWatermarkText};
  std::string m_BuildVersionText{DefaultBuildVersion};
  std::string m_BuildIdText{DefaultBuildId};
  std::string m_BranchNameText{DefaultBranchName};
};

}  // namespace Zanter
