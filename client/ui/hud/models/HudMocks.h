#pragma once
#include "base/binding/BaseMockData.h"
#include "client/ui/hud/models/GameModeDataManager.h"
#include "client/ui/hud/models/HudDataManager.h"
#include "engine/type/Schema.h"

namespace Zanter {

/// Sample values that templates display while there is no UI manager. All zones have the same values.
class HudDataManagerMock : public Loomark::BaseMockData, public IHudDataManager {
public:
  float HealthValue() const override { return m_HealthValue / 100; }
  float HealthDamageValue() const override { return m_HealthDamageValue / 100; }
  float StaminaValue() const override { return m_StaminaValue / 100; }
  float StaminaChangedValue() const override { return m_StaminaChangedValue / 100; }
  float ManaValue() const override { return m_ManaValue / 100; }
  float ManaChangedValue() const override { return m_ManaChangedValue / 100; }
  float RespawnCountdownValue() const override { return m_RespawnCountdownValue; }
  bool IsRespawnActive() const override { return m_IsRespawnActive; }
  float WarmupCountdownValue() const override { return m_WarmupCountdownValue; }
  bool IsWarmupCountdownActive() const override { return m_IsWarmupCountdownActive; }
  float ControlZoneProgression(int) const override { return m_ControlZoneProgression; }
  std::string_view ControlZoneName(int) const override { return m_ControlZoneName; }
  Colour ControlZoneOwnerColor(int) const override { return m_ControlZoneOwnerColor; }
  Colour ControlZoneCapturingColor(int) const override { return m_ControlZoneCapturingColor; }
  Ref<Sprite> ControlZoneIcon(int) const override { return m_ControlZoneIcon; }
  float ControlZoneDistance(int) const override { return m_ControlZoneDistance; }
  std::string_view ControlZoneCallToAction(int) const override { return m_ControlZoneCallToAction; }
  int ControlZonePoints(int) const override { return m_ControlZonePoints; }
  bool ControlZonePointsVisible(int) const override { return m_ControlZonePoints != 0; }
  bool ControlZoneCaptureHaloVisible(int) const override { return m_ControlZoneCaptureHaloVisible; }
  Ref<Sprite> ControlZoneGroupCaptureStealOrClearSprite(int) const override {
    return m_level < 2 ? nullptr : m_level == 2 ? m_levelOneSprite : m_levelTwoSprite;
  }
  bool ControlZoneInCaptureStealOrClearVisible(int) const override { return m_level > 1; }
  int PointsOnKill() const override { return m_PointsOnKill; }
  bool PointsOnKillVisible() const override { return m_PointsOnKill != 0; }
  Colour CrosshairColor() const override { return m_CrosshairColor; }
  bool LockedOnAnotherPlayer() const override { return m_LockedOnAnotherPlayer; }
  bool HitPlayer() const override { return m_HitPlayer; }
  bool MeleeCharacter() const override { return m_MeleeCharacter; }
  bool IsHurt() const override { return m_IsHurt; }
  bool IsOutOfStamina() const override { return m_IsOutOfStamina; }
  void OpenScoreboard() override {}

