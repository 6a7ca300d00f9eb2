#include "base/math/shapes/SimpleShape.h"
#include "client/game/audio/hooks/SoundTimeline.h"
#include "client/game/audio/packages/SoundPackages.h"
#include "client/game/audio/presets/PlayerAudioManager.h"
#include "client/game/audio/presets/SelectableAudio.h"
#include "client/game/audio/spatial/AmbientSounds.h"
#include "client/game/audio/spatial/Propagation.h"
#include "client/ui/sound/SoundManager.h"
#include "engine/canvas/events/HandlerSet.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/audio/Listening.h"

using namespace Zanter;
using testing::HasSubstr;
using testing::Not;

namespace {

namespace Layer = Tessaryn::Sound;

struct SoundLayerTest : Deaf {
  SoundLayerTest() {
    Hush();
    m_sounds.TakeCallLog();
  }
  std::string TakeCalls() {
    m_match.Run(0.05);
    return m_sounds.TakeCallLog();
  }
  const SoundEvent m_horn{{"Match_Horn"}}, m_roll{{"Skate_Roll"}};
};

TEST_F(SoundLayerTest, AnEmitterIsAwakeWhileItPlaysAndCanBeDestroyedAtAnyTime) {
  const int awake = SoundController::RegisteredSoundEmittersCount();
  const Ref<SoundEmitter> emitter = Emitter();
  EXPECT_FALSE(emitter->IsAwake());
  EXPECT_TRUE(emitter->IsPlayingID(m_horn.Play(emitter)));
  EXPECT_TRUE(emitter->IsAwake());
  m_match.Run(1.5);
  EXPECT_FALSE(emitter->IsAwake());

  m_roll.Play(emitter);
  emitter->m_useEnvironment = false;  // the emitter must still be removed from the registry of environments
  DestroyNow(emitter->GetNode());
  SoundController::SetMainAux(SoundId("Reverb_Room").Value());
  m_match.Run(0.1);
  EXPECT_EQ(CookiesOut(), 0);
  EXPECT_EQ(SoundController::RegisteredSoundEmittersCount(), awake);
}

TEST_F(SoundLayerTest, CookiesLimitTheEventsInProgress) {
  SoundEvent minor = m_roll;
  minor.m_IgnoreFlags = Layer::SoundEventIgnoreFlags::IgnoreDuringHeavyPolyphony;
  const Ref<SoundEmitter> emitter = Emitter();
  const auto count = [&](const SoundEvent& event) {
    int played = 0;
    while (event.Play(emitter)) ++played;
    return played;
  };
  EXPECT_EQ(count(minor), 101);
  EXPECT_EQ(count(m_roll), 99);
  emitter->StopAll();
  m_match.Run(0.1);
  EXPECT_EQ(CookiesOut(), 0);
}

TEST_F(SoundLayerTest, ACallerReceivesTheRequestedCallbacks) {
  const SoundEvent voice{{"Announcer_Countdown"}, Layer::SoundEventFlags::IsVoice};
  for (const auto& [flags, expected] : {std::pair(1u, "1"), std::pair(13u, "841")}) {
    std::string received;
    voice.Play(flags, [&](const Layer::SoundCookie&, Layer::CallbackType type, const Layer::CallbackInfo&) {
      received += std::to_string(type);
    });
    m_match.Run(2);
    EXPECT_EQ(received, expected);
  }
}

TEST_F(SoundLayerTest, OnlyChangesOfParametersReachTheEngine) {
  const Layer::SoundRTPC speed{{"Skate_Speed"}};
  for (const float value : {0.5f, 0.50005f, 0.25f}) speed.SetGlobalValue(value);
  EXPECT_EQ(TakeCalls(), "SetParameter Skate_Speed 0.5 on all\nSetParameter Skate_Speed 0.25 on all\n");
}

TEST_F(SoundLayerTest, APairOfProvidersSetsTheirDistance) {
  const Layer::SoundRTPC distance{{"Distance"}};
  Ref<Node> last;
  for (const Vec3 position : {Vec3(), Vec3{3, 4, 0}}) {
    Add<Layer::SoundRtpcValueProvider>(last = Sleeping(position), R"({"rtpc": {"ID": "Distance"}})");
    last->SetActive(true);
  }
  TakeCalls();
  EXPECT_EQ(distance.GetGlobalValue(-1), 5);
  Destroy(last);
  TakeCalls();
  EXPECT_EQ(distance.GetGlobalValue(-1), 0);
}

TEST_F(SoundLayerTest, AZonePlaysWithinItsRadiusAndSharesTheReverb) {
  SoundController::SetMainAux(SoundId("Reverb_Arena").Value());
  const Ref<Node> node = Sleeping({13, 0, 0});
  const Ref<SoundEmitter> emitter = Add<SoundEmitter>(node);
  Add<Layer::SoundAmbientZone>(node, R"({"playEvent": {"ID": "Arena_Wind", "MaxDistance": 10},
                                         "reverbAux": {"ID": "Reverb_Room"}, "reverbDistance": 10})")
      ->m_simpleShapes = {Add<Tessaryn::SimpleShape::SimpleShapeBox>(node)};
  node->SetActive(true);
  EXPECT_THAT(TakeCalls(), Not(HasSubstr("Post")));
  node->SetPosition({6, 0, 0});
  EXPECT_THAT(TakeCalls(), HasSubstr("SetSends on Thing: Reverb_Room 0.75 Reverb_Arena 0.25\n"));
  EXPECT_EQ(emitter->GetPosition(), (Vec3{5, 0, 0}));
  node->SetPosition({12, 0, 0});
  EXPECT_THAT(TakeCalls(), HasSubstr("Stop Arena_Wind on Thing over 200 ms"));
}

