#pragma once
#include "base/events/HubSubscriber.h"
#include "base/events/HubSubscriptions.h"
#include "client/game/input/brain/BrainServiceBase.h"
#include "shared/input/LockTargetInput.h"

namespace Engine {
class Input;
}

namespace Zanter {

class BrainClient;

/// What a gamepad does differently: it blocks with a trigger, and sprints at the press of a button. The lock button of
/// pad and keys is here too: one press locks on, the next lets go.
class BrainServicePadControls final : public BrainServiceBase, public HubSubscriber {
public:
  static inline LockTargetInputEvent OnTargetInputEvent;

  BrainServiceID GetServiceID() const override { return BrainServiceID::PadControls; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::PreUpdate; }

  /// Fills the axes that fly and zoom the free camera.
  static void ReadFreeCamera(const Input& input, ControlInputClass& command);

private:
  void OnInitialize() override;
  void OnShutdown() override { m_hub.Clear(); }
  void PreUpdate(const BrainServiceContext& context) override;

  void OnModalPopupClosed(bool isDisplayed) { m_ShouldFlipModalSwitch |= !isDisplayed; }
  void CheckModalSwitch(const BrainServiceContext& context);
  void OnTargetLocked(uint32_t networkId, bool isTeammate);
  bool CanSprint() const;
  void ToggleTargetLock();

  HubSubscriptions m_hub;
  BrainClient* m_brain = nullptr;
  bool m_ShouldFlipModalSwitch = false;  // in the next command: so others learn that a popup was closed
  bool m_IsLookTargetActivated = false;
};

}  // namespace Zanter
