/*
 * Follows the phases of a domination match in the state token and turns them into events for the
 * rest of the client. OnApplyState compares the token's phase with the one applied last and calls
 * Begin only on a change, while OnUpdate takes the time from the same token. Captures of zones
 * arrive through the hub and leave it again as news of domination, of a lost last zone and of the
 * capture itself. What DoInitialize subscribes, OnDestroyingInternal has to unsubscribe.
 */
#include "client/match/modes/GameModeDomination.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/match/arena/ControlZone.h"
#include "client/match/arena/GameModeItemManager.h"
#include "client/match/arena/WarmupZone.h"
#include "client/match/data/GameModeDominationNewCaptureInfo.h"
#include "client/match/root/GameManager.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"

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

void GameModeDomination::DoInitialize() {
  TemplatedGameModeBase::DoInitialize();
  Hub::ZoneCaptured.Subscribe<&GameModeDomination::OnZoneCaptured>(this);
  Hub::WarmupStarted.Subscribe<&GameModeDomination::ActivateWarmupZones>(this);
  Hub::MatchStarted.Subscribe<&GameModeDomination::DeactivateWarmupZones>(this);
  // The results are kept in the DataManager and not in the mode, so those of an earlier match have
  // to be cleared here.
  Results().Reset();
}

void GameModeDomination::OnDestroyingInternal() {
  Hub::ZoneCaptured.Unsubscribe<&GameModeDomination::OnZoneCaptured>(this);
  Hub::WarmupStarted.Unsubscribe<&GameModeDomination::ActivateWarmupZones>(this);
  Hub::MatchStarted.Unsubscribe<&GameModeDomination::DeactivateWarmupZones>(this);
}

bool GameModeDomination::IsFriendlyFireOn() const {
  // Warmup overrules whatever the base class would answer.
  return m_GameModeState != GameModeState::Warmup && GameModeBase::IsFriendlyFireOn();
}

void GameModeDomination::StartWarmupCountdown() {
  // Begin clears this flag when it enters Warmup, so only a call made after that starts the
  // countdown.
  if (m_StateToken.m_GameModeState == GameModeState::Warmup) m_WarmupCountdownActivated = true;
}

void GameModeDomination::ActivateWarmupZones() {
  for (const Ref<WarmupZone>& zone : All<WarmupZone>(GameModeItemType::WarmupZone)) zone->Activate();
}

void GameModeDomination::DeactivateWarmupZones() {
  for (const Ref<WarmupZone>& zone : All<WarmupZone>(GameModeItemType::WarmupZone)) zone->Deactivate();
}

std::string GameModeDomination::DebugText() const {
  return Format("{0} for {1:0} s, {2}", m_GameModeState, m_Timer, m_StateToken.m_Scoreboard.ToText());
}

// Phases -------------------------------------------------------------------------------------------------------------

void GameModeDomination::OnApplyState() {
  // Scores are refreshed with each applied state, ahead of the test for a new phase, because they
  // can change while the phase stays the same.
  Results().m_ListOfScores = CompressScoreboard();
  if (m_StateToken.m_GameModeState == m_GameModeState) return;
  // Set before Begin, so that whoever hears its events and asks this mode already gets answers for
  // the new phase.
  m_GameModeState = m_StateToken.m_GameModeState;
  // Skipped phases aren't made up for: a client that goes from Warmup straight to GameOver fires
  // nothing for InFight.
  Begin(m_GameModeState);
}

void GameModeDomination::Begin(GameModeState state) {
  switch (state) {
    case GameModeState::NotStarted: return;
    case GameModeState::EntranceStarted: return Hub::FireEntranceStart();
    case GameModeState::EntranceEnded: return Hub::FireEntranceEnd();
    case GameModeState::Warmup:
      // Until StartWarmupCountdown sets it again, OnUpdate leaves the time alone during warmup.
      m_WarmupCountdownActivated = false;
      ResetMainTimer();
      return Hub::FireWarmupStarted();
    case GameModeState::InFight:
      ResetMainTimer();
      // In a replay within the match the phase and the timer still change, but the start isn't
      // announced a second time to those who listen for it.
      if (Match().ReplayManager().IsInMatchReplay()) return;
      Hub::FireWarmupCountdownUpdated(0);
      return Hub::FireMatchStarted();
    case GameModeState::GameOver: return EndGame();
  }
}

void GameModeDomination::EndGame() {
  Match().CachePlayerData();
  Scoreboard().FreezeEntries();
  DeactivateGameTimer();
  // Comes last, so that listeners hear of the winners when the entries are frozen and the timer
  // has stopped.
  Hub::FireTeamListWinsGame(UpdateWinningTeamList());
}

void GameModeDomination::OnUpdate(float) {
  const float previous = m_Timer;
  if (m_GameModeState == GameModeState::InFight) {
    // While the timer is off, the time reads 0 and no change is announced.
    m_Timer = IsGameTimerActive() ? m_StateToken.m_Timer : 0;
    if (IsGameTimerActive()) Hub::FireGameTimerChanged(m_Timer, previous);
  } else if (m_GameModeState == GameModeState::Warmup && m_WarmupCountdownActivated) {
    m_Timer = m_StateToken.m_Timer;
    const float seconds = std::floor(m_Timer);
    // Only a new whole second is announced. Going from 3.9 to 4.1 passes, and with a warmup of 10
    // seconds reports 10 - 4 = 6 left; going on to 4.2 returns here.
    if (seconds == std::floor(previous)) return;
    Hub::FireWarmupCountdownUpdated(std::floor(CurrentGameModeOptions().m_WarmupDuration) - seconds);
  }
}

void GameModeDomination::OnMatchEnded() {
  Results().m_TimePerNumberOfControlZonesCaptured = m_MatchEndMessageData.m_TimePerNumberOfControlZonesCaptured;
}

// Zones --------------------------------------------------------------------------------------------------------------

void GameModeDomination::OnZoneCaptured(ControlZone* captured, uint8_t previousOwner, uint8_t newOwner) {
  if (previousOwner == newOwner) return;
  GameModeDominationNewCaptureInfo info{captured, newOwner, previousOwner};
  // Nobody loses a zone that was free. Otherwise the loss is assumed, until the loop finds a zone
  // that the previous owner still holds.
  info.m_PreviousOwnerLostLastZone = previousOwner != GameModeScoreboard::NoTeam;
  for (const Ref<ControlZone>& zone : All<ControlZone>(GameModeItemType::ControlZone)) {
    const uint8_t owner = zone->CurrentTeamOwner();
    const bool benefitsNewOwner = owner == newOwner && zone->IsZoneBenefitActive();
    if (benefitsNewOwner) ++info.m_NewOwnerZoneCount;
    // One zone that doesn't benefit the new owner rules out domination: with three zones, two of
    // them held with active benefits, the count is 2 and no domination is announced.
    if (!benefitsNewOwner) info.m_IsZoneDomination = false;
    // A zone that was cleared still knows its last owner, but belongs to nobody.
    const bool isOwned = !zone->ZonePreviouslyFree() && zone->CurrentZoneState() != ZoneStates::Free;
    if (isOwned && owner == previousOwner) info.m_PreviousOwnerLostLastZone = false;
  }
  if (info.m_IsZoneDomination) Hub::FireZoneTeamDomination(newOwner);
  if (info.m_PreviousOwnerLostLastZone) Hub::FireTeamLostAllZones(previousOwner);
  Hub::FireDominationNewCaptureMessage(info);
}

}  // namespace Zanter