TEST_F(SoundLayerTest, AOneTimeTriggerEndsWithItsFirstExit) {
  const Ref<Node> node = Sleeping();
  Add<SoundEmitter>(node);
  Add<Tessaryn::SimpleShape::SimpleShapeSphere>(node);
  Add<Layer::SoundEventTrigger>(
      node, R"({"onEnterEvent": {"ID": "Guard_Up"}, "onExitEvent": {"ID": "Wall_Break"}, "triggerOnlyOnce": true})");
  node->SetActive(true);
  EXPECT_THAT(TakeCalls(), HasSubstr("Post Guard_Up"));
  node->SetPosition({5, 0, 0});
  EXPECT_THAT(TakeCalls(), HasSubstr("Post Wall_Break"));
  node->SetPosition({});
  EXPECT_THAT(TakeCalls(), Not(HasSubstr("Post")));
}

TEST_F(SoundLayerTest, AClipOfATimelinePlaysFromItsStartToItsEnd) {
  struct Case {
    const char *m_track, *m_clip, *m_start, *m_end;
  };
  const Case cases[] = {
      {"", "", "Post Skate_Roll on Thing", "Stop Skate_Roll on Thing over 150 ms"},
      {"", R"("stopSound": {"ID": "Match_Horn"},)", "Post Skate_Roll on Thing", "Post Match_Horn on Thing"},
      {"", R"("FireAndForget": true,)", "Post Skate_Roll on Thing", ""},
      {R"("PlayOnDefaultEmitter": true,)", "", "Post Skate_Roll on DefaultListener",
       "Stop Skate_Roll on DefaultListener"},
  };
  for (const auto& [track, clip, start, end] : cases) {
    Timeline timeline;
    ASSERT_EQ(ReadJson(std::string(R"({"tracks": [{"type": "SoundTimelineTrack", "name": "wheels",)") + track +
                           R"("clips": [{"type": "SoundTimelineClipAsset",)" + clip +
                           R"("start": 0.2, "duration": 0.5, "playSound": {"ID": "Skate_Roll"}}]}]})",
                       timeline),
              "");
    const Ref<Node> node = &Emitter()->GetNode();
    const Ref<TimelinePlayer> player = node->Add<TimelinePlayer>();
    player->m_timeline = &timeline;
    player->SetBinding("wheels", node);
    player->Play();
    EXPECT_THAT(TakeCalls(), Not(HasSubstr("Post")));
    m_match.Run(0.3);
    EXPECT_THAT(TakeCalls(), testing::AllOf(HasSubstr(start), Not(HasSubstr("150 ms"))));
    m_match.Run(0.5);
    const std::string calls = TakeCalls();
    EXPECT_THAT(calls, HasSubstr(end));
    EXPECT_EQ(calls.find("Stop Skate_Roll") != calls.npos, std::string_view(end).starts_with("Stop")) << calls;
    DestroyNow(*node);
    TakeCalls();
  }
}

