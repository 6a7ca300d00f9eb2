#include "engine/content/Content.h"
#include "engine/content/Layers.h"
#include "engine/content/Manifest.h"
#include "engine/content/Scenes.h"
#include "engine/type/Types.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace Engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace ContentTests {

enum class Side { Left, Right };
std::string s_trace;

struct ILight {
  virtual ~ILight() = default;
  int m_brightness = 1;
  static void Describe(Schema<ILight>& s) { s.Fields<&ILight::m_brightness>(); }
};

class Lamp : public Component, public ILight {
public:
  void Flash(int times) { s_trace += "flash" + std::to_string(times) + " "; }
  void Turn(Side side) { s_trace += std::string(NameOf(side)) + " "; }
  static void Describe(Schema<Lamp>& s) { s.Calls<&Lamp::Flash, &Lamp::Turn>(); }
};

class Sound : public Asset {
public:
  float m_volume = 1;
  Ref<Sound> m_echo;
  static void Describe(Schema<Sound>& s) { s.Fields<&Sound::m_volume, &Sound::m_echo>(); }

private:
  void WhenLoaded() override { s_trace += "loaded:" + std::string(Name()) + " "; }
};

struct Hinge {
  float m_angle = 90, m_speed = 1;
  static void Describe(Schema<Hinge>& s) { s.Fields<&Hinge::m_angle, &Hinge::m_speed>(); }
};

class Door : public Component {
public:
  std::string m_label;
  Hinge m_hinge;
  Ref<Node> m_gate;
  Ref<ILight> m_light;
  Ref<Sound> m_sound;
  Ref<Door> m_key;
  std::vector<Ref<Lamp>> m_lamps;
  Event<int> m_opened;
  static void Describe(Schema<Door>& s) {
    s.Fields<&Door::m_label, &Door::m_hinge, &Door::m_gate, &Door::m_light, &Door::m_sound, &Door::m_key,
             &Door::m_lamps, &Door::m_opened>();
  }

private:
  void WhenWoken() override { s_trace += "wake:" + m_label + " "; }
  void WhenStarted() override { s_trace += "start:" + m_label + " "; }
  void WhenDestroyed() override { s_trace += "end:" + m_label + " "; }
};

struct Sensor : Component {
  LayerMask m_sight;
  static void Describe(Schema<Sensor>& s) { s.Fields<&Sensor::m_sight>(); }
};

struct Furniture : Component {  // an abstract base class, which can't be created
  virtual void Move() = 0;
};

struct ContentTest : testing::Test {
  ContentTest() {
    g_types.Module("ContentTests").Add<ILight, Lamp, Sound, Door, Sensor, Furniture>();
    AddContentTypes(g_types);
    s_trace.clear();
    Write("Props/Lamp", R"({ "components": [ { "type": "Lamp", "brightness": 2 } ] })");
    Write("Props/Door", R"({
      "components": [ { "type": "Door", "label": "door", "hinge": { "angle": 45 }, "lamps": ["light", "/light"],
                        "sound": "Sounds/creak", "key": null, "opened": [ { "call": "light:Flash" } ] } ],
      "children": [ { "name": "gate", "position": [1, 2, 3], "active": false },
                    { "name": "light", "use": "Props/Lamp" } ] })");
    Write("Sounds/creak", R"({ "type": "Sound", "volume": 0.5, "echo": "Sounds/hall" })");
    Write("Sounds/hall", R"({ "type": "Sound", "echo": "Sounds/creak" })");
  }
  ~ContentTest() override { std::filesystem::remove_all(m_folder); }

  void Write(const std::string& path, std::string_view text) {
    const auto file = m_folder / (path + ".json");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
  }

  const std::filesystem::path m_folder =
      std::filesystem::temp_directory_path() /
      ("content-" + std::to_string(getpid()) + "-" + testing::UnitTest::GetInstance()->current_test_info()->name());
  SteppedClock m_clock;
  Content m_content{m_folder};
  World m_world{m_clock};
};

