#pragma once
#include "client/game/input/brain/AbilityButtons.h"
#include "client/game/input/brain/BrainBase.h"
#include "client/game/input/devices/ComboButton.h"
#include "engine/object/Object.h"

namespace Engine {
class Device;
class Input;
class World;
}  // namespace Engine

namespace Zanter {

class CameraSystem;
class DataManager;
class ILeftTouchControl;
class ProtoNetworkComponent;
class ZanterInputManager;

/// Converts the player's input from keyboard, gamepad and touch screen into commands. The direction of the stick is
/// relative to the in-game camera, so the commands are neutral while there is no such camera.
class BrainClient : public BrainBase {
public:
  BrainClient(PawnBase& pawn, World& world);
  ~BrainClient() override;
  void TakePresses(ControlInputClass& command, bool hasNewTicks) override;

  Engine::Input& InputPlayer() const { return *m_input; }
  Ref<ZanterInputManager> InputManager() const { return m_inputManager; }
  bool IsGamepadActive() const;
  /// Records a press that counts only once. It stays in the command until a tick has processed it, because not every
  /// frame has a tick.
  void Press(ButtonType button, bool wentDown);

  /// Also switches the mouse, unless `disableMouse` is set. While the mouse is active, its cursor is hidden and locked.
  void ToggleEnableKeyboard(bool enabled, bool disableMouse);
  /// Sets whether the player can control the pawn while another program has the focus.
  void ToggleControlGameWithFocus(bool enabled);

  // Button combinations. They are updated in each frame, once code has assigned actions to them.
  ComboButton m_GhostCombo, m_FreeCameraRightStickCombo, m_FreeCameraLeftStickCombo, m_FreeCameraMoveSpeed;

protected:
  void PreUpdateInternal(float deltaTime) override;
  bool CanSee() const { return m_cameraSystem && m_input; }

  const Ref<CameraSystem> m_cameraSystem;

private:
  /// The left stick of a touch screen. Null while the player uses a gamepad.
  const ILeftTouchControl* TouchStick() const;
  /// The opponent that the player is locked on to, or null.
  const Zanter::PawnProto* LockedTarget() const;
  /// Returns whether the skater is in a sprint that was started by a short press, and that the next press ends.
  bool SprintsUntilPress() const;
  void UpdateInputs();
  void ReadButtons();

  Engine::Input* const m_input;
  Device* const m_device;
  const Ref<ZanterInputManager> m_inputManager;
  const DataManager* const m_data;  // null in a world without options
  const float m_minimumMagnitude;
  AbilityButtons m_abilityButtons;
  bool m_hasTicked = false;  // since the devices were last read
  double m_lastMoved = 0;    // time at which the player last held the stick in a direction
};

/// The brain of the player's skater.
class BrainProtoClient final : public BrainClient {
public:
  /// Creates the brain. `skaters` are those that the player can lock on to.
  explicit BrainProtoClient(Zanter::PawnProto& pawn, const std::vector<Ref<ProtoNetworkComponent>>& skaters = {});

  bool m_OverrideUserInputs = false;  // ignores the input devices, so that only services write the command

private:
  void PreUpdateInternal(float deltaTime) override;
  void SetupBotMode() override { DeactivateService(BrainServiceID::PadControls); }
  void TearDownBotMode() override { ActivateService(BrainServiceID::PadControls); }
};

/// Creates the brain for the pawn that the player controls: a skater, who can lock on to the others, or a spectator's
/// drone.
std::unique_ptr<BrainClient> MakePlayersBrain(PawnBase& pawn,
                                              const std::vector<Ref<ProtoNetworkComponent>>& skaters = {});

}  // namespace Zanter
