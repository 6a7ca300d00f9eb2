#pragma once
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "shared/abilities/system/AbilityPools.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnUtils.h"
#include "shared/pawn/movement/AppliedMovementSystemHandler.h"

#include <map>

/// A skater on a wide floor as on a server: nothing is drawn, and a second has 60 ticks.
class SimulationFixture : public Zanter::ISimulationWorld {
public:
  virtual ~SimulationFixture() = default;
  SimulationFixture() {
    m_settings.m_DefaultMovementData.m_DisplacementType = Zanter::MovementPhaseData::DisplacementTypes::InputSight;
    Zanter::MovementPhaseData& movement = m_settings.m_DefaultMovementData;
    movement.m_UseUnfilteredInput = true;
    movement.m_Front = 6;
    movement.m_Right = movement.m_Left = 5;
    movement.m_Back = 4;
    m_descriptor.m_PawnSettings = &m_settings;
    m_time.m_tickDuration = m_time.TickInterval();
    Collision().Add({.m_shape = Engine::Shape::OfBox({200, 2, 200}), .m_position = {0, -1, 0}});
  }

  std::unique_ptr<Zanter::PawnProto> MakePawn(std::unique_ptr<Zanter::BaseMovementSystemHandler> movement =
                                                  std::make_unique<Zanter::AppliedMovementSystemHandler>(),
                                              const Zanter::SpawnInfoMessageData& spawnInfo = {}) {
    const Engine::Ref<Engine::Node> body = m_world.Create("Skater");
    body->Add<Engine::CharacterController>();
    auto pawn = std::make_unique<Zanter::PawnProto>(*this, *body, spawnInfo, m_descriptor, std::move(movement));
    pawn->ProtoBB().m_IsLocalPlayer = true;
    return pawn;
  }
  void Run(Zanter::PawnProto& pawn, int ticks) {
    for (; ticks > 0; --ticks, ++m_time.m_tick) pawn.OnCommandTickInterface(m_time);
  }

  const Zanter::GameTime& CommandTime() const override { return m_time; }
  double EngineTime() const override { return m_clock.Now(); }
  Zanter::PawnProto* FindPawn(uint32_t networkId) override {
    const auto found = m_pawns.find(networkId);
    return found == m_pawns.end() ? nullptr : found->second;
  }
  std::vector<Zanter::PawnProto*> Pawns() const override {
    std::vector<Zanter::PawnProto*> pawns;
    for (const auto& [id, pawn] : m_pawns) pawns.push_back(pawn);
    return pawns;
  }
  std::span<const Zanter::SkaterHistory::Skater> SolidSkaters(int32_t snapshotTick) const override {
    return m_skaterHistory.At(snapshotTick, m_time.m_tick);
  }
  Engine::CollisionWorld& Collision() override { return Engine::Physics::Of(m_world); }
  std::optional<Engine::Bounds> PlayableSpace() const override { return m_playableSpace; }
  const Zanter::PawnUtils& Tables() const override { return m_tables; }
  Zanter::AbilityPoolManager& Abilities() override { return m_abilities; }
  Zanter::AbilityParametersPoolManager& AbilityParameters() override { return m_abilityParameters; }

  Engine::SteppedClock m_clock;
  Engine::World m_world{m_clock};
  Zanter::GameTime m_time{60};
  std::optional<Engine::Bounds> m_playableSpace;
  Zanter::PawnSettings m_settings;
  Zanter::PawnDescriptor m_descriptor;
  Zanter::PawnUtils m_tables;
  Zanter::AbilityPoolManager m_abilities;  // has no pools until a test creates them
  Zanter::AbilityParametersPoolManager m_abilityParameters;
  Zanter::SkaterHistory m_skaterHistory;
  std::map<uint32_t, Zanter::PawnProto*> m_pawns;  // skaters that can be found by their id
};
