#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"
#include "client/ui/input/touch/TouchButtons.h"
#include "engine/canvas/drawing/Image.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/system/AbilityEventMap.h"
#include "shared/netcode/ticks/ButtonType.h"

namespace Zanter {

/// Shows the ability that a button activates for the player's character, and whether it can be used now.
class UiHudAbilityButton : public UIHUDWidget {
public:
  enum class VisualState : int32_t { Cooldown, Locked, LockedByStamina, Useable, Cancelled };

  /// Any state except Cooldown also stops a running cooldown animation.
  void SetState(VisualState state);
  VisualState State() const { return m_VisualState; }
  void UpdateCooldownProgress(float progress);
  static void Describe(Schema<UiHudAbilityButton>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  void OnDestroying() override;
  void OnGameManagerDestroyed() override;
  const BaseAbilityData* ResolveAbility(const PawnProto& pawn) const;
  void SetUpTouchControl();
  Node& TouchNode() const;
  void UpdateButtonState();
  void ShowCooldown();
  Routine FollowCooldown(float timeout);

  void OnAbilityEvent(AbilityEventType event);
  void OnAbilitySubState(int32_t previous, int32_t next);
  void OnStaminaChanged(uint32_t networkId, float from, float to, float max);
  void OnAbilityToggled(bool isActive, AbilityTags tags);

  AbilityTags m_AbilityTag = AbilityTags::None;  // tags by which the game mode enables and disables this button
  ButtonType m_ButtonToActivate = ButtonType::Dodge;
  Ref<Image> m_CooldownImage, m_BackgroundCooldownImage;
  Ref<Node> m_face;  // contains all visible elements of the button
  Ref<TouchControl> m_TouchControl;
  Ref<AimableTouchControl> m_AimableTouchControl;  // shown instead of this button if the ability must be aimed
  Ref<CancelAbilitiesButton> m_CancelButton;
  Element m_element = Element::None;  // input element that a touch on the button presses
  bool m_UseGlow = false;

  const BaseAbilityData* m_BaseAbilityData = nullptr;
  VisualState m_VisualState = VisualState::Useable;
  bool m_IsInCooldown = false;
  RoutineHandle m_cooldown;
};

}  // namespace Zanter
