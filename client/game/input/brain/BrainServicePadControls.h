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

/// Controls that differ with a gamepad: a trigger blocks, and pressing a button once starts a sprint. It also handles
/// the lock button of pads and keyboards: one press locks on to a target, the next one releases it.
class BrainServicePadControls final : public BrainServiceBase, public HubSubscriber {
public:
  static inline LockTargetInputEvent OnTargetInputEvent;

  BrainServiceID GetServiceID() const override { return BrainServiceID::PadControls; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::PreUpdate; }

  /// Writes the axes that move and zoom the free camera.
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
  bool m_ShouldFlipModalSwitch = false;  // set the flag in the next command, which shows others that a popup was closed
  bool m_IsLookTargetActivated = false;
};

}  // namespace Zanter
