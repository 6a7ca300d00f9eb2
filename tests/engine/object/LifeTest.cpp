#include "engine/log/Log.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

#include <map>

using namespace Engine;

namespace {

/// Records its callbacks. In one of them, it does what the test has defined in `m_acts`.
class Spy : public Component {
public:
  Spy(std::string name, std::string* trace) : m_name(std::move(name)), m_trace(trace) {}
  std::map<char, std::function<void(Spy&)>> m_acts;
  const std::string m_name;

private:
  void Record(char what) {
    *m_trace += m_name + what + " ";
    if (const auto act = m_acts.find(what); act != m_acts.end()) std::exchange(act->second, [](Spy&) {})(*this);
  }
  void WhenWoken() override { Record('w'); }
  void WhenEnabled() override { Record('o'); }
  void WhenStarted() override { Record('s'); }
  void EachStep() override { Record('t'); }
  void EachFrame() override { Record('f'); }
  void EachLateFrame() override { Record('l'); }
  void WhenDisabled() override { Record('d'); }
  void WhenDestroyed() override { Record('e'); }

  std::string* m_trace;
};

/// When its node is moved, moves it on to a goal.
class Wanderer : public Component {
public:
  Ref<Node> m_goal;

private:
  void WhenMoved() override {
    if (m_goal) GetNode().SetParent(*std::exchange(m_goal, {}));
  }
};

/// A node with the components a and b, and a child node with the component k.
struct LifeTest : testing::Test {
  std::string m_trace;
  SteppedClock m_clock;
  World m_world{m_clock};

