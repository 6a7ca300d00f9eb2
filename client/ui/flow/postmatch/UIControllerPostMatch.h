#pragma once
#include "base/results/ZanterResult.h"
#include "client/game/online/matchmaking/MatchMakingEndMatchData.h"
#include "client/ui/flow/manager/BaseUIController.h"
#include "engine/event/Event.h"
#include "shared/netcode/messages/session/HonorRewardType.h"

#include <map>
#include <optional>

namespace Zanter {
struct SpawnInfoMessageData;

/// Collects the honors and the votes to stay together that the server sends after a match, until a screen shows them.
/// The connection may close at any time. After that no more data arrives, and the functions that send return
/// Generic_Error.
class UIControllerPostMatch : public BaseUIController {
public:
  using Awards = std::map<std::string, HonorRewardType>;  // the key is the profile id of the honored player

  void OnUpdate() override;
  void OnEnterPostMatch();
  void OnExitPostMatch();
  Event<> OnDataUpdated;

  ZanterResult VoteStayAsAGroup(bool vote);
  /// Includes the local player's own vote once the server has confirmed it.
  int32_t NbVoteForStayAsGroup() const { return m_nbVoteForStayAsGroup; }
  ZanterResult GiveHonorReward(const SpawnInfoMessageData& player, HonorRewardType award);
  /// Returns the honors received since the last call, and forgets them. Contains only the latest honor of each player.
  Awards GetPendingAwards() { return std::exchange(m_honorAwardsBuffer, {}); }

  // The match results of the services are awaited for up to the setting WaitEndMatchDataTimeout.
  void OnEndMatchEvent(const MatchMakingEndMatchData& data);
  void EnableEndMatchDataTimeout(bool enable);
  const std::optional<MatchMakingEndMatchData>& EndMatchData() const { return m_endMatchData; }
  bool TimedOut() const { return m_timedOut; }

private:
  void UpdateEndMatchDataTimeout();
  void OnPlayersVotedContinueAsAGroupEvent(const std::string& profileId, bool vote);
  void OnPlayerReceiveHonorRewardEvent(const std::string& profileId, HonorRewardType award);

  int32_t m_nbVoteForStayAsGroup = 0;
  Awards m_honorAwardsBuffer;
  std::optional<MatchMakingEndMatchData> m_endMatchData;
  bool m_endMatchDataTimerEnabled = false;
  float m_timeoutCounter = 0;  // seconds
  bool m_timedOut = false;
};

}  // namespace Zanter
