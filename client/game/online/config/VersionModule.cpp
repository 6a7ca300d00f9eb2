#include "client/game/online/config/VersionModule.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/services/OnlineRequest.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/startup/boot/VersionStampData.h"

namespace Zanter {
namespace {

struct Body {
  std::string m_appId, m_build;
  std::vector<std::string> m_populations;

  static void Describe(Schema<Body>& schema) {
    schema.Named<&Body::m_appId>("AppId").Named<&Body::m_build>("Build").Named<&Body::m_populations>("Populations");
  }
};

struct VersionResponse {
  int m_status = int(VersionStatus::Allowed);

  static void Describe(Schema<VersionResponse>& schema) { schema.Named<&VersionResponse::m_status>("Status"); }
};

}  // namespace

class VersionModule::VersionRequest_Check : public OnlineRequest<Body, VersionResponse> {
public:
  explicit VersionRequest_Check(const OnlineManager& manager)
      : OnlineRequest(HttpRequestType::Post,
                      OnlineUtils::GetFleetDefaultServiceUrl("versionrestrictor", "VersionStatus")) {
    m_Body.m_appId = OnlineUtils::ApplicationId;
    m_Body.m_build = manager.Context().m_versionStamp.BuildVersion();
    if (const QorservicesModule* services = manager.QorservicesModule()) {
      m_Body.m_populations = services->Populations();
    }
  }
};

VersionModule::VersionModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Version_Disabled) {}
VersionModule::~VersionModule() = default;

void VersionModule::EnterInit() {
  m_VersionCheckRequest = std::make_unique<VersionRequest_Check>(Manager());
  m_VersionCheckRequest->Start(*this);
}

/// Players are only locked out if the service explicitly rejects the version, not if it fails.
Transition VersionModule::UpdateInit(float deltaTime) {
  m_VersionCheckRequest->Update(deltaTime);
  if (m_VersionCheckRequest->IsUnderWay()) return Continue;
  if (const VersionResponse* response = m_VersionCheckRequest->Response())
    m_VersionStatus = Zanter::VersionStatus(response->m_status);
  switch (m_VersionStatus) {
    case VersionStatus::Allowed:
    case VersionStatus::Patch: return Initialized();
    case VersionStatus::Over: return NotInitialized(Code::Module_Version_VersionOver);
    default: return NotInitialized(Code::Module_Version_VersionDenied);
  }
}

void VersionModule::Cleanup() {
  m_VersionStatus = VersionStatus::Allowed;
  m_VersionCheckRequest.reset();
}

}  // namespace Zanter
