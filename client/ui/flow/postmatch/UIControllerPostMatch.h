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

/// Collects what the server tells after a match, until the screens show it: honors, and votes to stay together. The
/// connection may close at any time; then nothing more arrives, and sending gives Generic_Error.
class UIControllerPostMatch : public BaseUIController {
public:
  using Awards = std::map<std::string, HonorRewardType>;  // by the profile id of who was honored

  void OnUpdate() override;
  void OnEnterPostMatch();
  void OnExitPostMatch();
  Event<> OnDataUpdated;

  ZanterResult VoteStayAsAGroup(bool vote);
  /// The player's own counts once the server has reported it.
  int32_t NbVoteForStayAsGroup() const { return m_nbVoteForStayAsGroup; }
  ZanterResult GiveHonorReward(const SpawnInfoMessageData& player, HonorRewardType award);
  /// Takes those that have arrived since the last call, the latest for each player.
  Awards GetPendingAwards() { return std::exchange(m_honorAwardsBuffer, {}); }

  // What the services make of the match is awaited for the setting WaitEndMatchDataTimeout.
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
