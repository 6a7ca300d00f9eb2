#include "client/game/online/config/GeolocationModule.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/services/OnlineRequest.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/text/Strings.h"

namespace Zanter {
namespace {

struct LocationResponse {
  std::string m_CountryName, m_RegionName;
  static void Describe(Schema<LocationResponse>& schema) {
    schema.Fields<&LocationResponse::m_CountryName, &LocationResponse::m_RegionName>();
  }
};

}  // namespace

class GeolocationModule::GeolocationRequest_Get : public OnlineRequest<BaseOnlineRequest::EmptyBody, LocationResponse> {
public:
  GeolocationRequest_Get()
      : OnlineRequest(HttpRequestType::Get, OnlineUtils::QorservicesUrl() + "v2/profiles/me/iplocation") {}

  std::string m_Location;

private:
  bool ProcessResponse(LocationResponse* response) override {
    if (!response || response->m_CountryName.empty()) return false;
    m_Location =
        ToLowerCase(response->m_CountryName + "_" + (response->m_RegionName.empty() ? "*" : response->m_RegionName));
    return true;
  }
};

GeolocationModule::GeolocationModule(OnlineManager& manager)
    : OnlineModule(manager, Code::Module_Geolocation_Disabled) {}
GeolocationModule::~GeolocationModule() = default;

std::string GeolocationModule::LocationOverride() {
  const OnlineManager* manager = OnlineManager::Current();
  return manager ? manager->Context().m_launchOptions.m_LocationOverride : "";
}

std::string GeolocationModule::Location() {
  const std::string chosen = LocationOverride();
  return chosen.empty() ? s_Location : chosen;
}

void GeolocationModule::EnterInit() {
  m_LocationRequest = std::make_unique<GeolocationRequest_Get>();
  m_LocationRequest->Start(*this);
}

Transition GeolocationModule::UpdateInit(float deltaTime) {
  m_LocationRequest->Update(deltaTime);
  if (m_LocationRequest->IsUnderWay()) return Continue;
  if (!m_LocationRequest->IsSuccessful()) return NotInitialized(Code::Module_Geolocation_InitFetchFailed);
  s_Location = m_LocationRequest->m_Location;
  return Initialized();
}

void GeolocationModule::Cleanup() { m_LocationRequest.reset(); }

}  // namespace Zanter
