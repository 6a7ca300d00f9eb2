#include "shared/assets/VersionWatermarked.h"

#include "engine/text/Pattern.h"
#include "engine/type/Schema.h"

namespace Zanter {

std::string VersionWatermarked::NetworkVersion(std::string_view branch, std::string_view buildVersion) {
  const auto match = Pattern("CL_?([0-9]+)_B.?([a-zA-Z0-9]+)").Find(buildVersion);
  return std::string(branch).append(match.empty() ? DefaultBuildVersion : match[0]);
}

void VersionWatermarked::Describe(Schema<VersionWatermarked>& schema) {
  schema.Fields<&VersionWatermarked::m_WaterMarkText, &VersionWatermarked::m_BuildVersionText,
                &VersionWatermarked::m_BuildIdText, &VersionWatermarked::m_BranchNameText>();
}

}  // namespace Zanter
