#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"

namespace Zanter {

struct SpawnInfoMessageData;

/// The card above another player: his name, his health, and whether he is locked on.
class UIPawnStatusWidget : public UIHUDWidget {
public:
  static constexpr const char* ANIM_PARAM_DISTANCE = "Distance";  // metres from the camera

  void Initialize(const SpawnInfoMessageData& spawnInfo);
  static void Describe(Schema<UIPawnStatusWidget>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnMatchStarted();
  void OnHealthChanged(uint32_t networkId, float from, float to, float most);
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