  void Frame(double seconds = 1.0 / 60) {
    m_clock.Advance(seconds);
    m_world.Frame();
  }
  std::string Take() { return std::exchange(m_trace, {}); }
  std::unique_ptr<Node> Tree(std::function<void(Spy&)> act = {}, char when = 0) {
    auto tree = std::make_unique<Node>("Tree");
    tree->Add<Spy>("a", &m_trace);
    Spy* b = tree->Add<Spy>("b", &m_trace);
    if (act) b->m_acts[when] = act;
    tree->AddChild("Kid")->Add<Spy>("k", &m_trace);
    return tree;
  }
};

// The trace has four sections: the tree is added to the world | runs a frame | is deactivated | is destroyed. In the
// callback `when`, b does `act`. Letters: w woken, o enabled, s started, t fixed step, f frame, l late frame, d
// disabled, e destroyed.
const struct {
  char when;
  const char *act, *trace;
} Lives[] = {
    // clang-format off
    {'w', "create", "aw ao bw nw no bo kw ko | as ns bs ks at nt bt kt af nf bf kf al nl bl kl | nd kd bd ad | ke ne ae be"},
    {'w', "disable", "aw ao bw kw ko | as ks at kt af kf al kl | kd ad | ke ae be"},
    {'w', "switch", "aw ao bw ad | | | ae be"},
    {'w', "destroy", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl kd bd ad ke ae be | |"},
    {'w', "destroy now", "aw ao bw ad ae be | | |"},
    {'w', "throw", "aw ao bw kw ko | as ks at kt af kf al kl | kd ad | ke ae be"},
    {'o', "create", "aw ao bw bo nw no kw ko | as bs ns ks at bt nt kt af bf nf kf al bl nl kl | nd kd bd ad | ke ne ae be"},
    {'o', "disable", "aw ao bw bo bd kw ko | as ks at kt af kf al kl | kd ad | ke ae be"},
    {'o', "switch", "aw ao bw bo bd ad | | | ae be"},
    {'o', "destroy", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl kd bd ad ke ae be | |"},
    {'o', "destroy now", "aw ao bw bo bd ad ae be | | |"},
    {'o', "throw", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'s', "create", "aw ao bw bo kw ko | as bs nw no ks at bt kt ns af bf kf nf al bl kl nl | nd kd bd ad | ke ne ae be"},
    {'s', "disable", "aw ao bw bo kw ko | as bs bd ks at kt af kf al kl | kd ad | ke ae be"},
    {'s', "switch", "aw ao bw bo kw ko | as bs kd bd ad | | ke ae be"},
    {'s', "destroy", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl kd bd ad ke ae be | |"},
    {'s', "destroy now", "aw ao bw bo kw ko | as bs kd bd ad ke ae be | |"},
    {'s', "throw", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'t', "create", "aw ao bw bo kw ko | as bs ks at bt nw no kt ns af bf kf nf al bl kl nl | nd kd bd ad | ke ne ae be"},
    {'t', "disable", "aw ao bw bo kw ko | as bs ks at bt bd kt af kf al kl | kd ad | ke ae be"},
    {'t', "switch", "aw ao bw bo kw ko | as bs ks at bt kd bd ad | | ke ae be"},
    {'t', "destroy", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl kd bd ad ke ae be | |"},
    {'t', "destroy now", "aw ao bw bo kw ko | as bs ks at bt kd bd ad ke ae be | |"},
    {'t', "throw", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'f', "create", "aw ao bw bo kw ko | as bs ks at bt kt af bf nw no kf al bl kl ns | nd kd bd ad | ke ne ae be"},
    {'f', "disable", "aw ao bw bo kw ko | as bs ks at bt kt af bf bd kf al kl | kd ad | ke ae be"},
    {'f', "switch", "aw ao bw bo kw ko | as bs ks at bt kt af bf kd bd ad | | ke ae be"},
    {'f', "destroy", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl kd bd ad ke ae be | |"},
    {'f', "destroy now", "aw ao bw bo kw ko | as bs ks at bt kt af bf kd bd ad ke ae be | |"},
    {'f', "throw", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'l', "create", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl nw no kl ns | nd kd bd ad | ke ne ae be"},
    {'l', "disable", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl bd kl | kd ad | ke ae be"},
    {'l', "switch", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kd bd ad | | ke ae be"},
    {'l', "destroy", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl kd bd ad ke ae be | |"},
    {'l', "destroy now", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kd bd ad ke ae be | |"},
    {'l', "throw", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'d', "create", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'d', "disable", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'d', "switch", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'d', "destroy", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'d', "destroy now", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad ke ae be |"},
    {'d', "throw", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'e', "create", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'e', "disable", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'e', "switch", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'e', "destroy", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'e', "destroy now", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    {'e', "throw", "aw ao bw bo kw ko | as bs ks at bt kt af bf kf al bl kl | kd bd ad | ke ae be"},
    // clang-format on
};

TEST_F(LifeTest, CallbacksMayCreateEnableDestroyAndThrow) {
  const std::map<std::string, std::function<void(Spy&)>> acts = {
      {"create", [this](Spy& s) { s.GetNode().AddChild("New")->Add<Spy>("n", &m_trace); }},
      {"disable", [](Spy& s) { s.SetEnabled(false); }},
      {"switch", [](Spy& s) { s.GetNode().SetActive(false); }},
      {"destroy", [](Spy& s) { Destroy(s.GetNode()); }},
      {"destroy now", [](Spy& s) { DestroyNow(s.GetNode()); }},
      {"throw", [](Spy&) { throw std::runtime_error("expected by this test"); }},
  };
  Frame();
  for (const auto& [when, act, trace] : Lives) {
    const Ref<Node> node = m_world.Adopt(Tree(acts.at(act), when));
    m_trace += "| ";
    Frame();
    m_trace += "| ";
    if (node) node->SetActive(false);
    m_trace += "| ";
    DestroyNow(node);
    m_trace.pop_back();
    EXPECT_EQ(Take(), trace) << "b does '" << act << "' in " << when;
    EXPECT_FALSE(node);
  }
}

TEST_F(LifeTest, ComponentIsDisabledBeforeAnotherOneDestroysIt) {
  std::unique_ptr<Node> tree = Tree();
  const Ref<Component> b = tree->Components()[1].get();
  tree->Child("Kid")->Find<Spy>()->m_acts['d'] = [&](Spy&) { DestroyNow(b); };
  const Ref<Node> node = m_world.Adopt(std::move(tree));
  Frame();
  Take();
  node->SetActive(false);
  Frame();
  EXPECT_EQ(Take(), "kd bd be ad ");
}

TEST_F(LifeTest, ListenersMayDestroyAComponentThatIsBeingDisabled) {
  const Ref<Node> node = m_world.Adopt(Tree());
  m_world.ComponentDisabling().Add(Bind(this, [&](Component&) { DestroyNow(node); }));
  Take();
  node->SetActive(false);
  EXPECT_EQ(Take(), "kd bd ad ke ae be ");
}

TEST_F(LifeTest, ANodeThatIsMovedBelowADestroyedOneIsDestroyedToo) {
  for (const char when : {'d', 'e'}) {
    auto other = std::make_unique<Node>("Other");
    other->Add<Spy>("o", &m_trace);
    const Ref<Node> moved = m_world.Adopt(std::move(other));
    const Ref<Node> node = m_world.Adopt(Tree([&](Spy& b) { moved->SetParent(b.GetNode()); }, when));
    Take();
    DestroyNow(node);
    EXPECT_EQ(Take(), when == 'd' ? "kd bd od ad ke oe ae be " : "kd bd ad ke ae be od oe ");
    EXPECT_FALSE(moved);
  }
}

TEST_F(LifeTest, RefsAreValidUntilAfterWhenDestroyed) {
  std::unique_ptr<Node> tree = Tree();
  const Ref<Spy> a = tree->Find<Spy>();
  const Ref<Component> k = tree->Child("Kid")->Find<Component>();
  bool worked = false;
  a->m_acts['e'] = [&](Spy&) { worked = k && k->GetNode().Name() == "Kid"; };
  const Ref<Node> node = m_world.Adopt(std::move(tree));
  Destroy(node);
  Destroy(node);
  EXPECT_TRUE(node && m_world.Find<Spy>());
  Frame();
  EXPECT_TRUE(worked);
  EXPECT_FALSE(a || k || node);
  EXPECT_NE(a.Id(), 0u);
  EXPECT_EQ(a, nullptr);
  EXPECT_THROW(a->SetEnabled(true), std::logic_error);
}

TEST_F(LifeTest, RemovingASceneKeepsNodesThatSurviveSceneChanges) {
  const Ref<Scene> menu = m_world.AddScene("Menu", std::make_unique<Node>("Menu"));
  const Ref<Scene> arena = m_world.AddScene("Arena", Tree());
  EXPECT_EQ(m_world.ActiveScene(), menu);
  m_world.SetActiveScene(arena);
  const Ref<Node> loose = m_world.Create("Loose"), kept = m_world.Create("Kept one");
  kept->KeepAcrossScenes();
  EXPECT_EQ(loose->Parent(), &arena->Root());
  m_world.RemoveScene(arena);
  EXPECT_FALSE(arena || loose);
  EXPECT_TRUE(kept && kept->IsActive());
  EXPECT_EQ(m_world.ActiveScene(), menu);
}

TEST_F(LifeTest, ReparentingChangesTheActiveStateOnlyIfNecessary) {
  const Ref<Node> on = m_world.Create("On"), off = m_world.Create("Off");
  off->SetActive(false);
  const Ref<Node> tree = m_world.Adopt(Tree(), {on});
  Take();
  tree->SetParent(*off);
  EXPECT_EQ(Take(), "kd bd ad ");
  tree->SetParent(*on);
  EXPECT_EQ(Take(), "ao bo ko ");
  tree->SetParent(*m_world.Create("Also on"));
  on->SetParent(*on);
  EXPECT_EQ(Take(), "");
  EXPECT_EQ(tree->Path(), "Also on/Tree");
}

TEST_F(LifeTest, ANodeThatMovesOnHasTheActiveStateOfItsLastParent) {
  const Ref<Node> on = m_world.Create("On"), off = m_world.Create("Off"), tree = m_world.Adopt(Tree());
  off->SetActive(false);
  tree->Add<Wanderer>()->m_goal = on;
  Take();
  tree->SetParent(*off);
  EXPECT_EQ(Take(), "");
}

TEST_F(LifeTest, ReparentingKeepsTheWorldOrLocalPose) {
  const Quat right = Quat::FromEuler(0, 90, 0);
  const Ref<Node> outer = m_world.Create("Outer", {{}, Pose{{10, 0, 0}, right, {2, 2, 2}}});
  const Ref<Node> inner = m_world.Create("Inner", {outer, Pose{{10, 0, 4}}});
  EXPECT_EQ(inner->LocalPose().m_position, Vec3(-2, 0, 0));
  EXPECT_EQ(inner->Forward(), Vec3::Forward);
  inner->SetLocalPosition({0, 0, 1});
  EXPECT_EQ(inner->Position(), Vec3(12, 0, 0));
  inner->SetParent(*m_world.Create("Other"));
  EXPECT_EQ(inner->Position(), Vec3(12, 0, 0));
  inner->SetParent(*outer, Keeping::LocalPose);
  EXPECT_EQ(inner->LocalPose().m_position, Vec3(12, 0, 0));
  inner->SetPosition({0, 0, std::numeric_limits<float>::quiet_NaN()});
  EXPECT_EQ(inner->LocalPose().m_position, Vec3(12, 0, 0));
}

TEST_F(LifeTest, QuitDestroysInReverseOrder) {
  auto world = std::make_unique<World>(m_clock);
  for (const char* name : {"1", "2"}) {
    auto node = std::make_unique<Node>(name);
    node->Add<Spy>(name, &m_trace);
    world->Adopt(std::move(node))->KeepAcrossScenes();
  }
  Take();
  world.reset();
  EXPECT_EQ(Take(), "2d 2e 1d 1e ");
}

}  // namespace
