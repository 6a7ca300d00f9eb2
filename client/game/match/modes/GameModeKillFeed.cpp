/*
 * Looks up both pawns of a reported kill and passes them on with the points in a PlayerKilled
 * event, or logs a warning and drops the kill if a pawn isn't found.
 */
#include "client/game/match/modes/GameModeKillFeed.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

GameModeKillFeed::GameModeKillFeed(ISimulationWorld& match) : m_match(match) {
  KillNotification::NotificationReceivedEvent.Add(Bind<&GameModeKillFeed::OnKill>(this));
}

GameModeKillFeed::~GameModeKillFeed() {
  // Must name the same binding that the constructor added. If it stayed registered, the event
  // would call a destroyed object.
  KillNotification::NotificationReceivedEvent.Remove(Bind<&GameModeKillFeed::OnKill>(this));
}

void GameModeKillFeed::OnKill(const KillNotification& kill) {
  PawnProto* killer = m_match.FindPawn(kill.m_KillerId);
  PawnProto* target = m_match.FindPawn(kill.m_TargetId);
  if (killer && target) {
    Logs::LogVerbose(Logs::Cat::GAMEPLAY, "{0} was killed by {1}", target->GetName(), killer->GetName());
    return EventsContainer::Gameplay::FirePlayerKilled(killer, target, kill.m_Points, kill.m_PersonalPointsOnKill,
                                                       kill.m_PersonalPointsOnDeath);
  }
  // The ids are checked separately, so a kill with two unknown ids gives two warnings.
  if (!killer) {
    Logs::LogWarning(Logs::Cat::GAMEPLAY, "KillFeed encountered invalid killer player id {0}", kill.m_KillerId);
  }
  if (!target) {
    Logs::LogWarning(Logs::Cat::GAMEPLAY, "KillFeed encountered invalid target player id {0}", kill.m_TargetId);
  }
}

}  // namespace Zanter
