#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"

namespace Zanter {

struct SpawnInfoMessageData;

/// Card above another player's head. Shows their name, their health, and whether they are locked on to.
class UIPawnStatusWidget : public UIHUDWidget {
public:
  static constexpr const char* ANIM_PARAM_DISTANCE = "Distance";  // distance from the camera in metres

  void Initialize(const SpawnInfoMessageData& spawnInfo);
  static void Describe(Schema<UIPawnStatusWidget>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnMatchStarted();
  void OnHealthChanged(uint32_t networkId, float from, float to, float max);
  void OnTargetLocked(uint32_t networkId, bool);

  Ref<Animator> m_Animator;
  Ref<Label> m_PlayerTagText;
  std::vector<Ref<Image>> m_ColorCodedImages;
  Ref<Image> m_HealthImage, m_HealthDamageImage;
  Ref<Node> m_LockedIndicator;
  uint32_t m_NetworkID = 0xFFFFFFFF;
  uint8_t m_TeamID = 0;
  Ref<Node> m_skater;
  TrailingValue m_trail;
};

}  // namespace Zanter
