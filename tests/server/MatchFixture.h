#pragma once
#include "server/Match.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "tests/common/ServerContent.h"

/// A match in the yard without a network, which uses the game's own content and rules and runs tick by tick. No skater
/// is spawned until `Begin`, so tests can change the records before.
class MatchFixture {
public:
  using Skater = Zanter::Server::Skater;
  using Character = Zanter::WeaponClass;

  /// Creates a match with nine bots.
  explicit MatchFixture(uint64_t seed = 1, Zanter::BotDifficulty difficulty = Zanter::BotDifficulty::Easy)
      : m_order{.m_Arena = "Map_Yard", .m_Difficulty = difficulty, .m_Seed = seed} {
    m_match.SetUp({});
  }
  /// Creates a match with only these skaters, which do what the test tells them to. The first is in team 0, the second
  /// in team 1, and so on.
  explicit MatchFixture(const std::vector<Character>& characters)
      : m_order{.m_Arena = "Map_Yard",
                .m_Players = std::vector<Zanter::Server::Seat>(characters.size()),
                .m_Bots = Zanter::BotSpawnMode::Disabled} {
    m_match.SetUp({});
    for (size_t i = 0; i < characters.size(); ++i) {
      Cast(i, characters[i]);
      Record(i).m_isReplacementBot = false;
    }
    Begin();
    Run(0.1f);
  }

  Zanter::SpawnInfoMessageData& Record(size_t index) { return *m_match.Pawns().Pawns()[index]; }
  void Cast(size_t index, Character character) {
    const Zanter::PawnUtils& tables = Simulation().Tables();
    Record(index).m_pawnDescriptorID = tables.ResolvePawnDescriptorID(tables.ResolveWeaponClass(character));
  }
  void Begin() { m_match.Begin(); }

  Zanter::Server::Simulation& Simulation() { return *m_match.GetSimulation(); }
  Zanter::Server::Fight& Fight() { return *m_match.GetFight(); }
  Skater& operator[](size_t index) { return Simulation().Skaters()[index]; }
  float Health(size_t index) { return (*this)[index].Pawn().GetAttributeValue(Zanter::GameplayAttributeType::Health); }
  void SetHealth(size_t index, float health) { (*this)[index].Abilities().Attributes().m_Health.m_Value = health; }
  bool Runs(size_t index, const std::string& ability) {
    return (*this)[index].Abilities().IsAbilityCurrentlyActive(
        m_content.Load<Zanter::BaseAbilityData>("Abilities/" + ability).Get());
  }

  void Tick() { m_match.Tick(++m_tick, m_phase); }
  void Run(float seconds) {
    for (int ticks = int(seconds * 60); ticks > 0; --ticks) Tick();
  }

  /// Teleports a skater, and makes them look at a point.
  void Place(size_t index, Engine::Vec3 position, Engine::Vec3 lookingAt) {
    const Engine::Vec3 view = (lookingAt - position - Engine::Vec3::Up * Skater::EyeHeight).Normalized();
    (*this)[index].Teleport(position, Engine::Quat::LookRotation({view.x, 0, view.z}));
    Zanter::ControlInputClass command;
    command.m_CameraForward = view;
    command.m_CameraUp = Engine::Vec3::Up;
    (*this)[index].Command(command);
    Tick();
  }
  /// Places two skaters that look at each other's chest.
  void Face(Engine::Vec3 first, Engine::Vec3 second) {
    const Engine::Vec3 chest{0, 1.2f, 0};
    Place(0, first, second + chest);
    Place(1, second, first + chest);
  }
  void Hold(size_t index, Zanter::ButtonType button, bool isDown = true) {
    (*this)[index].Pawn().m_ControlInput.SetButtonPressed(button, isDown);
  }
  void Press(size_t index, Zanter::ButtonType button, float seconds = 0.05f) {
    Hold(index, button);
    Run(seconds);
    Hold(index, button, false);
  }

  ServerContent m_content;
  const Zanter::ContentTables m_tables{m_content};
  const Zanter::Server::MatchOrder m_order;
  Zanter::Server::Match m_match{m_tables, m_order};
  Zanter::Server::GameModeState m_phase = Zanter::Server::GameModeState::InFight;
  int32_t m_tick = 100;
};
