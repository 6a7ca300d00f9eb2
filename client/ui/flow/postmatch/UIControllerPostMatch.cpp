#include "client/ui/flow/postmatch/UIControllerPostMatch.h"

#include "base/settings/Settings.h"
#include "client/game/match/ending/PostMatchManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/world/World.h"

namespace Zanter {

void UIControllerPostMatch::OnEnterPostMatch() {
  using T = UIControllerPostMatch;
  if (PostMatchManager* manager = Main::Instance->PostMatchManager()) {
    manager->PlayerVotedContinueAsGroup.Add(Bind<&T::OnPlayersVotedContinueAsAGroupEvent>(this));
    manager->PlayerReceivedHonorReward.Add(Bind<&T::OnPlayerReceiveHonorRewardEvent>(this));
  }
  m_nbVoteForStayAsGroup = 0;
  m_honorAwardsBuffer.clear();
  EnableEndMatchDataTimeout(true);
}

void UIControllerPostMatch::OnExitPostMatch() {
  if (PostMatchManager* manager = Main::Instance->PostMatchManager()) {
    manager->PlayerVotedContinueAsGroup.RemoveAllOf(this);
    manager->PlayerReceivedHonorReward.RemoveAllOf(this);
  }
  m_endMatchData.reset();
  EnableEndMatchDataTimeout(false);
}

// Votes and honors

ZanterResult UIControllerPostMatch::VoteStayAsAGroup(bool vote) {
  PostMatchManager* manager = Main::Instance->PostMatchManager();
  return manager ? manager->VoteContinueAsGroup(vote) : ZanterResult(ZanterResult::Code::Generic_Error);
}

ZanterResult UIControllerPostMatch::GiveHonorReward(const SpawnInfoMessageData& player, HonorRewardType award) {
  PostMatchManager* manager = Main::Instance->PostMatchManager();
  return manager ? manager->GiveHonorReward(player, award) : ZanterResult(ZanterResult::Code::Generic_Error);
}

void UIControllerPostMatch::OnPlayersVotedContinueAsAGroupEvent(const std::string&, bool vote) {
  if (!vote) return;
  ++m_nbVoteForStayAsGroup;
  OnDataUpdated.Raise();
}

void UIControllerPostMatch::OnPlayerReceiveHonorRewardEvent(const std::string& profileId, HonorRewardType award) {
  m_honorAwardsBuffer[profileId] = award;
  OnDataUpdated.Raise();
}

// The services' record of the match

void UIControllerPostMatch::OnEndMatchEvent(const MatchMakingEndMatchData& data) {
  EnableEndMatchDataTimeout(false);
  m_endMatchData = data;
  OnDataUpdated.Raise();
}

void UIControllerPostMatch::EnableEndMatchDataTimeout(bool enable) {
  m_endMatchDataTimerEnabled = enable;
  if (!enable) return;
  m_timedOut = false;
  m_timeoutCounter = 0;
}

void UIControllerPostMatch::OnUpdate() {
  if (m_endMatchDataTimerEnabled) UpdateEndMatchDataTimeout();
}

void UIControllerPostMatch::UpdateEndMatchDataTimeout() {
  if (m_timedOut) return;
  m_timeoutCounter += Main::Instance->GetWorld().GetTime().Delta();
  m_timedOut = m_timeoutCounter >= float(Settings::Client::WaitEndMatchDataTimeout.Value());
  if (m_timedOut) OnDataUpdated.Raise();
}

}  // namespace Zanter
