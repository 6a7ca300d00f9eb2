#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "services/IFacade.h"

namespace Zanter {

/// Lets the services check texts that a player has typed, such as the player's name.
class ModerationModule : public OnlineModule {
public:
  using Verdict = QorServices::Async<QorServices::Moderation>;
  using ModerationEvent = Callback<void(const Verdict&)>;

  explicit ModerationModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Moderation_Disabled) {}

  /// Requests a check of the text. The verdict contains a redacted version of the text. `moderationEvent` is called
  /// once when the request has completed, even if it failed, but never within this call. If the module stops first,
  /// the check is dropped and the event isn't called. An object that may be destroyed before the request completes
  /// should pass no event, and poll the returned verdict instead.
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