TEST_F(ContentTest, InstancesOfATemplateHaveTheirOwnReferences) {
  const Ref<Door> door = m_content.Load<Door>("Props/Door");
  ASSERT_TRUE(door);
  EXPECT_EQ(s_trace, "loaded:hall loaded:creak ");  // the components of a template aren't woken
  EXPECT_EQ(m_content.Load<Door>("Props/Door"), door);

  const Ref<Door> made = m_world.Instantiate(door);
  ASSERT_TRUE(made);
  EXPECT_NE(made, door);
  EXPECT_EQ(made->m_gate, made->GetNode().Child("gate"));
  EXPECT_EQ(made->m_gate->LocalPose().m_position, (Vec3{1, 2, 3}));
  EXPECT_FALSE(made->m_gate->IsActive());
  EXPECT_EQ(made->m_light->m_brightness, 2);
  EXPECT_EQ(made->m_hinge.m_angle, 45);
  EXPECT_EQ(made->m_sound, m_content.Load<Sound>("Sounds/creak"));
  EXPECT_EQ(made->m_sound->m_echo->m_echo, made->m_sound);
  EXPECT_THAT(made->m_lamps, ElementsAre(made->GetNode().Child("light")->Find<Lamp>(), made->m_lamps[0]));
  made->m_opened.Raise(7);
  EXPECT_EQ(s_trace, "loaded:hall loaded:creak wake:door flash7 ");

  // An object in the world can be used as a template too. The copy has the state from the file.
  made->m_label = "changed";
  made->GetNode().SetName("other");
  const Ref<Lamp> lamp = m_world.Instantiate(made->m_lamps[0]);
  EXPECT_EQ(lamp->GetNode().Name(), "light");
  EXPECT_EQ(m_world.Instantiate(made)->m_label, "door");
  EXPECT_FALSE(m_world.Instantiate(m_world.Create("by code")));
  EXPECT_THAT(m_content.Problems(), ElementsAre());
}

TEST_F(ContentTest, FilesOverrideAndExtendTemplates) {
  Write("Props/Gate", R"({ "use": "Props/Door", "tag": "gate",
    "components": [ { "type": "Door", "label": "gate", "hinge": { "speed": 3 }, "light": "../Other",
                      "opened": [ { "call": "/light:Turn", "with": "Right" } ] },
                    { "type": "Door", "label": "second", "gate": "gate", "light": "light" } ],
    "children": [ { "name": "light", "components": [ { "type": "Lamp", "brightness": 5 }, { "type": "Lamp" } ] },
                  { "name": "new" } ] })");
  Write("Scenes/Yard",
        R"({ "children": [ { "name": "A", "use": "Props/Gate" }, { "name": "Other", "use": "Props/Lamp" } ] })");
  const std::unique_ptr<Node> yard = m_content.Build("Scenes/Yard");
  EXPECT_THAT(m_content.Problems(), ElementsAre());
  ASSERT_TRUE(yard);
  Node& gate = *yard->Child("A");
  EXPECT_EQ(gate.Tag(), "gate");
  ASSERT_EQ(gate.Components().size(), 2u);
  EXPECT_EQ(gate.Children().size(), 3u);
  const Ref<Door> door = gate.Find<Door>();
  EXPECT_EQ(door->m_label, "gate");
  EXPECT_EQ(door->m_hinge.m_angle, 45);
  EXPECT_EQ(door->m_hinge.m_speed, 3);
  EXPECT_EQ(door->m_light, yard->Child("Other")->Find<Lamp>());
  EXPECT_EQ(gate.Child("light")->Find<Lamp>()->m_brightness, 5);
  EXPECT_EQ(gate.Child("light")->Components().size(), 2u);
  door->m_opened.Raise(1);
  EXPECT_THAT(s_trace, HasSubstr("Right "));

  // A copy of a part of the scene still refers to the objects around that part.
  m_world.AddScene("Yard", m_content.Build("Scenes/Yard"));
  const Ref<Door> live = m_world.Find<Door>();
  EXPECT_EQ(m_world.Instantiate(live)->m_light, live->m_light);
}

