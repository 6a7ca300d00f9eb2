#pragma once
#include "client/game/online/config/ParametersModule.h"
#include "client/game/online/services/OnlineRequest.h"

namespace Zanter {

/// Fetches parameter groups again after the sign-in, which has already delivered the first ones.
class ParametersModule::ParametersRequest_Fetch : public BaseOnlineRequest {
public:
  struct ParameterGroup {
    int32_t m_Revision = 0;
    Quillon::JsonValue m_Parameters;
  };

  /// Fetches groups of the space, or else of the application. An empty list of names fetches all of them.
  ParametersRequest_Fetch(bool callOnSpace, std::span<const std::string> groupsToFetch);
  /// Contains at least one group once the request has succeeded.
  const std::map<std::string, ParameterGroup>& ParameterGroups() const { return m_ParameterGroups; }

private:
  bool ReadResponse(const std::string& json) override;

  std::map<std::string, ParameterGroup> m_ParameterGroups;
};

}  // namespace Zanter
