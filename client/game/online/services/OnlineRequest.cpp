#include "client/game/online/services/OnlineRequest.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/services/QorservicesModule.h"
#include "engine/text/Strings.h"

namespace Zanter {

void BaseOnlineRequest::LogText(Logs::Level level, std::string_view text) const {
  if (m_Owner) return m_Owner->LogAt(level, "{0}: {1}", ClassName(*this), text);
  Logs::Log(Logs::Cat::ONLINE, level, "{0}: {1}", ClassName(*this), text);
}

bool BaseOnlineRequest::Start(const OnlineModule& owner) {
  if (IsStarted()) return false;
  m_Owner = &owner;
  if (m_Type == HttpRequestType::None || m_Url.empty()) return false;
  m_Headers.clear();
  bool addAppId = true, addAuthorization = true;
  if (!InitializeHeaders(m_Headers, addAppId, addAuthorization) || !PrepareBody(false)) return false;

  if (addAppId) m_Headers.emplace_back("Qor-AppId", OnlineUtils::ApplicationId);
  if (addAuthorization) AddAuthorization();
  const bool hasContentType = std::ranges::count(m_Headers, "Content-Type", &HttpManager::Headers::value_type::first);
  if (HasBody() && !hasContentType) m_Headers.emplace_back("Content-Type", "application/json");
  m_State = InternalCallState::ReadyToCall;
  return true;
}

void BaseOnlineRequest::AddAuthorization() {
  if (!HttpManager::IsPrivate(m_Url)) {
    return LogError(
        "The session ticket isn't sent to {0}, because the connection isn't encrypted. The request is sent without it.",
        m_Url);
  }
  const QorservicesModule* services = m_Owner->Manager().QorservicesModule();
  const std::string sessionId = services ? services->SessionId() : "",
                    ticket = services ? services->SessionTicket() : "";
  if (IsBlank(sessionId)) {
    LogWarning(
        "Qor-SessionId header not added because the session id was not found, but the call will be made nonetheless.");
  } else {
    m_Headers.emplace_back("Qor-SessionId", sessionId);
  }
  if (IsBlank(ticket)) {
    LogError(
        "Authorization header not added because session ticket was not found, but the call will be made nonetheless.");
  } else {
    m_Headers.emplace_back("Authorization", "qor_v1 t=" + ticket);
  }
}

/// The duration of the first frame is counted twice: before the first try, and when it is checked.
void BaseOnlineRequest::Update(float deltaTime) {
  if (m_State == InternalCallState::ReadyToCall) {
    m_Duration += deltaTime;
    Call();
  }
  if (!IsUnderWay()) return;
  m_Duration += deltaTime;
  if (m_State == InternalCallState::InProgress) {
    UpdateCall();
  } else if (m_Duration >= m_RetryCallStart) {
    Call();
  }
}

void BaseOnlineRequest::Call() {
  m_State = InternalCallState::InProgress;
  m_LastCallStart = m_Duration;
  ++m_Try;
  m_Request.reset();
  Log("Try #{0} on {1}", m_Try, m_Url);
  if (m_Cancel || (m_Try > 1 && !(UpdateHeadersForRetry(m_Headers) && PrepareBody(true)))) return;
  m_Request = HttpManager::QSHttpRequest(m_Type, m_Url, "", m_Headers, WriteBody());
}

void BaseOnlineRequest::UpdateCall() {
  if (m_Cancel) {
    LogError("Try #{0} failed: Cancelled {1} starting. Aborting.", m_Try, m_Request ? "after" : "before");
    m_State = InternalCallState::Cancelled;
  } else if (!m_Request) {
    LogError("Try #{0} failed; call couldn't start. Aborting.", m_Try);
    m_State = InternalCallState::Failed;
  } else if (!m_Request->IsCompleted()) {
    const bool hasTimedOut = m_Duration - m_LastCallStart >= TimeoutDelayTry || m_Duration >= TimeoutDelayTotal;
    if (hasTimedOut) EndTry("Timeout");
  } else if (const HttpResult result = m_Request->Result(); result.m_Result.IsFailed()) {
    EndTry(result.m_Result.ToString());
  } else if (ReadResponse(result.m_Json)) {
    Log("Try #{0} succeeded.", m_Try);
    m_State = InternalCallState::Succeeded;
  } else {
    LogError("Try #{0} failed: Call succeeded, but local ProcessResponse failed. Aborting.", m_Try);
    m_State = InternalCallState::Failed;
  }
}

/// The next try starts after 2 s, or earlier if little time is left.
void BaseOnlineRequest::EndTry(std::string_view reason) {
  const float left = TimeoutDelayTotal - m_Duration;
  const bool hasAnotherTry = m_Try < MaxTries && left > 1;
  LogAt(hasAnotherTry ? Logs::Level::WARNING : Logs::Level::ERROR, "Try #{0} failed: {1}. {2}.", m_Try, reason,
        hasAnotherTry ? "Retrying" : "Aborting");
  m_State = hasAnotherTry ? InternalCallState::WaitingForRetry : InternalCallState::Failed;
  m_RetryCallStart = m_Duration + std::min(2.f, left / 2);
}

}  // namespace Zanter