TEST_F(ContentTest, ErrorsReportTheirPositionAndAffectOnlyTheirField) {
  struct {
    const char *m_text, *m_problem;
  } cases[] = {
      {R"({ "type": "Sound", "volum": 1 })", "1:29: Sound has no field called volum"},
      {R"({ "type": "Sound",
            "volume": "loud" })",
       "2:23: Sound.volume: a number is expected, not a string"},
      {R"({ "type": "Sound", "echo": "Sounds/none" })", "1:28: Sound.echo: there is no Sound at \"Sounds/none\""},
      {R"({ "type": "Sound", "echo": "Props/Lamp" })", "1:28: Sound.echo: there is no Sound at \"Props/Lamp\""},
      {R"({ "type": "Lamp" })", "1:1: there is no asset class called \"Lamp\""},
      {R"({ "type": "Sound", })", "1:20: a key in quotes is expected"},
      {R"({ "nam": "x" })", "1:10: Node has no field called nam"},
      {R"({ "use": "Props/None" })", "1:10: there is no template called \"Props/None\""},
      {R"({ "children": [ { "use": "Round" } ] })", " this template uses itself"},
      {R"({ "type": "Sound", "echo": 1 })", "1:28: Sound.echo: a path is expected"},
      {R"({ "components": [ { "type": "Furniture" } ] })", "1:19: there is no component called \"Furniture\""},
      {R"({ "components": [ { "type": "Wall" } ] })", "1:19: there is no component called \"Wall\""},
      {R"({ "components": [ { "type": "Lamp", "colour": 1 } ] })", "1:47: Lamp has no field called colour"},
      {R"({ "components": [ { "type": "Door", "gate": null, "light": "x", "key": null } ] })",
       "1:60: Door.light: there is no ILight at \"x\""},
      {R"({ "components": [ { "type": "Door", "light": null, "key": null } ] })",
       "1:19: Door.gate: no child of that name is a Node"},
      {R"({ "components": [ { "type": "Door", "gate": ".", "light": null, "key": null,
            "opened": [ { "call": ".:Open" } ] } ] })",
       "2:25: Door.opened: there is nothing to call at \".:Open\""},
      {R"({ "components": [ { "type": "Lamp" }, { "type": "Door", "gate": ".", "light": ".", "key": null,
            "opened": [ { "call": ".:Flash" }, { "call": ".:Flash", "with": 1 } ], "hinge": { "x": 1 } } ] })",
       "2:100: Door.hinge: Hinge has no field called x"},
  };
  Write("Round", R"({ "use": "Test" })");
  for (const auto& c : cases) {
    Write("Test", c.m_text);
    Write("User", R"({ "type": "Sound", "echo": "Test", "volume": 0.25 })");
    Content strict(m_folder, Content::Mode::Strict);
    EXPECT_FALSE(strict.Load<Object>("Test")) << c.m_text;
    EXPECT_THAT(strict.Problems(), ElementsAre(std::string("Test.json:") + c.m_problem));
    const Ref<Sound> user = strict.Load<Sound>("User");
    ASSERT_TRUE(user);
    EXPECT_FALSE(user->m_echo);
    EXPECT_EQ(user->m_volume, 0.25f);
  }
  Write("Test", cases[1].m_text);
  EXPECT_EQ(m_content.Load<Sound>("Test")->m_volume, 1);
  EXPECT_FALSE(m_content.Load<Sound>("Sounds/none"));
  EXPECT_FALSE(m_content.Load<Sound>("Props/Door"));
  EXPECT_FALSE(m_content.Load<Sound>("../Test"));
  EXPECT_FALSE(m_content.Load<Sound>("./Test"));
  EXPECT_EQ(m_content.Problems().size(), 5u);
}

/// These classes aren't reported, but mistyped names still are.
TEST_F(ContentTest, ClassesOfAnotherProgramAreSkipped) {
  static constexpr std::string_view names[] = {"Siren", "Horn"};
  g_types.Skip(names);
  Write("Props/Siren", R"({ "components": [ { "type": "Siren", "volume": 2 }, { "type": "Lamp" } ] })");
  Write("Sounds/horn", R"({ "type": "Horn", "volume": 2 })");
  Write("Props/Gate", R"({
    "components": [ { "type": "Door", "key": "siren", "sound": "Sounds/horn", "lamps": ["siren"],
                      "opened": [ { "call": "siren:Howl" }, { "call": "siren:Flash" } ] } ],
    "children": [ { "name": "siren", "use": "Props/Siren", "components": [ { "type": "Siren", "volume": 3 } ] } ] })");
  const Ref<Door> door = m_world.Instantiate(m_content.Load<Door>("Props/Gate"));
  EXPECT_THAT(m_content.Problems(), testing::IsEmpty());
  EXPECT_TRUE(door->m_lamps.at(0));
  EXPECT_FALSE(door->m_key || door->m_sound);
  door->m_opened.Raise(2);
  EXPECT_THAT(s_trace, HasSubstr("flash2"));

  Write("Props/Typo", R"({ "components": [ { "type": "Sirne" } ] })");
  m_content.Load<Node>("Props/Typo");
  EXPECT_THAT(m_content.Problems(), ElementsAre(HasSubstr("there is no component called \"Sirne\"")));
}

