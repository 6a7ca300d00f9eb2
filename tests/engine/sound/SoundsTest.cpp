#include "engine/app/TestApp.h"
#include "engine/sound/Sounds.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

using namespace Engine;

namespace {

static_assert(SoundId("").Value() == 0x811c9dc5);
static_assert(SoundId("a") == SoundId("A") && SoundId("a").Value() == 0x050c5d7e);

constexpr const char* Bank = R"({ "type": "SoundBank",
  "parameters": [ { "name": "Speed", "value": 1, "pitch": [[0, 0, 1, 1], [4, 4, 1, 1]] } ],
  "sounds": [
    { "name": "Short", "takes": [ { "length": 0.25 } ] },
    { "name": "Loop", "loops": true, "takes": [ { "length": 0.5 } ], "markers": [ { "name": "beat", "time": 0.25 } ] },
    { "name": "Wheel", "parameters": ["Speed"], "takes": [ { "length": 1 } ] },
    { "name": "Step", "takes": [ { "group": "Floor", "value": "Wood", "length": 0.25 },
                                 { "group": "Floor", "value": "Steel", "length": 0.75 } ] },
    { "name": "Silence" } ] })";

/// A frame takes 1/8 s, which floats can add without rounding errors.
struct SoundsTest : testing::Test {
  std::filesystem::path m_content = testing::TempDir() + "sounds-" + std::to_string(getpid());
  std::unique_ptr<TestApp> m_app;
  Ref<Node> m_feet;
  std::vector<PlayingId> m_ended;

  SoundsTest() {
    std::filesystem::create_directories(m_content / "Sounds");
    std::ofstream(m_content / "Sounds/few.json") << Bank;
    std::ofstream(m_content / "Sounds/sound_en.pck") << "few\n";
    m_app = std::make_unique<TestApp>(TestApp::Setup{.m_step = 0.125, .m_content = m_content});
    m_app->GetWorld().AddScene("Scene", std::make_unique<Node>("Scene"));
    m_feet = m_app->GetWorld().Create("Feet");
    GetSounds().Add(m_feet, "Feet");
    GetSounds().TakeCallLog();
    m_app->RunFrames(1);
  }
  ~SoundsTest() override {
    m_app.reset();
    std::filesystem::remove_all(m_content);
  }
  Sounds& GetSounds() { return Sounds::Of(m_app->GetWorld()); }
  PlayingId Post(SoundId event) {
    return GetSounds().Post(event, m_feet, Bind(this, [this](PlayingId id) { m_ended.push_back(id); }));
  }
  /// Returns the number of frames until the sound has ended, including the one in which it starts.
  int FramesOf(PlayingId id) {
    for (int frames = 0; frames < 100; ++frames) {
      if (std::ranges::count(m_ended, id)) return frames;
      m_app->RunFrames(1);
    }
    return -1;
  }
};

TEST_F(SoundsTest, SoundsLastAsLongAsTheirTake) {
  EXPECT_EQ(FramesOf(Post("Silence")), 1);
  EXPECT_EQ(FramesOf(Post("short")), 3);
  m_app->GetWorld().GetTime().SetScale(0);  // sounds continue while the game is paused
  m_app->RunFrames(1);
  EXPECT_EQ(FramesOf(Post("Short")), 3);
  EXPECT_EQ(GetSounds().LengthOf("Step"), 0.75f);
}

TEST_F(SoundsTest, PlayingSoundsCanBeControlled) {
  const struct {
    const char* m_event;
    SoundAction m_action;
    int m_fadeMs, m_frames;
  } cases[] = {
      {"Loop", SoundAction::Stop, 0, 1},    {"Loop", SoundAction::Stop, 500, 4},  {"Loop", SoundAction::Break, 0, 4},
      {"Short", SoundAction::Pause, 0, -1}, {"Loop", SoundAction::Resume, 0, -1},
  };
  for (const auto& [event, action, fadeMs, frames] : cases) {
    const PlayingId id = Post(event);
    m_app->RunFrames(1);
    GetSounds().Act(event, m_feet, action, fadeMs);
    EXPECT_EQ(FramesOf(id), frames) << event << " " << int(action);
    GetSounds().StopAll(m_feet);
    m_app->RunFrames(1);
    EXPECT_EQ(std::ranges::count(m_ended, id), 1);
  }
  const PlayingId paused = Post("Short");
  m_app->RunFrames(2);
  GetSounds().Act("Short", {}, SoundAction::Pause);
  m_app->RunFrames(10);
  GetSounds().Act("Short", {}, SoundAction::Resume);
  EXPECT_EQ(FramesOf(paused), 1);
}

TEST_F(SoundsTest, ParametersChangeGraduallyAndNodesOverrideThem) {
  Sounds& sounds = GetSounds();
  EXPECT_EQ(sounds.GetParameter("Speed"), 1);
  sounds.SetParameter("Speed", 2);
  EXPECT_EQ(FramesOf(Post("Wheel")), 5);
  sounds.SetParameter("speed", 4, 0, m_feet);
  EXPECT_EQ(FramesOf(Post("Wheel")), 3);
  sounds.SetParameter("Speed", 3, 250);
  m_app->RunFrames(1);
  EXPECT_EQ(sounds.GetParameter("Speed"), 2.5f);
  EXPECT_EQ(sounds.GetParameter("Speed", m_feet), 4);
  sounds.ResetParameter("Speed", 0, m_feet);
  m_app->RunFrames(1);
  EXPECT_EQ(sounds.GetParameter("Speed", m_feet), 3);
  sounds.ResetParameter("Speed", 250);
  m_app->RunFrames(1);
  EXPECT_EQ(sounds.GetParameter("Speed"), 2);
  sounds.SetParameter("Unknown", 7);  // volumes can be set before their bank is loaded
  EXPECT_EQ(sounds.GetParameter("Unknown"), 7);
  sounds.SetParameter("Speed", NAN);
  m_app->RunFrames(1);
  EXPECT_EQ(sounds.GetParameter("Speed"), 1);
}