  static void Describe(Schema<HudDataManagerMock>& schema) {
    using T = HudDataManagerMock;
    schema.Fields<
        &T::m_RespawnCountdownValue, &T::m_IsRespawnActive, &T::m_WarmupCountdownValue, &T::m_IsWarmupCountdownActive,
        &T::m_ControlZoneProgression, &T::m_ControlZoneName, &T::m_ControlZoneOwnerColor,
        &T::m_ControlZoneCapturingColor, &T::m_ControlZoneIcon, &T::m_ControlZoneDistance,
        &T::m_ControlZoneCallToAction, &T::m_ControlZonePoints, &T::m_ControlZoneCaptureHaloVisible, &T::m_PointsOnKill,
        &T::m_CrosshairColor, &T::m_LockedOnAnotherPlayer, &T::m_HitPlayer, &T::m_MeleeCharacter, &T::m_IsHurt,
        &T::m_IsOutOfStamina, &T::m_HealthValue, &T::m_HealthDamageValue, &T::m_StaminaValue, &T::m_StaminaChangedValue,
        &T::m_ManaValue, &T::m_ManaChangedValue, &T::m_level, &T::m_levelOneSprite, &T::m_levelTwoSprite>();
  }

private:
  float m_RespawnCountdownValue = 5;
  bool m_IsRespawnActive = false;
  float m_WarmupCountdownValue = 10;
  bool m_IsWarmupCountdownActive = false;
  float m_ControlZoneProgression = 0;
  std::string m_ControlZoneName;
  Colour m_ControlZoneOwnerColor{1, 0, 1};
  Colour m_ControlZoneCapturingColor{0, 1, 1};
  Ref<Sprite> m_ControlZoneIcon;
  float m_ControlZoneDistance = 0;
  std::string m_ControlZoneCallToAction = "Capture";
  int m_ControlZonePoints = 1;
  bool m_ControlZoneCaptureHaloVisible = true;
  int m_PointsOnKill = 0;
  Colour m_CrosshairColor;
  bool m_LockedOnAnotherPlayer = false;
  bool m_HitPlayer = false;
  bool m_MeleeCharacter = false;
  bool m_IsHurt = false;
  bool m_IsOutOfStamina = false;
  float m_HealthValue = 100, m_HealthDamageValue = 100, m_StaminaValue = 100, m_StaminaChangedValue = 100,
        m_ManaValue = 100, m_ManaChangedValue = 100;  // percent
  int m_level = 2;                                    // group capture level, see HudDataManager
  Ref<Sprite> m_levelOneSprite, m_levelTwoSprite;
};

/// Sample values that templates display while there is no UI manager. All teams have the same values.
class GameModeDataManagerMock : public Loomark::BaseMockData, public IGameModeDataManager {
public:
  std::string_view TeamName(int) const override { return m_TeamName; }
  int TeamScore(int) const override { return m_TeamScore; }
  Colour TeamColor(int) const override { return m_TeamColor; }
  bool TeamOutline(int) const override { return m_TeamOutline; }
  FontStyles TeamFontStyle(int) const override { return m_TeamFontStyle; }
  std::string_view GameTimerText() const override { return m_GameTimerText; }
  std::string_view ObjectiveText() const override { return m_ObjectiveText; }
  std::string_view GameModeStoryText() const override { return m_GameModeStoryText; }
  bool ObjectiveLogVisibility() const override { return m_ObjectiveLogVisibility; }
  bool GameTimerVisibility() const override { return m_GameTimerVisibility; }
  bool ScoreWidgetVisibility() const override { return m_ScoreWidgetVisibility; }
  bool RecapWidgetVisibility() const override { return m_RecapWidgetVisibility; }
  bool GameModeStoryVisibility() const override { return m_GameModeStoryVisibility; }

  static void Describe(Schema<GameModeDataManagerMock>& schema) {
    using T = GameModeDataManagerMock;
    schema.Fields<&T::m_TeamName, &T::m_TeamScore, &T::m_TeamColor, &T::m_TeamOutline, &T::m_TeamFontStyle,
                  &T::m_GameTimerText, &T::m_ObjectiveText, &T::m_GameModeStoryText, &T::m_ObjectiveLogVisibility,
                  &T::m_GameTimerVisibility, &T::m_ScoreWidgetVisibility, &T::m_RecapWidgetVisibility,
                  &T::m_GameModeStoryVisibility>();
  }

private:
  std::string m_TeamName;
  int m_TeamScore = 0;
  Colour m_TeamColor{1, 0, 1};
  bool m_TeamOutline = false;
  FontStyles m_TeamFontStyle = FontStyles::Normal;
  std::string m_GameTimerText;
  std::string m_ObjectiveText;
  std::string m_GameModeStoryText;
  bool m_ObjectiveLogVisibility = false;
  bool m_GameTimerVisibility = true;
  bool m_ScoreWidgetVisibility = true;
  bool m_RecapWidgetVisibility = true;
  bool m_GameModeStoryVisibility = true;
};

}  // namespace Zanter
