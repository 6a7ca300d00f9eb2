#include "client/game/online/profile/StatsModule.h"

#include "base/settings/ParseValue.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/OnlineRequest.h"
#include "client/game/online/services/QorservicesModule.h"

namespace Zanter {
namespace {

struct StatObject {
  std::string m_Value;

  uint32_t Number() const { return ParseNumber<uint32_t>(m_Value).value_or(0); }
  static void Describe(Schema<StatObject>& schema) { schema.Fields<&StatObject::m_Value>(); }
};

struct StatsObject {
  StatObject m_GameStartCountStat, m_Playtime;
  static void Describe(Schema<StatsObject>& schema) {
    schema.Fields<&StatsObject::m_GameStartCountStat, &StatsObject::m_Playtime>();
  }
};

struct StatsResponse {
  StatsObject m_Stats;
  static void Describe(Schema<StatsResponse>& schema) { schema.Fields<&StatsResponse::m_Stats>(); }
};

}  // namespace

class StatsModule::StatsRequest_FetchInit : public OnlineRequest<BaseOnlineRequest::EmptyBody, StatsResponse> {
public:
  StatsRequest_FetchInit()
      : OnlineRequest(HttpRequestType::Get, OnlineUtils::QorservicesUrl() + "v1/profiles/" + OnlineUtils::ProfileId() +
                                                "/stats?spaceID=" + OnlineUtils::SpaceId()) {}

  StatsProfile m_Stats;

private:
  bool ProcessResponse(StatsResponse* response) override {
    if (response)
      m_Stats = {response->m_Stats.m_GameStartCountStat.Number(), double(response->m_Stats.m_Playtime.Number())};
    return true;
  }
};

StatsModule::StatsModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Stats_Disabled) {}
StatsModule::~StatsModule() = default;

void StatsModule::EnterInit() {
  m_StatsInitRequest = std::make_unique<StatsRequest_FetchInit>();
  m_StatsInitRequest->Start(*this);
}

Transition StatsModule::UpdateInit(float deltaTime) {
  m_StatsInitRequest->Update(deltaTime);
  if (m_StatsInitRequest->IsUnderWay()) return Continue;
  if (!m_StatsInitRequest->IsSuccessful()) return NotInitialized(Code::Module_Stats_InitFetchFailed);
  m_Stats = m_StatsInitRequest->m_Stats;
  ++m_Stats.m_GameStartCount;
  ReportPlaytime();
  return Initialized();
}

bool StatsModule::UpdateRunning(float deltaTime) {
  if (Manager().m_client.m_inactiveSeconds() >= IdleSeconds) return true;
  m_Stats.m_PlaytimeSeconds += double(deltaTime);
  if (PlaytimeInSeconds() > m_LastPlaytimeUpdate) ReportPlaytime();
  return true;
}

uint32_t StatsModule::PlaytimeInSeconds() const {
  return uint32_t(std::min(m_Stats.m_PlaytimeSeconds, double(UINT32_MAX)));
}

void StatsModule::ReportPlaytime() {
  m_LastPlaytimeUpdate = PlaytimeInSeconds();
  const QorservicesModule* services = Manager().QorservicesModule();
  if (services && services->EventClient()) services->EventClient()->UpdatePlayTimeClock(m_LastPlaytimeUpdate);
}

void StatsModule::Cleanup() {
  m_Stats = {};
  m_StatsInitRequest.reset();
}

}  // namespace Zanter
