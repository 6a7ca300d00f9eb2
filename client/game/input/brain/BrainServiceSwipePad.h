#pragma once
#include "client/game/input/brain/BrainClient.h"
#include "client/game/input/devices/ZanterInputManager.h"

namespace Zanter {

/// Gives access to the touch controls on the screen. They write their input themselves, so brains don't require this
/// service.
class BrainServiceSwipePad final : public BrainServiceBase {
public:
  BrainServiceID GetServiceID() const override { return BrainServiceID::SwipePad; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::PreUpdate; }

  Ref<RightTouchControl> m_RightTouchControl;
  Ref<ILeftTouchControl> m_LeftTouchControl;

private:
  void OnInitialize() override {
    const auto* brain = dynamic_cast<const BrainClient*>(m_OwnerBrain);
    if (!brain || !brain->InputManager()) return;
    m_RightTouchControl = brain->InputManager()->RightTouchControl();
    m_LeftTouchControl = brain->InputManager()->LeftTouchControl();
  }
};

}  // namespace Zanter