TEST_F(ContentTest, LayerCollisionsAreSymmetric) {
  Write("Global/layers", R"({ "type": "Layers", "names": ["Default", "Player", "World"],
                              "collide": { "Player": ["World", "Default"], "World": ["World"] } })");
  Write("Test", R"({ "layer": "World", "components": [ { "type": "Sensor", "sight": ["World", "Player"] } ] })");
  const Ref<Sensor> sensor = m_content.Load<Sensor>("Test");
  EXPECT_EQ(sensor->GetNode().Layer(), 2);
  EXPECT_EQ(sensor->m_sight, 0b110u);
  const Ref<Layers> layers = m_content.Load<Layers>("Global/layers");
  EXPECT_EQ(layers->CollidingWith(0), 0b010u);
  EXPECT_EQ(layers->CollidingWith(1), 0b101u);
  EXPECT_EQ(layers->CollidingWith(2), 0b110u);
  Write("Wrong", R"({ "layer": "Sky", "components": [ { "type": "Sensor", "sight": ["Sky"] } ] })");
  m_content.Load<Node>("Wrong");
  EXPECT_THAT(m_content.Problems(), ElementsAre("Wrong.json:1:12: there is no layer called \"Sky\"",
                                                "Wrong.json:1:65: Sensor.sight: there is no layer called \"Sky\""));
}

TEST_F(ContentTest, PreparesFilesOnAnotherThread) {
  Write("Global/bundles", R"({ "type": "Manifest", "files": { "head": "Props/Door" } })");
  const Ref<Manifest> manifest = m_content.Load<Manifest>("Global/bundles");
  EXPECT_EQ(manifest->PathOf("Props/Lamp"), "");
  const std::string path(manifest->PathOf("head"));
  const RoutineHandle preparing = m_world.Run(m_content.Prepare(path));
  while (preparing) m_world.Frame();
  // The files are no longer needed.
  for (const char* folder : {"Props", "Sounds"}) std::filesystem::remove_all(m_folder / folder);
  EXPECT_TRUE(m_content.Load<Door>(path));  // including its lamp, its sound and the echo of that sound
  EXPECT_THAT(m_content.Problems(), ElementsAre());
}

TEST_F(ContentTest, FilesOfAManifestAreNotPrepared) {
  Write("Global/bundles", R"({ "type": "Manifest", "files": { "head": "Props/Door" } })");
  for (const RoutineHandle preparing = m_world.Run(m_content.Prepare("Global/bundles")); preparing;) m_world.Frame();
  std::filesystem::remove(m_folder / "Props/Door.json");
  EXPECT_FALSE(m_content.Has("Props/Door"));
}

TEST_F(ContentTest, CallsFunctionsByNodeAndName) {
  m_world.Instantiate(m_content.Load<Node>("Props/Door"));
  s_trace.clear();
  EXPECT_TRUE(m_world.Call("light", "Turn", {"Right"}));
  EXPECT_FALSE(m_world.Call("light", "Close"));
  EXPECT_FALSE(m_world.Call("Door", "Flash"));
  EXPECT_EQ(s_trace, "Right ");
}

TEST_F(ContentTest, ListsFoldersInTheOrderOfNames) {
  Write("Sounds/Deep/b", R"({ "type": "Sound" })");
  Write("Sounds/Deep/zoo", R"({ "type": "Sound" })");
  Write("Sounds/B", R"({ "type": "Sound" })");
  Write("Sounds/broken", "{");
  Write("Sounds/lamp", R"({ "components": [ { "type": "Lamp" } ] })");
  std::vector<std::string> names;
  for (const Ref<Sound>& sound : m_content.LoadAll<Sound>("Sounds")) names.push_back(sound->Path());
  EXPECT_THAT(names, ElementsAre("Sounds/B", "Sounds/Deep/b", "Sounds/creak", "Sounds/hall", "Sounds/Deep/zoo"));
  EXPECT_EQ(m_content.LoadAll<Lamp>("Sounds").size(), 1u);
  EXPECT_THAT(m_content.LoadAll<Sound>("Nothing"), ElementsAre());
  EXPECT_THAT(m_content.LoadAll<Sound>(".."), ElementsAre());

  const Ref<Sound> creak = m_content.Load<Sound>("Sounds/creak");
  const std::unique_ptr<Sound> copy = m_content.Copy(*creak);
  copy->m_volume = 9;
  EXPECT_EQ(creak->m_volume, 0.5f);
  EXPECT_EQ(copy->m_echo, creak->m_echo);
  EXPECT_EQ(m_content.LoadText("Sounds/broken.json"), "{");
  EXPECT_EQ(m_content.LoadText("../x"), std::nullopt);
}

