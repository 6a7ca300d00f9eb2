/*
 * Drives one request through its tries, as a state machine that moves only when Update is called.
 * Start fixes the owner and the headers, Call sends a try, and CheckCall judges it in the same
 * update and in later ones. A timeout or a failed call goes to EndTry, which plans another try or
 * gives up; success, failure and cancellation are final. All times are sums of deltaTime since the
 * start, so waiting between tries counts towards the total limit.
 */
#include "client/online/services/OnlineRequest.h"

#include "client/online/core/OnlineManager.h"
#include "client/online/core/OnlineUtils.h"
#include "client/online/services/QorservicesModule.h"

namespace Zanter {

using enum Logs::Level;

// Needs m_Owner, so nothing may be logged before Start has set it.
void BaseOnlineRequest::LogText(Logs::Level level, std::string_view text) const {
  m_Owner->LogAt(level, "{0}: {1}", ClassName(*this), text);
}

bool BaseOnlineRequest::Start(const OnlineModule& owner) {
  if (IsStarted() || m_Url.empty()) return false;
  m_Owner = &owner;
  // Runs once, so every try sends the same headers, even if the session changes in between. The
  // owner must be set by now, as the session is reached through it.
  AddHeaders();
  m_State = State::ReadyToCall;
  return true;
}

void BaseOnlineRequest::AddHeaders() {
  m_Headers = {{"Qor-AppId", std::string(OnlineUtils::ApplicationId)}};
  if (m_Type != QorServices::Method::Get) m_Headers.emplace_back("Content-Type", "application/json");
  // Leaves before the session id and the ticket are added; the headers above are still sent.
  if (!HttpManager::IsPrivate(m_Url)) {
    return Log(ERROR,
               "The session isn't told to {0}, as others could read it on the way. The call will be made "
               "nonetheless.",
               m_Url);
  }
  const QorservicesModule* services = m_Owner->Manager().QorservicesModule();
  const QorServices::SessionInfo session = services ? services->Session() : QorServices::SessionInfo();
  if (session.SessionId.empty()) {
    Log(WARNING,
        "Qor-SessionId header not added because the session id was not found, but the call will be made "
        "nonetheless.");
  } else {
    m_Headers.emplace_back("Qor-SessionId", session.SessionId);
  }
  if (session.Ticket.empty()) {
    Log(ERROR,
        "Authorization header not added because session ticket was not found, but the call will be made "
        "nonetheless.");
  } else {
    m_Headers.emplace_back("Authorization", "qor_v1 t=" + session.Ticket);
  }
}

void BaseOnlineRequest::Update(float deltaTime) {
  if (!IsStarted() || IsCompleted()) return;
  m_Duration += deltaTime;
  // Call leaves the state at InProgress, so the next line checks the new try at once, and one that
  // couldn't be sent fails in the same frame.
  if (m_State == State::ReadyToCall || (m_State == State::WaitingForRetry && m_Duration >= m_RetryCallStart)) Call();
  if (m_State == State::InProgress) CheckCall();
}

void BaseOnlineRequest::Call() {
  m_State = State::InProgress;
  m_LastCallStart = m_Duration;
  ++m_Try;
  // Dropped before the early return below, so that CheckCall finds no request and knows that this
  // try wasn't sent.
  m_Request.reset();
  Log(INFO, "Try #{0} on {1}", m_Try, m_Url);
  if (m_Cancel || (m_Try > 1 && !PrepareRetry())) return;
  m_Request = HttpManager::QSHttpRequest(m_Owner->Manager(), m_Type, m_Url, m_Headers, WriteBody());
}

void BaseOnlineRequest::CheckCall() {
  // Comes first, so a cancelled request doesn't process an answer even if one has arrived.
  if (m_Cancel) {
    Log(ERROR, "Try #{0} failed: Cancelled {1} starting. Aborting.", m_Try, m_Request ? "after" : "before");
    m_State = State::Cancelled;
  } else if (!m_Request) {
    Log(ERROR, "Try #{0} failed; call couldn't start. Aborting.", m_Try);
    m_State = State::Failed;
  } else if (!m_Request->IsCompleted()) {
    // The total limit can cut a try short: one that starts at 17 s is ended at 30 s, after 13 s
    // instead of 15.
    const bool isTooLate = m_Duration - m_LastCallStart >= TimeoutDelayTry || m_Duration >= TimeoutDelayTotal;
    if (isTooLate) EndTry("Timeout");
  } else if (const HttpResult result = m_Request->Result(); result.m_Result.IsFailed()) {
    // Any failed result may be tried again, a 404 as much as a lost connection. An answer that
    // ReadAnswer rejects is final.
    EndTry(result.m_Result.ToString());
  } else if (ReadAnswer(result.m_Json)) {
    Log(INFO, "Try #{0} succeeded.", m_Try);
    m_State = State::Succeeded;
  } else {
    Log(ERROR, "Try #{0} failed: Call succeeded, but local ProcessResponse failed. Aborting.", m_Try);
    m_State = State::Failed;
  }
}

/// The next try comes 2 s later, or sooner when there is little time left.
void BaseOnlineRequest::EndTry(std::string_view reason) {
  // A timeout at 15 s leaves 15 s, so the next try comes at 17 s. A failure at 27 s leaves 3 s,
  // and half of that puts the next try at 28.5 s. With 1 s or less left there is none.
  const float left = TimeoutDelayTotal - m_Duration;
  const bool hasAnotherTry = m_Try < MaxTries && left > 1;
  Log(hasAnotherTry ? WARNING : ERROR, "Try #{0} failed: {1}. {2}.", m_Try, reason,
      hasAnotherTry ? "Retrying" : "Aborting");
  m_State = hasAnotherTry ? State::WaitingForRetry : State::Failed;
  m_RetryCallStart = m_Duration + std::min(2.f, left / 2);
}

}  // namespace Zanter
