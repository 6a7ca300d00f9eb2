#include "client/game/online/config/ParametersRequest.h"

#include "base/json/Json.h"
#include "base/settings/ParseValue.h"

namespace Zanter {
namespace {

std::string ParametersUrl(bool callOnSpace, std::span<const std::string> groups) {
  const std::string owner = callOnSpace ? "v1/spaces/" + OnlineUtils::SpaceId()
                                        : "v1/applications/" + std::string(OnlineUtils::ApplicationId);
  const std::string query = groups.empty() ? "" : "?parameterGroups=" + OnlineUtils::ListToQueryParams(groups);
  return OnlineUtils::QorservicesUrl() + owner + "/parameters" + query;
}

/// Finds a member without regard to letter case, as for all replies of the services.
const Quillon::JsonValue& MemberOf(const Quillon::JsonValue& object, std::string_view wanted) {
  static const Quillon::JsonValue none;
  for (const auto& [name, value] : object.Members()) {
    if (EqualsIgnoringCase(name.AsString(), wanted)) return value;
  }
  return none;
}

}  // namespace

ParametersModule::ParametersRequest_Fetch::ParametersRequest_Fetch(bool callOnSpace,
                                                                   std::span<const std::string> groupsToFetch)
    : BaseOnlineRequest(HttpRequestType::Get, ParametersUrl(callOnSpace, groupsToFetch)) {}

/// Reads the reply by hand, because parameters can have any type and would not fit into a described class.
bool ParametersModule::ParametersRequest_Fetch::ReadResponse(const std::string& json) {
  const Quillon::JsonValue response = Quillon::Json::DeserializeJsonObject(json);
  for (const auto& [name, group] : MemberOf(response, "ParameterGroups").Members()) {
    m_ParameterGroups[std::string(name.AsString())] = {int32_t(MemberOf(group, "Revision").AsInteger()),
                                                       MemberOf(group, "Parameters")};
  }
  return !m_ParameterGroups.empty();
}

}  // namespace Zanter
