#pragma once
#include "base/core/ZanterBehaviourManager.h"
#include "client/game/input/brain/BrainClient.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/match/camera/CameraControllerBase.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/render/Camera.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/movement/NaiveReplicaMovementSystemHandler.h"
#include "tests/common/GameContent.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gtest/gtest.h>
#include <deque>

namespace Zanter {

/// A player on an empty floor, with the game's own key bindings and cameras and its first character.
class PlayerFixture : public testing::Test {
protected:
  PlayerFixture() {
    m_loop.Initialize();
    World& world = m_match.m_world;
    world.Provide(m_device);
    world.Provide(m_input);
    world.Create("Input")->Add<ZanterInputManager>();
    world.Adopt(m_content.Build("Templates/Arena/Cameras"));

    m_match.m_tables = PawnUtils(m_content, m_content.Load<GlobalConfigsAsset>("Global/GlobalConfigs"));
    const PawnDescriptor& descriptor = *m_match.m_tables.ResolveWeaponClass(WeaponClass::SwordAndShield);
    m_skater = world.Instantiate(descriptor.m_PawnTemplate)->Add<ProtoNetworkComponent>();
    m_skater->InitializePawn(m_match, {}, descriptor, std::make_unique<NaiveReplicaMovementSystemHandler>());
    m_skater->GiveControl(true);
    m_listenersBefore = EventBase::CountAll();
    m_skater->SetBrain(std::make_unique<BrainProtoClient>(*m_skater->PawnProto()));
  }
  ~PlayerFixture() override { m_loop.Teardown(); }

  void Frame(float seconds = 1.0f / 60) {
    m_match.m_clock.Advance(seconds);
    m_input.Update(m_match.m_clock.Now());
    m_match.m_world.Frame();
    m_loop.OnUpdate(seconds);
    m_loop.OnLateUpdate(seconds);
  }
  /// Plays an input script, starting in the next frame.
  void Play(std::string_view script) { m_input.AddSource(m_scripts.emplace_back(script)); }
  /// Moves a finger on the right side of the screen. At (0, 0), no finger touches the screen.
  void Drag(Vec2 finger, float seconds = 1.0f / 60) {
    m_input.WriteControl(InputActionIds::CustomController::CustomController0::RightRegionTouchPadX, finger.x);
    m_input.WriteControl(InputActionIds::CustomController::CustomController0::RightRegionTouchPadY, finger.y);
    Frame(seconds);
  }
  const ControlInputClass& Command() const { return m_skater->PawnProto()->m_ControlInput; }
  CameraSystem& Eyes() const { return *CameraSystem::InGame(); }
  void Run(float seconds) {
    for (; seconds > 0; seconds -= 1.0f / 60) Frame();
  }
  float Yaw() const { return ComputeCorrectedAngle(Eyes().m_CamTarget.m_rotation.ToEuler().y); }

  GameContent m_content;
  Device m_device;
  Input m_input{m_device, *m_content.Load<InputMap>(InputMap::File)};
  std::deque<InputScript> m_scripts;
  ZanterBehaviourManager m_loop;
  SimulationFixture m_match;
  Ref<ProtoNetworkComponent> m_skater;
  size_t m_listenersBefore = 0;
};

}  // namespace Zanter
