#include "client/game/abilities/projectiles/NetworkedTemplatePoolManager.h"
#include "client/game/abilities/projectiles/ProjectileKinds.h"
#include "client/game/abilities/projectiles/ProjectilePoolManager.h"
#include "engine/particles/Particles.h"
#include "engine/physics/Collider.h"
#include "shared/abilities/data/ProjectileData.h"
#include "tests/common/GameContent.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

/// One projectile slot of each kind, which receives its states from the tests. Pawn 1 exists. All visuals record their
/// events.
struct ProjectilesTest : testing::Test, IProjectileHost {
  ProjectilesTest() {
    const Ref<Node> original = m_content.Load<Node>("Templates/Projectiles/RockWall");
    RuntimeNetworkedTemplatePoolSettings visuals;
    for (const auto id : {NetworkedTemplatePoolID::ArcherTrap, NetworkedTemplatePoolID::RockWall,
                          NetworkedTemplatePoolID::Flask, NetworkedTemplatePoolID::SwordThrow}) {
      visuals.m_RuntimePoolDefinitions[size_t(id)] = {id, {}, original, {1, 1}};
    }
    m_visuals.InitializePools(m_match.m_world, visuals);
    Ref<Component> any;
    const auto handle = m_visuals.RequestNetworkedTemplate(NetworkedTemplatePoolID::Flask, any);
    m_container = any->GetNode().Parent();
    m_visuals.ReturnToPool(handle);
    for (const auto& visual : Container().FindAll<BaseProjectileAudioVisualComponent>()) {
      visual->m_Played.Add(
          Bind(this, [this](ProjectileEventType event, PawnProto*) { m_events += Format("{0} ", event); }));
    }
    RuntimeProjectilePoolSettings sizes({});
    sizes.m_RuntimePoolSizes.fill({1, 0});
    m_pools.InitializePools(*this, sizes);
  }

  void RegisterNetworkObject(INetworkedState& state) override { m_slots.push_back(state.CreateStateSerializer()); }
  PawnProto* GetPawnProtoFromNetworkID(uint32_t id) const override { return id == 1 ? m_owner.get() : nullptr; }
  Zanter::NetworkedTemplatePoolManager& NetworkedTemplatePoolManager() override { return m_visuals; }

  Node& Container() const { return *m_container; }
  /// Returns false if the bytes are invalid.
  bool Receive(ProjectilePoolID kind, Bytes bytes) {
    m_reader.Unpack(bytes);
    m_slots[size_t(kind)]->Serialize(m_reader, ++m_time.m_tick);
    if (auto* slot = dynamic_cast<IInterpolatedNetworkedStateSerializer*>(m_slots[size_t(kind)].get()))
      slot->Interpolate(m_time);
    return !m_reader.HasOverrun();
  }
  void Receive(ProjectilePoolID kind, INetworkedState& state) {
    Buffer bytes;
    state.Write(bytes, m_writer);
    EXPECT_TRUE(Receive(kind, bytes));
  }

  GameContent m_content;
  SimulationFixture m_match;
  std::unique_ptr<PawnProto> m_owner = m_match.MakePawn();
  Zanter::NetworkedTemplatePoolManager m_visuals;
  Ref<Node> m_container;  // parent of all visuals
  ProjectilePoolManager m_pools;
  std::vector<std::unique_ptr<INetworkedStateSerializer>> m_slots;  // one slot for each kind
  ZanterPacketWriter m_writer{10};
  ZanterPacketReader m_reader{10};
  GameTime m_time{60};
  std::string m_events;
};

TEST_F(ProjectilesTest, AnAreaPlaysTheEffectOfEachChangeOnce) {
  using enum AoEZoneState;
  const struct {
    std::vector<AoEZoneState> m_states;
    uint32_t m_owner;
    const char* m_events;
  } cases[] = {
      {{Arming, Arming, Active, Active, Triggered}, 1, "OnStart Looping EventTriggered "},
      {{Arming, Triggered}, 1, "OnStart Looping EventTriggered "},
      {{Active, TimedOut, TimedOut}, 1, "OnStart Looping OnEnd "},
      {{Arming, Arming}, 7, "OnStart OnStart "},  // the owner doesn't exist yet
  };
  for (const auto& each : cases) {
    AoEZoneProjectileMessageData state;
    state.m_IsActive = true;
    state.m_PoolID = NetworkedTemplatePoolID::ArcherTrap;
    state.m_OwnerNetworkID = each.m_owner;
    for (const AoEZoneState next : each.m_states) {
      state.m_CurrentAoEZoneState = next;
      Receive(ProjectilePoolID::AoEZone, state);
    }
    state.m_IsActive = false;
    Receive(ProjectilePoolID::AoEZone, state);
    EXPECT_EQ(std::exchange(m_events, ""), each.m_events);
  }
}

