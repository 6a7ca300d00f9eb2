// Runs the player's own pawn on the client and on the server with the same commands.
#include "base/utils/LayerInfo.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavigationMesh.h"
#include "shared/pawn/prediction/PawnPrediction.h"
#include "tests/common/ServerContent.h"
#include "tests/shared/abilities/AbilityFixture.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// The state of a pawn that a rollback must not change.
struct Situation {
  explicit Situation(const AbilityFixture& end) : m_position(end.m_pawn->GetNode().Position()) {
    const AbilitySystemHandler& system = end.System();
    m_text = Format("stamina {0:f2} mana {1:f2} tags {2}", end.Stamina(), system.Attributes().m_Mana.Value(),
                    uint32_t(system.CurrentAbilityTags()));
    system.ForEachActiveAbility([&](const BaseAbility& ability) {
      m_text += Format(", {0} since {1} in {2} for {3:f3}", ability.AbilityData()->Name(), ability.StartTick(),
                       ability.AbilityState().m_CurrentPhaseContainerIndex, ability.ContainerTime());
    });
    for (const auto& entry : end.m_pawn->Settings().m_AbilityLaunchTable->m_LaunchEntries) {
      float left = 0;
      if (system.IsAbilityOnCooldown(entry.m_AbilityData.Get(), left)) m_cooldowns += Format("{0} ", left);
    }
  }
  bool IsLike(const Situation& other) const {
    return m_text == other.m_text && Distance(m_position, other.m_position) < 0.01f;
  }

  Vec3 m_position;
  std::string m_text, m_cooldowns;
};

/// A client and a server. Each state from the server reaches the client `delay` ticks later.
class BothEnds {
public:
  BothEnds(const PawnUtils& tables, const NavigationMesh& ground, WeaponClass character, int delay)
      : m_server(AbilityFixture::Role::Server, tables, character),
        m_client(AbilityFixture::Role::Predicted, tables, character),
        m_delay(delay),
        m_random(uint64_t(delay)) {
    for (AbilityFixture* end : {&m_server, &m_client}) {
      end->Collision().Add(
          {.m_shape = Shape::OfBox({200, 2, 200}), .m_position = {0, -1, 0}, .m_layer = LayerInfo::WorldLayerID});
      end->m_navigation = &ground;  // without a place to teleport to, the server would undo the cooldown
    }
    m_client.m_pawn->m_ControlInput.m_CameraOffset = {0, 1.6f, 0};  // a teleport along the floor would end anywhere
    for (const auto& entry : m_client.m_pawn->Settings().m_AbilityLaunchTable->m_LaunchEntries) {
      const BaseAbilityData* data = entry.m_AbilityData.Get();
      if (!m_reportedRuns.try_emplace(data).second) continue;
      m_client.System().EventMap().RegisterAbilityStatusCallback(
          data, Bind(this, [this, data](AbilityStatus status) {
            m_reportedRuns[data] += status == AbilityStatus::Running ? 1 : status == AbilityStatus::Stopped ? -1 : 0;
          }));
    }
  }

  void Tick() {
    const int32_t tick = m_client.m_time.m_tick, seenTick = tick - 1 - m_delay;
    ChooseCommand();
    AddRival(m_server, tick - 1);
    AddRival(m_client, seenTick);
    m_prediction.StoreCommand(tick, std::max(seenTick, 0));
    m_server.m_pawn->m_ControlInput = m_client.m_pawn->m_ControlInput;
    m_server.Tick();
    m_client.Tick();
    m_prediction.StorePredictedState(tick);

    ProtoStateLocalMessageData& record = m_records.emplace_back(m_server.Record());
    record.m_Unreplicated = {};
    for (AbilityMessageData& ability : record.m_Abilities) {
      if (ability.IsEmpty()) continue;
      const AbilityMessageData told = ability;
      BaseAbilityStateMessageData& state =
          *ability.SetAbility(told.m_AbilityID, m_server.m_tables.ResolveAbility(told.m_AbilityID)->GetPoolID());
      told.AbilityStateData()->CopyTo(state);
      state.m_PendingInputs = 0;
    }
    if (tick > m_delay) Load({});
  }
  /// Goes back to the newest tick that the client has received from the server, and simulates all ticks up to the
  /// current one again.
  void RollBack() {
    PawnPredictionContext rollback;
    rollback.ReportRollback();
    GameTime& time = m_client.m_time;
    const int32_t now = time.m_tick, serverTick = now - 1 - m_delay;
    m_prediction.CompleteServerState(m_records[size_t(serverTick - 1)], serverTick);
    time.m_tick = serverTick;
    Load(rollback);
    while (++time.m_tick < now) m_prediction.Resimulate(time);
    m_prediction.RemoveOldPredictedTicks(serverTick);
  }

  /// Returns true if the listeners have received one event for each start and stop of an ability.
  bool IsEveryRunReported() const {
    return std::ranges::all_of(m_reportedRuns, [&](const auto& told) {
      int runs = 0;
      m_client.System().ForEachActiveAbility([&](const BaseAbility& one) { runs += one.AbilityData() == told.first; });
      return runs == told.second;
    });
  }

