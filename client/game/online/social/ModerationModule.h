#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "services/IFacade.h"

namespace Zanter {

/// Has the services judge what a player has typed, such as his name.
class ModerationModule : public OnlineModule {
public:
  using Verdict = QorServices::Async<QorServices::Moderation>;
  using ModerationEvent = Call<void(const Verdict&)>;

  explicit ModerationModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Moderation_Disabled) {}

  /// The verdict comes with the redacted text. The event is called once, and never within this call: with a request
  /// that hasn't succeeded also when the services fail. If the module stops first, the check is given up without an
  /// event. A plain object that may end before then asks without an event, and polls the verdict.
  Verdict RequestModeration(std::string query, ModerationEvent moderationEvent = {});

private:
  struct Request {
    Verdict m_verdict;
    ModerationEvent m_event;
  };

  bool UpdateRunning(float deltaTime) override;
  void ExitRunning() override { m_pending.clear(); }

  std::vector<Request> m_pending;
};

}  // namespace Zanter