TEST_F(SoundsTest, SwitchesAndStatesSelectTakes) {
  EXPECT_EQ(FramesOf(Post("Step")), 1);  // no take matches
  GetSounds().SetState("Floor", "Steel");
  EXPECT_EQ(FramesOf(Post("Step")), 7);
  GetSounds().SetSwitch(m_feet, "Floor", "wood");
  EXPECT_EQ(FramesOf(Post("Step")), 3);
}

TEST_F(SoundsTest, MarkersAreRaisedInEachLoop) {
  int beats = 0;
  GetSounds().m_markerReached.Add(Bind(this, [&](PlayingId, const std::string& name) { beats += name == "beat"; }));
  Post("Loop");
  m_app->RunFrames(1 + 3 * 4);
  EXPECT_EQ(beats, 3);
}

TEST_F(SoundsTest, IgnoresDestroyedNodes) {
  Ref<Node> gone = m_app->GetWorld().Create("Gone");
  EXPECT_EQ(GetSounds().Post("Loop", gone, {}), 0u);  // the node wasn't registered with Add
  EXPECT_EQ(GetSounds().Post("Nothing", m_feet, {}), 0u);
  GetSounds().Add(gone, "Gone");
  const PlayingId other = Post("Loop");
  DestroyNow(gone);
  GetSounds().StopAll(gone);  // must not stop the sounds of other nodes
  GetSounds().SetParameter("Speed", 3, 0, gone);
  m_app->RunFrames(2);
  EXPECT_TRUE(GetSounds().IsPlaying(other));
  EXPECT_EQ(GetSounds().GetParameter("Speed"), 1);
}

TEST_F(SoundsTest, CountsLoadsOfBanksAndPackages) {
  Sounds& sounds = GetSounds();
  EXPECT_FALSE(sounds.LoadBank("many"));
  EXPECT_FALSE(sounds.LoadPackage("sound_fr.pck"));
  EXPECT_TRUE(sounds.LoadPackage("sound_en.pck") && sounds.LoadPackage("sound_en.pck"));
  EXPECT_TRUE(sounds.UnloadPackage("sound_en.pck"));
  sounds.TakeCallLog();
  EXPECT_TRUE(sounds.UnloadPackage("sound_en.pck"));
  EXPECT_FALSE(sounds.UnloadPackage("sound_en.pck"));
  EXPECT_EQ(sounds.TakeCallLog(), "UnloadPackage sound_en.pck\nUnloadBank few\n");
}

TEST_F(SoundsTest, CallLogFormat) {
  Sounds& sounds = GetSounds();
  Post("SHORT");
  sounds.Act("Short", m_feet, SoundAction::Stop, 200);
  sounds.SetParameter("Speed", 2.5f, 100);
  sounds.SetSwitch(m_feet, "Floor", "Wood");
  const SoundSend sends[] = {{"Floor", 0.5f}};
  sounds.SetSends(m_feet, sends);
  m_app->RunFrames(4);
  EXPECT_EQ(sounds.TakeCallLog(),
            "Post Short on Feet = 1\nStop Short on Feet over 200 ms\nSetParameter Speed 2.5 on all over 100 ms\n"
            "SetSwitch Floor Wood on Feet\nSetSends on Feet: Floor 0.5\nEnd 1\n");
}

// Objects are added, removed, destroyed and added again while their sounds play. When a sound ends, another one is
// posted.
TEST_F(SoundsTest, EveryPostEndsExactlyOnce) {
  constexpr int Posts = 10000;
  Sounds& sounds = GetSounds();
  Random random(3);
  std::vector<int> ends(Posts + 1);
  std::vector<Ref<Node>> nodes(50);
  int posted = 0;
  const char* const events[] = {"Short", "Loop", "Wheel", "Silence"};
  std::function<void(Ref<Node>)> post = [&](Ref<Node> on) {
    if (posted == Posts) return;
    const PlayingId id = sounds.Post(events[random.Int(0, 4)], on, Bind(this, [&, on](PlayingId ended) {
                                       ++ends.at(ended);
                                       if (ended % 3 == 0) post(on);
                                       if (ended % 1000 == 0) throw std::runtime_error("an end that fails");
                                       if (ended % 7 == 0) DestroyNow(on);
                                       if (ended % 5 == 0) sounds.Remove(on);
                                     }));
    posted += id != 0;
  };
  while (posted < Posts) {
    for (Ref<Node>& node : nodes) {
      if (!node) node = m_app->GetWorld().Create("Thing");
      sounds.Add(node, "Thing");
      for (int i = random.Int(0, 5); i > 0; --i) post(node);
      switch (random.Int(0, 12)) {
        case 0: Destroy(node); break;
        case 1: DestroyNow(node); break;
        case 2: sounds.Remove(node); break;
        case 3: sounds.StopAll(node); break;
        case 4: sounds.Stop(PlayingId(random.Int(1, posted + 2)), 100); break;
      }
    }
    m_app->RunFrames(1);
  }
  for (const Ref<Node>& node : nodes) Destroy(node);
  m_app->RunFrames(2);
  EXPECT_EQ(sounds.CountPlaying(), 0u);
  EXPECT_EQ(std::count(ends.begin() + 1, ends.end(), 1), Posts);
}

}  // namespace
