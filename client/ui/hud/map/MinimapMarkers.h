#pragma once
#include <limits>

#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "shared/match/data/ZoneStates.h"

namespace Zanter {

class ControlZone;
class PawnProto;

/// Picture of the arena, with one unit per metre. Each child node is the plan of the scene with the same name.
class MinimapBackground : public UIHUDWidget {
public:
  void ShowArena(std::string_view sceneName);
  void SetScale(float scale);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  float m_CurrentScale = 1;
  Vec3 m_OriginalScale{1, 1, 1};
};

class MinimapControlZone : public UIHUDWidget {
public:
  void Initialize(ControlZone& zone);
  void SetClampedState(bool isClamped);
  void SetHeightOpacity(bool isLow);
  /// Returns null once the arena is gone.
  Node* ZoneTransform() const;
  static void Describe(Schema<MinimapControlZone>& schema);

private:
  static constexpr ZoneStates m_BlinkingAndDiamondShapedStates[] = {ZoneStates::Stealing, ZoneStates::Contested,
                                                                    ZoneStates::CaptureConflict};
  static bool IsFoughtOver(ZoneStates state);

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnChangedState(ControlZone* zone, ZoneStates oldState, ZoneStates newState);
  void OnChangedOwner(ControlZone* zone, uint8_t previousOwner, uint8_t currentOwner);
  void OnBlinkColor(ControlZone* zone, bool isFaded);
  void OnActivationStatus(ControlZone* zone, bool isActive);
  void ShowShape(ZoneStates state);
  void Show(Colour colour) { m_Image->m_tint = colour.WithAlpha(m_CurrentAlphaValue); }

  Ref<Sprite> m_ZoneMarker, m_ZoneContestedMarker;
  Ref<Label> m_ZoneName;
  Colour m_ContestedColor;
  float m_ScaleWhenClamped = 0.7f, m_ElevationLowOpacityValue = 0.5f;

  Ref<ControlZone> m_AttachedZone;
  Ref<Image> m_Image;
  Colour m_CurrentMarkerColor;
  float m_OriginalAlphaValue = 1, m_CurrentAlphaValue = 1;
  Vec3 m_OriginalScale{1, 1, 1};
};

class MinimapPawnMarker : public UIHUDWidget {
public:
  void Initialize(PawnProto& pawn);
  bool IsPlayerDead() const { return m_isPlayerDead; }
  /// Returns the pawn's node, or null once the pawn is gone.
  Ref<Node> ProtoTransform() const { return m_ProtoTransform; }
  static void Describe(Schema<MinimapPawnMarker>& schema);

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnUpdate(float deltatime) override;
  virtual void UpdateDeathMarker();
  virtual void SetMarkerPawn(PawnProto& pawn);
  virtual void SetMarkerColor() = 0;

  Ref<Image> m_Image;
  PawnProto* m_AttachedPawn = nullptr;  // valid as long as m_ProtoTransform isn't null

private:
  Ref<Sprite> m_AliveMarker, m_DeadMarker;
  Ref<Node> m_ProtoTransform;
  bool m_isPlayerDead = false;
};

class MinimapLocalPlayer : public MinimapPawnMarker {
public:
  static void Describe(Schema<MinimapLocalPlayer>& schema);

private:
  void UpdateDeathMarker() override;
  void SetMarkerColor() override { m_Image->m_tint = m_LocalPawnColor; }

  Ref<Node> m_ConeOfVision;
  Colour m_LocalPawnColor;
  bool m_ConeOfVisionDisabled = true;
};

/// Marker of any other player. It can blink while the player fights, and glows when they are nearly dead. Times are in
/// seconds.
class MinimapOtherPlayer : public MinimapPawnMarker {
public:
  /// Shows the marker immediately, or hides it after `delay` seconds.
  void SetDelayToHideMarker(bool isVisible, float delay);
  void SetHeightOpacity(bool isLow);
  void SetMarkerVisibility(bool isVisible);
  static void Describe(Schema<MinimapOtherPlayer>& schema);

private:
  /// Values that are reset when the marker is reused for another pawn.
  struct State {
    bool m_IsBlinkColor = false, m_LowHealthBlinkActive = false, m_ShouldGlow = false, m_PawnVisibleByPlayers = true;
    float m_RemainingBlinkTime = 0, m_RemainingColorBlinkTime = 0;
    float m_OriginalOpacity = 1, m_CurrentAlphaValue = 1;
    float m_TimerToHideMarker = std::numeric_limits<float>::max();
    Colour m_MarkerOriginalColor, m_BlinkColor;
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void SetMarkerPawn(PawnProto& pawn) override;
  void SetMarkerColor() override;
  void OnHealthChanged(uint32_t networkId, float oldHealth, float newHealth, float maxHealth);
  void UpdateBlinking(float deltatime);
  void ResetBlinking();
  void SetGlow(bool shouldGlow);
  void ShowColor();

  bool m_BlinkWhenTakeDamage = false, m_BlinkWhenHealthIsLow = false, m_GlowWhenHealthIsLow = true;
  float m_FightingBlinkDuration = 5, m_TimeForOneBlinkCycle = 0.8f, m_TimeForFullColorWhenBlinking = 0.5f;
  float m_HealthPercentageLeftToActivateBlink = 0.2f;
  float m_ElevationLowOpacityValue = 0.5f;
  Colour m_BlinkModifyer{0.5f, 0.5f, 0.5f};  // added to the marker's colour
  Ref<Image> m_HurtEffectImage;

  State m_state;
};

}  // namespace Zanter