  AbilityFixture m_server, m_client;

private:
  void Load(const PawnPredictionContext& prediction) {
    const size_t index = m_records.size() - 1 - size_t(m_delay);
    m_client.m_pawn->LoadProtoState(m_records[index], int32_t(index) + 1, prediction);
  }
  /// Adds a snapshot in which somebody stands so near to the skater that both are pushed apart.
  void AddRival(AbilityFixture& end, int32_t snapshotTick) const {
    if (snapshotTick < 1) return;
    const Vec3 aside = Quat::AngleAxis(5 * float(snapshotTick), Vec3::Up) * Vec3{0.5f, 0, 0};
    const Vec3 place = m_records[size_t(snapshotTick) - 1].m_CommonStateData.m_Position;
    end.m_skaterHistory.Add(snapshotTick, {7, place + aside});
  }
  void ChooseCommand() {
    using enum ButtonType;
    ControlInputClass& command = m_client.m_pawn->m_ControlInput;
    for (const ButtonType button : {Attack, Block, Dodge, Sprint, Power1, Power2, Power3, CancelPrimaryAbility}) {
      const bool isDown = command.IsButtonPressed(button);
      const float chance = isDown ? 0.06f : button == CancelPrimaryAbility ? 0.002f : 0.01f;
      if (m_random.Float() < chance) command.SetButtonPressed(button, !isDown);
    }
    if (m_random.Float() < 0.05f) command.m_RawInput = {m_random.Float() * 2 - 1, m_random.Float() * 2 - 1};
    if (m_random.Float() < 0.05f) {
      command.m_CameraForward = Quat::FromEuler(0, m_random.Float() * 360, 0) * Vec3::Forward;
    }
  }

  const int m_delay;
  Random m_random;
  PawnPrediction m_prediction{*m_client.m_pawn};
  std::vector<ProtoStateLocalMessageData> m_records;  // states of the server, starting with the first tick
  std::map<const BaseAbilityData*, int> m_reportedRuns;
};

struct RollbackTest : testing::Test {
  static constexpr std::array Characters{WeaponClass::SwordAndShield, WeaponClass::Archer, WeaponClass::LongSword,
                                         WeaponClass::Alchemist};

  ServerContent m_content;
  const PawnUtils m_tables = GameTables(m_content);
  AbilityFixture m_place{AbilityFixture::Role::Remote};
  const NavigationMesh m_ground{m_place.Collision(), {{-100, -1, -100}, {100, 4, 100}}, CharacterCapsule()};
};

/// The rule must hold for any input of the player between the two ticks.
TEST_F(RollbackTest, ARollbackToAnIdenticalStateChangesNothing) {
  for (const WeaponClass character : Characters) {
    for (const int delay : {8, 40, 119}) {
      BothEnds ends(m_tables, m_ground, character, delay);
      int compared = 0;
      for (int tick = 1; tick < 1000; ++tick) {
        ends.Tick();
        if (tick < 130 || tick % 5) continue;
        const Situation before(ends.m_client);
        // Cooldowns aren't compared, because the client learns about them later.
        const bool isRight = before.IsLike(Situation(ends.m_server));
        ends.RollBack();
        const Situation after(ends.m_client);
        ASSERT_TRUE(ends.IsEveryRunReported()) << NameOf(character) << " " << delay << " ticks before " << tick;
        if (!isRight) continue;
        ++compared;
        ASSERT_TRUE(after.IsLike(before)) << NameOf(character) << " " << delay << " ticks before " << tick << ":\n"
                                          << before.m_text << "\n"
                                          << after.m_text;
        ASSERT_EQ(after.m_cooldowns, before.m_cooldowns);
      }
      EXPECT_GT(compared, 100) << NameOf(character) << " " << delay;
    }
  }
}

/// In particular, the player's next ability starts in the same tick on both ends.
TEST_F(RollbackTest, AHitByAnArrowIsOneCorrection) {
  constexpr int delay = 6;
  const auto reaction = m_content.Load<BaseAbilityData>("Abilities/hitprojectile");
  for (const WeaponClass character : Characters) {
    BothEnds ends(m_tables, m_ground, character, delay);
    int compared = 0;
    for (int hit = 0; hit < 120; ++hit) {
      for (int tick = 0; tick < 17; ++tick) ends.Tick();
      const bool isRight = Situation(ends.m_client).IsLike(Situation(ends.m_server));
      ends.m_server.System().StartAbility(reaction.Get());
      for (int tick = 0; tick < delay + 2; ++tick) ends.Tick();
      ends.RollBack();
      if (!isRight) continue;
      ++compared;
      const Situation client(ends.m_client), server(ends.m_server);
      EXPECT_TRUE(client.IsLike(server)) << NameOf(character) << ":\n" << client.m_text << "\n" << server.m_text;
    }
    EXPECT_GT(compared, 60) << NameOf(character);
  }
}

}  // namespace
