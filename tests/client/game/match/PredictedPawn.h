#pragma once
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gtest/gtest.h>

/// The client's own skater, which runs forward. `m_simulated` lists the ticks in which its brain was asked for a
/// command.
class PredictedPawn : public testing::Test {
protected:
  PredictedPawn() {
    const Engine::Ref<Engine::Node> body = m_match.m_world.Create("Skater");
    body->Add<Engine::CharacterController>();
    m_localPawn = body->Add<Zanter::ProtoNetworkComponent>();
    m_localPawn->InitializePawn(m_match, {}, m_match.m_descriptor,
                                std::make_unique<Zanter::AppliedMovementSystemHandler>());
    m_localPawn->GiveControl(true);
    m_localPawn->SetBrain(std::make_unique<Runner>(*m_localPawn->PawnProto(), m_simulated));
  }
  /// Returns the distance from the start, in metres.
  float DistanceCovered() const { return m_localPawn->GetNode().Position().z; }

  static constexpr float s_step = 0.1f;  // metres per tick, at 6 m/s
  SimulationFixture m_match;
  Engine::Ref<Zanter::ProtoNetworkComponent> m_localPawn;
  std::vector<int32_t> m_simulated;

private:
  struct Runner : Zanter::IPawnBrain {
    Runner(Zanter::PawnProto& pawn, std::vector<int32_t>& ticks) : m_pawn(pawn), m_ticks(ticks) {}
    void OnUpdate(float) override {}
    void OnCommandTick(const Zanter::GameTime& time) override {
      m_pawn.m_ControlInput.m_RawInput = {0, 1};
      m_ticks.push_back(time.m_tick);
    }
    Zanter::PawnProto& m_pawn;
    std::vector<int32_t>& m_ticks;
  };
};
