#include "base/core/ZanterBehaviourManagerWrapper.h"
#include "engine/app/TestApp.h"
#include "engine/physics/Collider.h"
#include "engine/type/Types.h"
#include "shared/SharedTypes.h"
#include "shared/abilities/combat/AttackCollisionComponent.h"
#include "tests/common/WrittenContent.h"
#include "tests/shared/abilities/AbilityFixture.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

struct WeaponColliderTest : testing::Test {
  WeaponColliderTest() {
    AddSharedTypes(g_types);
    m_world.AddScene("Stage", std::make_unique<Node>("Stage"));
    m_world.Create("Loop")->Add<ZanterBehaviourManagerWrapper>();
  }
  /// Creates the collider from the item in a hand, as for a skater.
  AttackCollisionComponent& MakeBlade(const std::string& components) {
    const Ref<WeaponCollider> item = m_world.Create("Item")->Add<WeaponCollider>();
    item->m_ObjectCollider =
        m_written.Write<Node>(R"({ "layer": "Player", "components": [ { "type": "Trigger" }, )" + components + "] }");
    m_app.RunFrames(1);
    return *item->GetAttackCollisionComponent(7);
  }

  TestApp m_app;
  World& m_world = m_app.GetWorld();
  WrittenContent m_written{m_app.GetContent()};
};

TEST_F(WeaponColliderTest, ReportsContactsOnlyWhileActiveWithItsCurrentSize) {
  m_world.Instantiate(m_written.Write<Node>(  // a post at a distance of 0.6 m
      R"({ "layer": "World", "position": [1.1, 0, 0], "components": [ { "type": "BoxCollider" } ] })"));
  for (const bool reportsStaying : {false, true}) {
    AttackCollisionComponent& blade = MakeBlade(Format(R"({{ "type": "SphereCollider", "isTrigger": true }},
            {{ "type": "AttackCollisionComponent", "IsTriggerStayActive": {0} }})",
                                                       reportsStaying ? "true" : "false"));
    int touches = 0;
    const AttackCollisionComponent::TriggerHandler count = Bind(this, [&](Collider&) { ++touches; });
    const auto touchesInAWhile = [&] {
      touches = 0;
      m_app.RunFrames(10);
      return Min(touches, 3);
    };
    blade.Activate(count, {}, {}, 0.2f);
    EXPECT_EQ(touchesInAWhile(), reportsStaying ? 3 : 1);
    blade.Deactivate();
    EXPECT_EQ(touchesInAWhile(), 0);
    blade.Activate(count);
    EXPECT_EQ(touchesInAWhile(), 0) << "it has its own size again";
    blade.Deactivate();
  }
}

TEST_F(WeaponColliderTest, ACollisionPhaseSwitchesAndReshapesTheColliderOfItsHand) {
  AttackCollisionComponent& blade =
      MakeBlade(R"({ "type": "BoxCollider", "size": [1, 1, 2] }, { "type": "AttackCollisionComponent" })");
  const auto& box = dynamic_cast<BoxCollider&>(*blade.Collider());
  AbilityFixture skater(AbilityFixture::Role::Server);
  skater.m_pawn->ProtoBB().m_LeftHandItemAttackCollision = &blade;
  BasicAbilityData& bash = skater.MakeAbility(8);
  const auto addPhase = [&](WeaponAnchors hand, int from, int to) -> CollisionPhaseData& {
    return bash.m_PhaseDataContainer.m_CollisionPhaseData.emplace_back(
        CollisionPhaseData{{false, {AbilityFixture::Ticks(from), AbilityFixture::Ticks(to)}}, hand});
  };
  addPhase(WeaponAnchors::RightAnchor, 0, 2);
  CollisionPhaseData& longer = addPhase(WeaponAnchors::LeftAnchor, 2, 4);
  longer.m_IsOverridingCollider = true;
  longer.m_ColliderSizeModifier = {0, 0, 3};
  addPhase(WeaponAnchors::LeftAnchor, 4, 5);
  addPhase(WeaponAnchors::LeftAnchor, 6, 20);

  skater.Start(bash);
  std::string lengths;  // one character for each tick
  for (int tick = 0; tick < 10; ++tick) {
    skater.Tick();
    lengths += box.IsEnabled() ? Format("{0}", int(box.Size().z)) : ".";
  }
  EXPECT_EQ(lengths, ".552.22...");
}

}  // namespace