TEST_F(SoundLayerTest, TheYardsLasersTurnAndItsCrowdDependsOnThePlayersDistance) {
  ASSERT_TRUE(m_match.Join());
  m_match.Run(2);
  EXPECT_THAT(m_sounds.TakeCallLog(), HasSubstr("Post Laser_Turn on Lasers"));
  const float distance = Layer::SoundRTPC{{"Crowd_Distance"}}.GetGlobalValue(-1);
  EXPECT_GT(distance, 5);  // at the base
  EXPECT_NEAR(distance, SoundController::ListenerPosition().Length(), 0.1f);
}

TEST_F(SoundLayerTest, TheFortressBringsItsOwnBankAndADraughtAtItsGate) {
  const Ref<Node> fortress =
      m_world.Instantiate(m_match.m_client.GetContent().Load<Node>("Templates/Arena/Fortress/Atmosphere"));
  EXPECT_THAT(TakeCalls(), testing::AllOf(HasSubstr("LoadBank Fortress"), Not(HasSubstr("Gate_Draught"))));
  fortress->SetPosition({0, -3, -4.5f});  // the listener is in the gate
  EXPECT_THAT(TakeCalls(), HasSubstr("Post Gate_Draught on Gate"));
  DestroyNow(*fortress);
  EXPECT_THAT(TakeCalls(), HasSubstr("UnloadBank Fortress"));
}

TEST_F(SoundLayerTest, SoundTravelsAroundACorner) {
  using namespace AudioPropagation;
  const Ref<Node> house = Sleeping(), radio = Sleeping({4, 0, 3});
  const Ref<Propagation> propagation = Add<Propagation>(house, R"({
    "rooms": [{"spaces": [{"corners": [[-5, 0, -5], [1, 0, -5], [1, 0, 3], [-5, 0, 3]]}]},
              {"spaces": [{"corners": [[1, 0, -5], [9, 0, -5], [9, 0, 5], [1, 0, 5]]}]}],
    "portals": [{"position": [0, 0, 3], "connectedRoomIndices": [0, 1]}, {"connectedRoomIndices": [0, 7]}]})");
  Add<PropagationSource>(radio, R"({"soundEventName": "Heal_Circle"})");
  house->SetActive(true);
  radio->SetActive(true);
  m_match.Run(2);
  EXPECT_LT(Distance(propagation->GetVirtualSourceTransform(0)->Position(), {0, 0, 7}), 0.01f);
  EXPECT_NEAR(propagation->GetVirtualSourceObstructionPercentage(0), 10, 0.01);
  EXPECT_THAT(TakeCalls(), HasSubstr("Post Heal_Circle on VirtualSource_Thing"));
  radio->SetPosition({-2, 0, 0});
  TakeCalls();
  EXPECT_EQ(propagation->GetVirtualSourceObstructionPercentage(0), 0);
}

TEST_F(SoundLayerTest, TenPawnsGetAClusterEmitterEach) {
  SoundManager& manager = *SoundManager::Instance;
  const Ref<Node> left = Sleeping({-4, 0, 5}), right = Sleeping({6, 0, 5}), late = Sleeping();
  const Ref<SoundEmitter> shared = manager.GetClusterEmitter(left, 0u);
  EXPECT_EQ(manager.GetClusterEmitter(right, 0u), shared);
  m_roll.Play(shared);
  EXPECT_EQ(shared->GetPosition(), (Vec3{0, 0, 5}));
  for (uint32_t pawn = 1; pawn < 10; ++pawn) EXPECT_TRUE(manager.GetClusterEmitter(Sleeping(), pawn));
  manager.ReleaseClusterEmitter(left);
  const LogCapture log;
  EXPECT_FALSE(manager.GetClusterEmitter(late, 10u));
  EXPECT_THAT(log.Lines(), HasSubstr("exceed the limit of 10"));
  DestroyNow(right);
  manager.ReleaseClusterEmitter(right);
  EXPECT_EQ(manager.GetClusterEmitter(late, 10u), shared);
}

