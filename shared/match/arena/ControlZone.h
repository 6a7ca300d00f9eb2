#pragma once
#include "engine/object/IDebugText.h"
#include "shared/bots/data/AITarget.h"
#include "shared/match/arena/NetworkedMapIngredient.h"
#include "shared/netcode/messages/match/ControlZoneMessageData.h"

namespace Zanter {

class AIPatrolMapData;
class WayPoint;

/// An area that a team captures by staying in it. The server decides which team holds it, by the rules set here. On a
/// client it mirrors the server's state and fires an event of the hub for each change. ControlZoneView displays it.
class ControlZone : public NetworkedMapIngredient<ControlZoneMessageData>,
                    public IControlZoneAITarget,
                    public IDebugText {
public:
  enum class Effects : int32_t { None, AddScore, Heal };
  enum class StartZoneStatus : int32_t { Free, Captured };

  // Rules, which only the server applies. Times are in seconds. A zone without an owner is captured, and one of another
  // team is stolen. The owner's team clears the progress of a thief by staying in the zone. This game server ignores
  // the lurker mode, the group capture and the effect Heal.
  float m_TimeToCaptureZone = 10, m_TimeToStealZone = 5, m_TotalTimeToClearZone = 5;
  float m_TimeIntervalToApplyEffect = 5;
  Effects m_ZoneEffect = Effects::AddScore;
  bool m_LurkerModeActivated = false;
  StartZoneStatus m_StartStatus = StartZoneStatus::Free;
  uint8_t m_StartOwner = 0;
  bool m_GroupCaptureActivated = false;
  int32_t m_GroupCapturePlayerCap = 1;
  // These have one entry for each additional teammate in the zone.
  std::vector<float> m_GroupCaptureAcceleratorPerTeamMate, m_GroupStealingAcceleratorPerTeamMate,
      m_GroupClearingAcceleratorPerTeamMate;

  // These are for bots that guard the zone: their patrol path, and the places where opponents enter.
  Ref<AIPatrolMapData> m_PatrolMapData;
  std::vector<Ref<WayPoint>> m_ChokePoints;

  GameModeItemType TargetType() const override { return GameModeItemType::ControlZone; }

  ZoneStates CurrentZoneState() const override { return m_CurrentState; }
  uint8_t CurrentTeamOwner() const { return m_CurrentTeamOwner; }
  void SetCurrentTeamOwner(uint8_t team) { m_PreviousTeamOwner = std::exchange(m_CurrentTeamOwner, team); }
  uint8_t CapturingTeam() const { return m_CapturingTeam; }
  /// Owner and capture state, as last announced through the hub.
  const CapturedStateInfo& CurrentCapturedStateInfo() const { return m_CapturedStateInfo; }
  bool ZoneIsCaptured() const { return m_ZoneIsCaptured; }
  /// Returns true if no team has ever owned the zone.
  bool ZonePreviouslyFree() const { return m_PreviousTeamOwner == NeverOwned; }
  /// Returns the number of players in the zone, but at most the number of accelerators for its current state. 0 if
  /// group capture is off.
  int32_t GetZoneGroupCaptureLevel() const;

  // These implement IControlZoneAITarget, through which bots see the zone.
  Node& GetTransform() const override { return GetNode(); }
  CapturedStateInfo GetControlZoneCapturedStateInfo() const override { return {m_CurrentTeamOwner, m_ZoneIsCaptured}; }
  Ref<AIPatrolMapData> GetPatrolMap() const override { return m_PatrolMapData; }
  std::span<const Ref<WayPoint>> GetChokePoints() const override { return m_ChokePoints; }
  bool IsPawnInsideTarget(const PawnProto& pawn) const override;
  std::vector<const PawnProto*> GetPawnsInsideTarget() const override;

  /// A single letter that identifies the zone to players.
  const std::string& DisplayName() const { return m_DisplayName; }

  /// Raised in the frame after the state, the owner or the capturing team has changed, before the hub's events.
  Event<> m_changed;

  /// Describes the state of the zone, and the team that holds it.
  std::string DebugText() const override;
  static void Describe(Schema<ControlZone>& schema);

private:
  static constexpr int32_t NeverOwned = -1;

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnSwitched(bool isActivated) override;
  void OnUpdate(float deltatime) override;

  void ApplyState(const ControlZoneMessageData& received);
  /// Initializes the owner and the points for holding the zone. Otherwise, players who join late would be told about
  /// captures that are long past. Points for captures and losses are reported from this state on: game modes that give
  /// such points expect that.
  void ApplyFirstState(const ControlZoneMessageData& first);
  void ApplyOwners(const ControlZoneMessageData& received);
  void FireScoreEvents(const ControlZoneMessageData& received);
  void ApplyPendingChange();
  void FireCaptureEvents();
  void FireProgressEvents();

  std::string m_DisplayName = "A";
  ZoneStates m_CurrentState = ZoneStates::Free;
  uint8_t m_CurrentTeamOwner = 0, m_CapturingTeam = 0;
  int32_t m_PreviousTeamOwner = NeverOwned;
  uint8_t m_LastReceivedOwner = 0;  // in some states, m_CurrentTeamOwner isn't updated from it
  bool m_hasState = false, m_ZoneIsCaptured = false;
  float m_captureProgress = 0;
  int32_t m_NumberOfPlayers = 0;
  int32_t m_CurrentTotalScoreOnTick = 0, m_CurrentTotalScoreOnZoneCapture = 0, m_CurrentTotalScoreOnZoneLoss = 0;

  // Set by snapshots and handled in the next frame.
  bool m_StateOrTeamChanged = false, m_ApplyEffect = false;

  CapturedStateInfo m_CapturedStateInfo;
};

}  // namespace Zanter
