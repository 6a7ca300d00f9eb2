#pragma once
#include "client/game/match/arena/NetworkedMapIngredient.h"
#include "engine/math/Colour.h"
#include "engine/object/IDebugText.h"
#include "shared/bots/data/AITarget.h"
#include "shared/netcode/messages/match/ControlZoneMessageData.h"

namespace Engine {
class Drawable;
}

namespace Zanter {

class AIPatrolMapData;
class WayPoint;

/// An area that teams capture by standing in it. The server decides who holds it; here it is shown: its floor has the
/// colour of the team and blinks while the zone changes hands, and the hub hears of each change.
class ControlZone : public NetworkedMapIngredient<ControlZoneMessageData>,
                    public IControlZoneAITarget,
                    public IDebugText {
public:
  enum class Effects : int32_t { None, AddScore, Heal };
  enum class StartZoneStatus : int32_t { Free, Captured };

  // Rules, which the server applies. Times in seconds
  float m_TimeToCaptureZone = 10, m_TimeToStealZone = 5, m_TotalTimeToClearZone = 5;
  float m_TimeIntervalToApplyEffect = 5;
  Effects m_ZoneEffect = Effects::AddScore;
  bool m_LurkerModeActivated = false;
  StartZoneStatus m_StartStatus = StartZoneStatus::Free;
  uint8_t m_StartOwner = 0;
  bool m_GroupCaptureActivated = false;
  int32_t m_GroupCapturePlayerCap = 1;
  // An entry for each further team mate
  std::vector<float> m_GroupCaptureAcceleratorPerTeamMate, m_GroupStealingAcceleratorPerTeamMate,
      m_GroupClearingAcceleratorPerTeamMate;

  // For bots that guard it: their round, and where foes come in
  Ref<AIPatrolMapData> m_PatrolMapData;
  std::vector<Ref<WayPoint>> m_ChokePoints;

  GameModeItemType TargetType() const override { return GameModeItemType::ControlZone; }
  void Activate() override { SetActivated(true); }
  void Deactivate() override { SetActivated(false); }

  ZoneStates CurrentZoneState() const override { return m_CurrentState; }
  uint8_t CurrentTeamOwner() const { return m_CurrentTeamOwner; }
  void SetCurrentTeamOwner(uint8_t team) { m_PreviousTeamOwner = std::exchange(m_CurrentTeamOwner, team); }
  uint8_t CapturingTeam() const { return m_CapturingTeam; }
  /// Who holds the zone, as the hub was told.
  const CapturedStateInfo& CurrentCapturedStateInfo() const { return m_CapturedStateInfo; }
  bool ZoneIsCaptured() const { return m_ZoneIsCaptured; }
  /// Nobody has ever owned it.
  bool ZonePreviouslyFree() const { return m_PreviousTeamOwner == NeverOwned; }
  /// Whether its owner gets points with each tick of the zone.
  bool IsZoneBenefitActive() const;
  /// By how many team mates a capture is faster.
  int32_t GetZoneGroupCaptureLevel() const;

  // As bots see it.
  Node& GetTransform() const override { return GetNode(); }
  CapturedStateInfo GetControlZoneCapturedStateInfo() const override { return {m_CurrentTeamOwner, m_ZoneIsCaptured}; }
  Ref<AIPatrolMapData> GetPatrolMap() const override { return m_PatrolMapData; }
  std::span<const Ref<WayPoint>> GetChokePoints() const override { return m_ChokePoints; }
  bool IsPawnInsideTarget(const PawnProto& pawn) const override;
  std::vector<const PawnProto*> GetPawnsInsideTarget() const override;

  /// Whether it blinks in its present state, whose pace it takes then.
  bool VerifyBlinkActivationAndAdaptBlinkTimeToState();

  /// One letter, by which players know the zone.
  const std::string& DisplayName() const { return m_DisplayName; }
  Colour FreeColor() const { return m_FreeColor; }

  /// Its state, and the team that it belongs to.
  std::string DebugText() const override;
  static void Describe(Schema<ControlZone>& schema);

private:
  static constexpr int32_t NeverOwned = -1;

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override;
  void OnUpdate(float deltatime) override;

  void ApplyState(const ControlZoneMessageData& received);
  void TakeOwners(const ControlZoneMessageData& received);
  void FireScoreEvents(const ControlZoneMessageData& received);
  void ApplyPendingChange();
  void FireCaptureEvents();
  void FireProgressEvents();
  void Blink();
  void ChooseBlinkColor();
  void ShowColor(Colour colour);
  void SetActivated(bool isActivated);

  // Looks
  std::string m_DisplayName = "A";
  Ref<Drawable> m_Floor, m_Ring;  // shine in its colour
  Colour m_FreeColor{0.5f, 0.5f, 0.5f}, m_ContestedColor = Colour::White;
  Colour m_BlinkingColorModifier{0.5f, 0.5f, 0.5f};  // is added in the faded half of a blink
  bool m_BlinkWhenCapturingAndContested = true;
  float m_TimeForFullColorWhenFastBlinking = 0.4f, m_TotalFastBlinkTime = 0.8f;
  float m_TimeForFullColorWhenSlowBlinking = 0.6f, m_TotalSlowBlinkTime = 1.2f;

  ZoneStates m_CurrentState = ZoneStates::Free;
  uint8_t m_CurrentTeamOwner = 0, m_CapturingTeam = 0;
  int32_t m_PreviousTeamOwner = NeverOwned;
  uint8_t m_LastReceivedOwner = 0;  // not every state takes over the owner
  bool m_ZoneIsCaptured = false;
  float m_captureProgress = 0;
  int32_t m_NumberOfPlayers = 0;
  int32_t m_CurrentTotalScoreOnTick = 0, m_CurrentTotalScoreOnZoneCapture = 0, m_CurrentTotalScoreOnZoneLoss = 0;

  // Snapshots leave these for the next frame
  bool m_StateOrTeamChanged = false, m_ApplyEffect = false;

  CapturedStateInfo m_CapturedStateInfo;
  Colour m_CurrentBaseColor, m_BlinkColor;
  float m_CurrentTotalBlinkTime = 0, m_CurrentTimeForFullColorWhenBlinking = 0;
};

}  // namespace Zanter
