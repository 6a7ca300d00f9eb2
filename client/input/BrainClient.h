#pragma once
#include "client/input/BrainBase.h"
#include "engine/object/Object.h"

namespace Engine {
class Input;
class World;
}  // namespace Engine

namespace Zanter {

class CameraSystem;
class ILeftTouchControl;
class ZanterInputManager;

/// Turns what the player does with keys, pad and fingers into commands. The stick counts as seen through the in-game
/// camera, so an arena without one gives neutral commands.
class BrainClient : public BrainBase {
public:
  BrainClient(PawnBase& pawn, World& world);
  ~BrainClient() override;

  Engine::Input& Input() const { return *m_input; }
  bool IsGamepadActive() const;
  /// For a press that counts once. It stays until a tick has taken it, as not every frame has one.
  void Press(ButtonType button, bool wentDown);

protected:
  void PreUpdateInternal(float deltaTime) override;
  void CommandTickInternal(const GameTime&) override { m_hasTicked = true; }
  bool CanSee() const { return m_cameraSystem && m_input; }

  const Ref<CameraSystem> m_cameraSystem;

private:
  /// What the player does with the left stick of a touch screen. None while he plays with a pad.
  const ILeftTouchControl* TouchStick() const;
  void UpdateInputs();
  void ReadButtons();
  void ToggleEnableKeyboard(World& world, bool enabled);

  Engine::Input* const m_input;
  const Ref<ZanterInputManager> m_inputManager;
  bool m_hasTicked = false;  // since the devices were read
};

/// The brain of the player's skater.
class BrainProtoClient final : public BrainClient {
public:
  explicit BrainProtoClient(Zanter::PawnProto& pawn);

private:
  void PreUpdateInternal(float deltaTime) override;
  void SetupBotMode() override { DeactivateService(BrainServiceID::PadControls); }
  void TearDownBotMode() override { ActivateService(BrainServiceID::PadControls); }
};

}  // namespace Zanter
