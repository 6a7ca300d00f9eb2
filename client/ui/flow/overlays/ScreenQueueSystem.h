#pragma once
#include "client/ui/flow/screens/SimpleScreens.h"
#include "engine/world/Routine.h"

namespace Engine {
class Label;
}

namespace Zanter {

/// Asks the player to wait for a place on busy services, and counts down the minutes if the waiting time is known.
class ScreenQueueSystem : public SimpleScreen {
public:
  int32_t m_timeRemaining = 1;  // in minutes; must be set before Initialize

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override { return false; }
  static void Describe(Schema<ScreenQueueSystem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void UpdateDisplayText();
  Routine UpdateTimeRemaining();

  Ref<Label> m_txtInfo;
};

}  // namespace Zanter
