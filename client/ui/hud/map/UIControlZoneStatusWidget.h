#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Sprite.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Zanter {

/// Provides the data for the card of one zone. It draws nothing itself: it listens to the zone's events and writes
/// values into the HudDataManager under its index, which is also the key of the card's model view.
class UIControlZoneStatusWidget : public UIHUDWidget {
public:
  static constexpr float PointsAnimationDuration = 1, CaptureHaloDuration = 1;  // seconds

  void RegisterControlZone(Ref<ControlZone> zone);
  void UpdateDistance(float distance);
  bool IsBlinkingState() const;
  void SetAnimatorInteger(NameId parameter, int value) const {
    if (m_Animator) m_Animator->Set(parameter, float(value));
  }
  static void Describe(Schema<UIControlZoneStatusWidget>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  bool IsMine(const ControlZone* zone) const { return zone && zone == m_ControlZone.Get(); }
  Colour GetOwnerColor() const;
  void Reset();
  void Show(Colour ownerColor, Ref<Sprite> icon, int level, uint8_t owner);
  void ShowCallToAction(uint8_t owner);
  void ComposeCallToAction();
  void ShowPoints(int points);
  void HidePoints();

  void OnCaptureStarted(ControlZone* zone, uint8_t team, int32_t level);
  void OnPaused(ControlZone* zone, uint8_t team) { OnCaptureStarted(zone, team, 0); }
  void OnProgress(ControlZone* zone, uint8_t team, float progress, int32_t players);
  void OnContested(ControlZone* zone, uint8_t owner, uint8_t contester);
  void OnBlink(ControlZone* zone, bool isFaded);
  void OnCaptured(ControlZone* zone, uint8_t previousOwner, uint8_t owner);
  void OnFreed(ControlZone* zone);
  void OnNewCaptureOrLoss(ControlZone* zone, uint8_t team, int32_t points);
  void OnPointsTick(ControlZone* zone, int32_t points);
  void OnActivation(ControlZone* zone, bool isActive);
  void OnWidgetVisibility(WidgetType widget, bool isVisible);

  Ref<Animator> m_Animator;
  bool m_IsRecapWidgetElement = false;  // not read by the code; a hint for template authors
  Ref<Sprite> m_CapturedSprite, m_CapturingSprite, m_FastCaptureLevelOneIcon, m_FastCaptureLevelTwoIcon;
  Colour m_ContestedColor{1, 1, 1}, m_NeutralColor{0.5f, 0.5f, 0.5f};

  static inline int s_GlobalId = 0;
  Ref<ControlZone> m_ControlZone;
  int m_CurrentId = 0;
  bool m_ShowScoringEvents = true;
  RoutineHandle m_HaloCoroutine;
  static constexpr int32_t OwnerNameLine = -2;             // spectators see the name of the zone's owner instead
  int32_t m_callToActionLine = LocalizationDB::InvalidID;  // localization key, or OwnerNameLine
  ComposedText m_callToAction;
};

}  // namespace Zanter