TEST_F(ProjectilesTest, AWallIsSolidUntilItTimesOutOrGoes) {
  const auto isSolid = [&] { return m_match.Collision().Raycast({{0, 6, -3}, Vec3::Forward}, 6).has_value(); };
  PlaceableObjectProjectileMessageData state;
  state.m_IsActive = true;
  state.m_PoolID = NetworkedTemplatePoolID::RockWall;
  state.m_Position = {0, 5, 0};
  using enum PlaceableObjectState;
  for (const PlaceableObjectState next : {Intro, Active, Outro, TimeOut}) {
    state.m_CurrentPlaceableObjectState = next;
    Receive(ProjectilePoolID::PlaceableObject, state);
    EXPECT_EQ(isSolid(), next != TimeOut);
  }
  EXPECT_EQ(m_events, "OnStart Looping OnEnd ");

  state.m_CurrentPlaceableObjectState = Active;
  for (const bool isActive : {false, true, false}) {
    state.m_IsActive = isActive;
    Receive(ProjectilePoolID::PlaceableObject, state);
  }
  Ref<Component> marker;
  m_visuals.RequestNetworkedTemplate(NetworkedTemplatePoolID::RockWall, marker);
  marker->GetNode().SetActive(true);
  EXPECT_FALSE(isSolid());
}

TEST_F(ProjectilesTest, TheDustOfAWallSettlesBeforeTheWallIsRemoved) {
  const auto wall = m_content.Load<PlaceableObjectProjectileData>("Data/rockwall");
  const Ref<Particles> dust = m_content.Load<Node>("Templates/Effects/Dust")->Find<Particles>();
  EXPECT_GT(wall->m_StartOutroTime + wall->m_DeactivateCollision, dust->m_duration + dust->m_lifetime.y);
}

/// Hostile states combine any visual with any kind, name owners that don't exist, come in any order and are truncated.
TEST_F(ProjectilesTest, InvalidStatesAreHarmlessAndLeaveNothingBehind) {
  const auto shown = [&] {
    return std::ranges::count_if(Container().Children(), [](const auto& visual) { return visual->IsSwitchedOn(); });
  };
  const LogCapture log;
  Random random;
  int refused = 0;
  ptrdiff_t mostShown = 0;
  for (int i = 0; i < 20'000; ++i) {
    Buffer bytes(size_t(random.Int(1, 60)));
    for (uint8_t& byte : bytes) byte = uint8_t(random.Bits());
    const auto kind = ProjectilePoolID(random.Int(0, int(ProjectilePoolCount)));
    const ptrdiff_t before = shown();
    const bool isPlain = kind != ProjectilePoolID::Simple && kind != ProjectilePoolID::Boomerang;
    m_events.clear();
    if (!Receive(kind, bytes) && isPlain) {
      ++refused;
      ASSERT_TRUE(shown() == before && m_events.empty());
    }
    mostShown = std::max(mostShown, shown());
  }
  EXPECT_GT(refused, 100);
  EXPECT_TRUE(mostShown > 1 && mostShown <= ptrdiff_t(ProjectilePoolCount));
  for (size_t kind = 0; kind < 2 * ProjectilePoolCount; ++kind) Receive(ProjectilePoolID(kind / 2), Buffer(60, 0));
  EXPECT_EQ(shown(), 0);
}

TEST(ProjectilePoolsTest, SizesAreAddedUpUnlessACharacterHasNoPools) {
  ProjectilePoolSettings two, three;
  two.m_ProjectilePoolDefinitions = {{ProjectilePoolID::Simple, {4, 2}}, {ProjectilePoolID::Invalid, {9, 9}}};
  three.m_ProjectilePoolDefinitions = {{ProjectilePoolID::Simple, {4, 3}}};
  PawnSettings first, second, lacking;
  first.m_ProjectilePoolSettings = &two;
  second.m_ProjectilePoolSettings = &three;
  const LogCapture log;
  const PawnSettings* players[] = {&first, nullptr, &second, &lacking, &first};
  const PoolSize size = RuntimeProjectilePoolSettings(players).m_RuntimePoolSizes[0];
  EXPECT_EQ(std::pair(size.InitialSize(), size.ReallocAmount()), std::pair(8, 3));
  EXPECT_THAT(log.Lines(), testing::HasSubstr("No ProjectilePoolSettings"));
  EXPECT_EQ(ProjectileNetworkId(ProjectilePoolID::AoEZone, 7), TypeSafeID<INetworkedState>("AoEZoneProjectile7"));
}

}  // namespace
