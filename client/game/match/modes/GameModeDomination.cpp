/*
 * Turns the state token of a zone match into hub events for the rest of the client. OnApplyState
 * compares the token's phase with the last applied one and lets Begin run the entry actions of a
 * new phase. OnUpdate copies the token's timer during the fight and during a started warmup
 * countdown, and reports it. OnZoneCaptured derives from the registered zones what a capture means
 * for both teams. Scores and end results go to the DataManager's m_LastEndMatchResults.
 */
#include "client/game/match/modes/GameModeDomination.h"

#include "base/events/GameplayEvents.h"
#include "client/game/match/arena/MapIngredientUtils.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/behaviour/BehaviorTree.h"
#include "engine/type/Schema.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/arena/WarmupZone.h"
#include "shared/match/data/GameModeDominationNewCaptureInfo.h"

#include <cmath>

namespace Zanter {
namespace {

using Hub = EventsContainer::Gameplay;

template <class T> std::vector<Ref<T>> All(GameModeItemType type) {
  return Main::Instance->GameModeItemManager().GetAllRegisteredItemsOfType<T>(type);
}
GameManager& Match() { return *Main::Instance->GameManager(); }
EndMatchResults& Results() { return Main::Instance->DataManager().m_LastEndMatchResults; }

}  // namespace

template <class Token, class Blueprint>
void GameModeDominationBase<Token, Blueprint>::Describe(Schema<GameModeDominationBase>& schema) {
  using T = GameModeDominationBase;
  schema.template Optional<&T::m_WarmupBehavior, &T::m_InFightBehavior, &T::m_GameOverBehavior>();
}

template <class Token, class Blueprint> void GameModeDominationBase<Token, Blueprint>::DoInitialize() {
  Base::DoInitialize();
  // The warmup zones are switched by hub events, not by the phase code directly. Begin fires
  // WarmupStarted and MatchStarted, which lead back to the two methods registered here.
  this->template Listen<&GameModeDominationBase::OnZoneCaptured>(Hub::ZoneCaptured);
  this->template Listen<&GameModeDominationBase::ActivateWarmupZones>(Hub::WarmupStarted);
  this->template Listen<&GameModeDominationBase::DeactivateWarmupZones>(Hub::MatchStarted);
  // Clears the results of the previous match before OnApplyState stores the first scores of this
  // one.
  Results().Reset();
}

template <class Token, class Blueprint> bool GameModeDominationBase<Token, Blueprint>::IsFriendlyFireOn() const {
  // Warmup overrides the base rule. The applied phase decides here, not the one in the token.
  return m_GameModeState != GameModeState::Warmup && Base::IsFriendlyFireOn();
}

template <class Token, class Blueprint> void GameModeDominationBase<Token, Blueprint>::StartWarmupCountdown() {
  // Ignored outside the warmup. Begin clears the flag when it enters that phase, so a call takes
  // effect only after the warmup was applied.
  if (m_StateToken.m_GameModeState == GameModeState::Warmup) m_WarmupCountdownActivated = true;
}

template <class Token, class Blueprint> void GameModeDominationBase<Token, Blueprint>::ActivateWarmupZones() {
  for (const Ref<WarmupZone>& zone : All<WarmupZone>(GameModeItemType::WarmupZone)) zone->Activate();
}

template <class Token, class Blueprint> void GameModeDominationBase<Token, Blueprint>::DeactivateWarmupZones() {
  for (const Ref<WarmupZone>& zone : All<WarmupZone>(GameModeItemType::WarmupZone)) zone->Deactivate();
}

template <class Token, class Blueprint> std::string GameModeDominationBase<Token, Blueprint>::DebugText() const {
  return Format("{0} for {1:0} s, {2}", m_GameModeState, m_Timer, m_StateToken.m_Scoreboard.ToText());
}

// Phases

template <class Token, class Blueprint> void GameModeDominationBase<Token, Blueprint>::OnApplyState() {
  // Scores also change within a phase, so they are stored before the early return for an unchanged
  // phase.
  Results().m_ListOfScores = this->CompressScoreboard();
  if (m_StateToken.m_GameModeState == m_GameModeState) return;
  // Set before Begin, so that code reached by its events already sees the new phase, for instance
  // through IsFriendlyFireOn.
  m_GameModeState = m_StateToken.m_GameModeState;
  Begin(m_GameModeState);
}

// Runs once per phase change and doesn't make up for skipped phases. If the token jumps from
// NotStarted to InFight, only the InFight case runs, without any entrance or warmup events.
template <class Token, class Blueprint> void GameModeDominationBase<Token, Blueprint>::Begin(GameModeState state) {
  switch (state) {
    case GameModeState::NotStarted: return;
    case GameModeState::EntranceStarted: return Hub::FireEntranceStart();
    case GameModeState::EntranceEnded: return Hub::FireEntranceEnd();
    case GameModeState::Warmup:
      m_WarmupCountdownActivated = false;
      this->ResetMainTimer();
      return Hub::FireWarmupStarted();
    case GameModeState::InFight:
      this->ResetMainTimer();
      // In a replay the timer is still reset, but the start of the match isn't announced.
      if (Match().ReplayManager().IsInMatchReplay()) return;
      // OnUpdate stops reporting the countdown once the phase changes, and its last value may have
      // been 1. The zero sent here ends the countdown for listeners.
      Hub::FireWarmupCountdownUpdated(0);
      return Hub::FireMatchStarted();
    case GameModeState::GameOver: return EndGame();
  }
}

template <class Token, class Blueprint> void GameModeDominationBase<Token, Blueprint>::EndGame() {
  // The event comes last, so that its listeners find the player data cached, the scoreboard frozen
  // and the timer stopped.
  Match().CachePlayerData();
  this->Scoreboard().FreezeEntries();
  this->DeactivateGameTimer();
  Hub::FireTeamListWinsGame(this->UpdateWinningTeamList());
}

template <class Token, class Blueprint> void GameModeDominationBase<Token, Blueprint>::OnUpdate(float) {
  const float previous = m_Timer;
  if (m_GameModeState == GameModeState::InFight) {
    // With an inactive game timer the time reads 0 and no event is fired. In phases other than the
    // fight and the warmup, m_Timer keeps its last value.
    m_Timer = this->IsGameTimerActive() ? m_StateToken.m_Timer : 0;
    if (this->IsGameTimerActive()) Hub::FireGameTimerChanged(m_Timer, previous);
  } else if (m_GameModeState == GameModeState::Warmup && m_WarmupCountdownActivated) {
    m_Timer = m_StateToken.m_Timer;
    const float seconds = std::floor(m_Timer);
    // Reports only when the whole second changes. In a warmup of 10 s, a step from 3.9 to 4.1
    // reports 10 - 4 = 6, and the next step to 4.6 reports nothing.
    if (seconds == std::floor(previous)) return;
    Hub::FireWarmupCountdownUpdated(std::floor(this->CurrentGameModeOptions().m_WarmupDuration) - seconds);
  }
}

template <class Token, class Blueprint>
bool GameModeDominationBase<Token, Blueprint>::HandleMatchEndedMessageInternal(Bytes bytes,
                                                                               ZanterPacketReader& packet) {
  // The base fills m_MessageEndMessageData. If reading fails, the stored results must not be
  // touched with its contents.
  if (!Base::HandleMatchEndedMessageInternal(bytes, packet)) return false;
  Results().m_TimePerNumberOfControlZonesCaptured = this->m_MessageEndMessageData.m_TimePerNumberOfControlZonesCaptured;
  Results().m_playerTeam = Match().CompetingTeam();
  return true;
}

// Zones

template <class Token, class Blueprint>
void GameModeDominationBase<Token, Blueprint>::OnZoneCaptured(ControlZone* captured, uint8_t previousOwner,
                                                              uint8_t newOwner) {
  if (previousOwner == newOwner) return;
  GameModeDominationNewCaptureInfo info{captured, newOwner, previousOwner};
  info.m_PreviousOwnerLostLastZone = previousOwner != GameModeScoreboard::NoTeam;
  // Each zone can only clear the two flags, so a single contrary zone decides. The captured zone
  // must already report its new owner here, or it would count for the previous one.
  for (const Ref<ControlZone>& zone : All<ControlZone>(GameModeItemType::ControlZone)) {
    const uint8_t owner = zone->CurrentTeamOwner();
    // A zone of the new owner without an active benefit isn't counted and also prevents
    // domination. If the team holds three zones and one has no active benefit, the count is 2 and
    // the domination event isn't fired.
    const bool benefitsNewOwner = owner == newOwner && MapIngredientUtils::IsZoneBenefitActive(*zone);
    if (benefitsNewOwner) ++info.m_NewOwnerZoneCount;
    if (!benefitsNewOwner) info.m_IsZoneDomination = false;
    // A zone that was cleared still stores its last owner, but belongs to no team.
    const bool isOwned = !zone->ZonePreviouslyFree() && zone->CurrentZoneState() != ZoneStates::Free;
    if (isOwned && owner == previousOwner) info.m_PreviousOwnerLostLastZone = false;
  }
  if (info.m_IsZoneDomination) Hub::FireZoneTeamDomination(newOwner);
  if (info.m_PreviousOwnerLostLastZone) Hub::FireTeamLostAllZones(previousOwner);
  Hub::FireDominationNewCaptureMessage(info);
}

// The member definitions are visible only in this file, so another pair of token and blueprint
// needs its own instantiation here.
template class GameModeDominationBase<GameModeDominationStateToken, GameModeBlueprintDomination>;

}  // namespace Zanter