TEST_F(ContentTest, ShortenedAssetsCanBeListedAndCopied) {
  Write("Long/creak", R"({ "type": "Sound", "volume": 0.5 })" + std::string(100'000, ' '));
  const Ref<Sound> creak = m_content.Load<Sound>("Long/creak");
  EXPECT_THAT(m_content.LoadAll<Sound>("Long"), ElementsAre(creak));
  EXPECT_EQ(m_content.Copy(*creak)->m_volume, 0.5f);
}

struct SceneTest : ContentTest {
  SceneTest() {
    for (const char* name : {"A", "B", "C"}) {
      Write("Scenes/" + std::string(name),
            R"({ "components": [ { "type": "Door", "gate": null, "label": ")" + std::string(name) + R"(" } ] })");
    }
    Write("Scenes/Broken", "{");
    m_scenes.emplace(m_world, m_content);
  }
  std::string Frame() {
    s_trace.clear();
    m_clock.Advance(0.01);
    m_world.Frame();
    return s_trace;
  }
  std::optional<Scenes> m_scenes;
};

TEST_F(SceneTest, DelayedLoadsAndReloadsFinishInOrder) {
  EXPECT_THAT(m_scenes->All(), ElementsAre("A", "B", "Broken", "C"));
  auto a = m_scenes->Load("A"), b = m_scenes->Load("B"), c = m_scenes->Load("C");
  a->SetMayWake(false);
  b->SetMayWake(false);
  EXPECT_FALSE(m_scenes->Load("A"));
  EXPECT_FALSE(m_scenes->Load("Nowhere"));
  EXPECT_EQ(Frame(), "wake:C start:C ");
  EXPECT_EQ(std::tuple(a->Progress(), b->Progress(), c->Progress()), std::tuple(0.9f, 0.9f, 1.0f));
  EXPECT_FALSE(m_scenes->Find("A"));
  b->SetMayWake(true);
  EXPECT_EQ(Frame(), "wake:B start:B ");
  a->SetMayWake(true);
  EXPECT_EQ(Frame(), "wake:A start:A ");
  EXPECT_EQ(m_world.ActiveScene(), m_scenes->Find("C"));

  m_world.SetActiveScene(m_scenes->Find("A"));
  auto gone = m_scenes->Unload("A");
  EXPECT_FALSE(m_scenes->Find("A"));
  EXPECT_FALSE(m_scenes->Unload("A"));
  auto again = m_scenes->Load("A");
  ASSERT_TRUE(gone && again);
  EXPECT_EQ(Frame(), "end:A wake:A start:A ");
  EXPECT_TRUE(gone->IsDone() && again->IsDone() && m_scenes->Find("A"));
  EXPECT_EQ(m_world.ActiveScene(), m_scenes->Find("C"));
}

struct Visitor : Component {
  Routine Visit() {
    auto* scenes = GetWorld().Get<Scenes>();
    auto load = scenes->Load("A");
    co_await load;
    s_trace += "visited ";
    auto broken = scenes->Load("Broken");
    co_await broken;
    s_trace += "none ";
  }
};

TEST_F(SceneTest, RoutineResumesWhenTheSceneHasStarted) {
  m_world.Provide(*m_scenes);
  const Ref<Node> node = m_world.Create("Visitor");
  auto* visitor = node->Add<Visitor>();
  visitor->Run(visitor->Visit());
  EXPECT_EQ(Frame(), "wake:A start:A visited ");
  EXPECT_EQ(Frame(), "none ");
  EXPECT_FALSE(m_scenes->Find("Broken"));
}

}  // namespace ContentTests
