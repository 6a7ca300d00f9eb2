#pragma once
#include "client/ui/hud/modes/GameModePanels.h"
#include "client/ui/hud/modes/UiHudPlayerTime.h"

namespace Zanter {

/// Shows the time of the current lap and the best lap time.
class UiHudGameModeTimeAttack : public UiHudGameModeBase {
public:
  void Initialize(ScreenHud& screenHud) override;
  /// Does nothing: a new record is shown only by its new row.
  void DisplayBestTimeLapFeedback() {}
  static void Describe(Schema<UiHudGameModeTimeAttack>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnNewLap(float lapTime);
  void OnNewBestLapTime(float lapTime);
  void ShowLapTime(float seconds);

  Ref<Label> m_txtTimer, m_txtLastLapTime;
  Ref<Node> m_playerTimeContainer;
  Ref<UiHudPlayerTime> m_pnlPlayerTimePrefab;
  std::optional<float> m_lastLapBeginTime;  // seconds since the lap began; nullopt before the first lap
  float m_bestLapTime = std::numeric_limits<float>::infinity();
};

}  // namespace Zanter
