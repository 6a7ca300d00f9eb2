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

/// Turns what the player does with keys, pad and fingers into commands. The stick counts as seen through the in-game
/// camera, so an arena without one gives neutral commands.
class BrainClient : public BrainBase {
public:
  BrainClient(PawnBase& pawn, World& world);
  ~BrainClient() override;

  Engine::Input& InputPlayer() const { return *m_input; }
  Ref<ZanterInputManager> InputManager() const { return m_inputManager; }
  bool IsGamepadActive() const;
  /// For a press that counts once. It stays until a tick has taken it, as not every frame has one.
  void Press(ButtonType button, bool wentDown);

  /// The mouse goes with the keyboard, unless it is disabled. While it works, its cursor is hidden and held in place.
  void ToggleEnableKeyboard(bool enabled, bool disableMouse);
  /// Whether the player may steer while another program has the focus.
  void ToggleControlGameWithFocus(bool enabled);

  // Up to date in every frame, for whoever gives them actions.
  ComboButton m_GhostCombo, m_FreeCameraRightStickCombo, m_FreeCameraLeftStickCombo, m_FreeCameraMoveSpeed;

protected:
  void PreUpdateInternal(float deltaTime) override;
  void CommandTickInternal(const GameTime&) override { m_hasTicked = true; }
  bool CanSee() const { return m_cameraSystem && m_input; }

  const Ref<CameraSystem> m_cameraSystem;

private:
  /// What the player does with the left stick of a touch screen. None while he plays with a pad.
  const ILeftTouchControl* TouchStick() const;
  /// The rival whom the player is locked on to. None without a lock.
  const Zanter::PawnProto* LockedTarget() const;
  void UpdateInputs();
  void ReadButtons();

  Engine::Input* const m_input;
  Device* const m_device;
  const Ref<ZanterInputManager> m_inputManager;
  const DataManager* const m_data;  // null in a world without options
  const float m_minimumMagnitude;
  AbilityButtons m_abilityButtons;
  bool m_hasTicked = false;  // since the devices were read
};

/// The brain of the player's skater.
class BrainProtoClient final : public BrainClient {
public:
  /// The player can lock on those skaters.
  explicit BrainProtoClient(Zanter::PawnProto& pawn, const std::vector<Ref<ProtoNetworkComponent>>& skaters = {});

  bool m_OverrideUserInputs = false;  // the devices don't count, only what services write

private:
  void PreUpdateInternal(float deltaTime) override;
  void SetupBotMode() override { DeactivateService(BrainServiceID::PadControls); }
  void TearDownBotMode() override { ActivateService(BrainServiceID::PadControls); }
};

/// Creates the brain for the pawn that the player steers: a skater, who can lock on the others, or a spectator's drone.
std::unique_ptr<BrainClient> MakePlayersBrain(PawnBase& pawn,
                                              const std::vector<Ref<ProtoNetworkComponent>>& skaters = {});

}  // namespace Zanter