TEST_F(SoundLayerTest, AllSkatersAreHeardWhenTheyStartTogether) {
  for (const char* sound : {"Skate_Sprint", "Skate_Push"}) {
    for (int skater = 0; skater < 9; ++skater) EXPECT_TRUE(SoundEvent::Play(sound, Emitter())) << skater;
  }
}

TEST_F(SoundLayerTest, SoundsForTheLocalPlayerOnlyStaySilentOnOthers) {
  const Ref<SoundEmitter> body = Emitter();
  const Ref<CharacterSoundComponent> character = body->GetNode().Add<CharacterSoundComponent>();
  AudioPreset preset;
  preset.m_GenericSoundStartEvents.m_soundEvents = {m_horn};
  preset.m_PlayerSoundStartEvents.m_soundEvents = {m_roll};
  preset.m_PlayerSoundStartEvents.m_localPlayerOnly = true;
  PlayerAudioManager audio;
  audio.Setup(&body->GetNode());
  for (const bool isLocal : {false, true}) {
    character->m_IsLocalPlayer = isLocal;
    PlayingIds ids;
    audio.Play(&preset, &ids);
    EXPECT_EQ(ids.size(), isLocal ? 2u : 1u);
  }
}

TEST_F(SoundLayerTest, AWidgetUsesItsCurrentSoundPreset) {
  struct Widget : Component, IZanterSelectable {
    Ref<SelectableAudioPreset> GetAudioPreset() const override { return m_preset; }
    Ref<SelectableAudioPreset> m_preset;
    SelectableAudioHandler m_handler;
  };
  const Ref<Node> node = m_world.Create("Widget");
  Widget* widget = node->Add<Widget>();
  widget->m_handler.Initialize(widget);
  const auto submit = [&] { return DispatchAll<ISubmit>(node.Get(), &ISubmit::WhenSubmitted), TakeCalls(); };
  EXPECT_EQ(submit(), "");
  widget->m_preset = m_match.m_client.GetContent().Load<SelectableAudioPreset>("Sounds/Presets/Button");
  EXPECT_THAT(submit(), HasSubstr("Post Ui_Click"));
  widget->m_handler.Teardown();
  EXPECT_THAT(submit(), Not(HasSubstr("Post")));
}

TEST_F(SoundLayerTest, VoicesStayEnglishWithoutAPackageOfTheirOwn) {
  const Ref<Layer::SoundEngineStartup> startup = m_world.Find<Layer::SoundEngineStartup>();
  const LogCapture log;
  startup->OnSoundLanguageChanged(Layer::LanguageID::French);
  EXPECT_EQ(log.Lines(), "");
  startup->Packages().AddPackage("sound_fr.pck");  // no sound bank uses this package
  startup->OnSoundLanguageChanged(Layer::LanguageID::French);
  EXPECT_THAT(log.Lines(), HasSubstr("Error setting audio language to French(France)"));
  EXPECT_EQ(startup->SoundLanguageID(), Layer::LanguageID::English);
  EXPECT_EQ(TakeCalls(), "");
}

TEST(SoundPackagesTest, TheLanguageIsInTheName) {
  using enum Layer::LanguageID;
  for (const auto& [name, language] :
       {std::pair("sound_sfx.pck", Invalid), std::pair("sound_pt-BR.pck", BrazilianPortuguese),
        std::pair("sound_.pck", Invalid), std::pair("en.pck", Invalid), std::pair("v1.2_de", German)}) {
    EXPECT_EQ(Layer::SoundPackageManager::GetLanguageIdFromPackageName(name), language) << name;
  }
}

TEST(WeightedSoundsTest, ARandomNumberSelectsByWeight) {
  WeightedSoundEventCollection collection;
  EXPECT_FALSE(collection.Pick(0));
  collection.m_events = {{1, {{"a"}}}, {1, {{"b"}}}, {2, {{"c"}}}};
  collection.UpdateNormalizedWeights();
  EXPECT_EQ(collection.Pick(0.25f)->m_ID + collection.Pick(0.3f)->m_ID + collection.Pick(1)->m_ID, "abc");
}

}  // namespace
