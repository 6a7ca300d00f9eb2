#include "client/game/online/social/ModerationModule.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/QorservicesModule.h"

namespace Zanter {

ModerationModule::Verdict ModerationModule::RequestModeration(std::string query, ModerationEvent moderationEvent) {
  const QorservicesModule* services = Manager().QorservicesModule();
  const Verdict verdict = services ? services->QsFacade()->Moderate(std::move(query), true) : Verdict();
  m_pending.push_back({verdict, std::move(moderationEvent)});
  return verdict;
}

/// Reports one result per frame, because the event handler may add further requests.
bool ModerationModule::UpdateRunning(float) {
  const auto over = std::ranges::find_if(m_pending, [](const Request& each) { return !each.m_verdict.Processing(); });
  if (over == m_pending.end()) return true;
  const Request request = *over;
  m_pending.erase(over);
  request.m_event(request.m_verdict);
  return true;
}

}  // namespace Zanter
