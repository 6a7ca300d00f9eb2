#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/data/NameId.h"

namespace Engine {
class Animator;
class Label;
}  // namespace Engine

namespace Zanter {

/// Notification about a completed quest. Deactivates its node after some seconds. Activate the node before calling
/// Initialize.
class UiQuestNotification : public UIBehaviour {
public:
  void Initialize(std::string_view questName, std::string_view completionMessage);
  void HideNotification();
  void OnOutAnimCompleted();
  static void Describe(Schema<UiQuestNotification>& schema);

private:
  static constexpr NameId ANIM_PARAM_PLAY_ANIMATION = "PlayAnimation";

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnUpdate(float deltatime) override;

  Ref<Animator> m_animator;
  Ref<Label> m_txtQuestName, m_txtQuestCompletionMessage;
  float m_timerDuration = 5, m_counter = 0;  // seconds
  bool m_updateTimer = false;
};

}  // namespace Zanter
