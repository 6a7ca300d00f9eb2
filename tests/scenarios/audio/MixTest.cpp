#include "base/math/shapes/SimpleShape.h"
#include "client/game/audio/hooks/SkateSounds.h"
#include "client/game/audio/packages/SoundPackages.h"
#include "client/game/audio/spatial/SpatialAudio.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/sound/SoundBank.h"
#include "tests/scenarios/audio/Listening.h"

using namespace Zanter;

namespace {

using MixTest = Listening;

TEST_F(MixTest, ASkaterIsPannedFromLeftToRight) {
  Hush();
  const Ref<Node> skater = Sleeping({-9, 0, 2});
  Add<SoundEmitter>(skater, R"({"isDynamic": true})");
  Add<SkateSounds>(skater);
  skater->SetActive(true);
  const auto balanceAfter = [&](int frames) {
    while (frames--) {
      skater->SetPosition(skater->Position() + Vec3{0.1f, 0, 0});
      m_match.Frame();
    }
    return Level(0.5, Side::Right) - Level(0.5, Side::Left);
  };
  EXPECT_LT(balanceAfter(60), -6);
  EXPECT_GT(balanceAfter(90), 6);
  m_match.Run(1.5);
  EXPECT_LT(Listen(0.2), Silence);  // the player stands still
}

TEST_F(MixTest, ARoomHasReverb) {
  Hush();
  const Ref<SoundEmitter> source = Emitter({0, 0, 1});
  const auto tail = [&] {
    SoundEvent::Play("Skate_Land", source);
    m_match.Run(0.3);
    return Listen(0.2);
  };
  const double dry = tail();
  const Ref<Node> room = Sleeping();
  Add<Tessaryn::SimpleShape::SimpleShapeBox>(room);
  Add<Tessaryn::Sound::SoundRoom>(room, R"({"reverbAuxBus": {"ID": "Reverb_Room"}})");
  room->SetActive(true);
  m_match.Run(0.5);
  EXPECT_GT(tail(), dry + 20);
  Destroy(room);
  m_match.Run(2.5);
  EXPECT_LT(tail(), Silence);
}

TEST_F(MixTest, AWallMufflesSoundsBehindIt) {
  Hush();
  const Ref<SoundEmitter> source = Emitter({0, 0, 6});
  const auto blow = [&] {
    SoundEvent::Play("Shield_Block", source);
    const double level = Listen(0.3);
    m_match.Run(0.5);
    return level;
  };
  const double open = blow();
  const Ref<Node> wall = m_world.Instantiate(m_match.m_client.GetContent().Load<Node>("Templates/Arena/Block"),
                                             {.m_pose = Pose{{0, 0, 3}}});
  wall->SetLocalScale({8, 8, 0.5f});
  EXPECT_LT(blow(), open - 5);
  EXPECT_GT(blow(), open - 14) << "what matters in a fight is still heard";
  DestroyNow(*wall);
  EXPECT_GT(blow(), open - 2);
}

/// The match also reports the start of a capture when all players leave the zone.
TEST_F(MixTest, TheCaptureOfAnEmptyZoneIsSilent) {
  Hush();
  const Ref<SoundEmitter> zone = Emitter({0, 0, 1});
  const auto capture = [&](float players) {
    zone->SetRTPC(SoundId("Zone_Players").Value(), players, 0);
    for (const char* sound : {"Zone_CaptureStart", "Zone_Capturing"}) SoundEvent::Play(sound, zone);
    return Listen(0.4);
  };
  EXPECT_LT(capture(0), Silence);
  EXPECT_GT(capture(1), -50);
}

TEST_F(MixTest, EachVolumeSilencesItsGroupAndNoOther) {
  Hush();
  auto& options = Main::Instance->DataManager().m_gameOptionsConfig.m_Audio;
  const struct {
    GameOptionsParamInt& m_volume;
    const char* m_sound;
  } groups[] = {{options.m_VolumeAmbiance, "Arena_Ambiance"},
                {options.m_VolumeMusic, "Music_Menu"},
                {options.m_VolumeVoice, "Announcer_Intro"},
                {options.m_VolumeSFX, "Match_Horn"},
                {options.m_VolumeMain, nullptr}};
  for (const auto& muted : groups) {
    muted.m_volume = 0;
    options.SaveAndApply();
    for (const auto& played : std::span(groups, 4)) {
      SoundEvent::Play(played.m_sound);
      const double level = Listen(0.3);
      EXPECT_TRUE(&played == &muted || !muted.m_sound ? level < Silence : level > -55) << played.m_sound << level;
      SoundController::RestartSequence();
      m_match.Run(0.2);
    }
    muted.m_volume = 100;
  }
}

TEST_F(MixTest, MenuMusicLeavesForTheMatchAndComesBack) {
  auto& options = Main::Instance->DataManager().m_gameOptionsConfig.m_Audio;
  options.m_VolumeAmbiance = 0, options.m_VolumeVoice = 0, options.m_VolumeSFX = 0;
  options.SaveAndApply();
  ClientFlow& flow = Main::Instance->ClientFlow();
  EXPECT_GT(Listen(2), -40);
  Server::MatchOrder order = LocalMatch::Order();
  order.m_GameDuration = 4;
  m_match.Serve(order);
  ASSERT_TRUE(flow.LaunchStandardMatchmaking() && m_match.RunUntil([&] { return flow.IsInMatch(); }));
  m_match.Run(2.05);
  EXPECT_LT(Listen(1), Silence);
  ASSERT_TRUE(m_match.RunUntil([&] { return !Main::Instance->GameManager(); }));
  m_match.Run(6);  // the fanfare has ended
  EXPECT_GT(Listen(1), -40);
  EXPECT_EQ(CookiesOut(), 1);
}

TEST_F(MixTest, WithoutItsPackageASoundIsSilentButHasItsDuration) {
  Hush();
  using Type = Tessaryn::Sound::SoundPackageManager::PackageType;
  m_world.Find<Tessaryn::Sound::SoundEngineStartup>()->Packages().UnloadPackagesForType(Type::VO);
  EXPECT_TRUE(SoundEvent::Play("Announcer_Intro"));
  EXPECT_LT(Listen(3), Silence);
  EXPECT_EQ(CookiesOut(), 0);
}

TEST_F(MixTest, TheCrowdClapsWhenTheServerRelaysIt) {
  Server::MatchOrder order = LocalMatch::Order();
  order.m_GameDuration = 60;
  order.m_Bots = BotSpawnMode::Disabled;
  m_match.Serve(order);
  ASSERT_TRUE(m_match.Join());
  m_match.Run(4);
  Hush();
  m_match.Run(2);
  EXPECT_FALSE(m_match.m_server->RelayChat("!dance"));
  const double before = Listen(0.5);
  EXPECT_TRUE(m_match.m_server->RelayChat("!CLAP"));
  m_match.Run(1.5);
  EXPECT_GT(Listen(2), std::max(before + 10, -45.0));
}

/// Nine skaters within a few metres attack and are hit twice per second, while announcer, crowd and explosions sound.
TEST_F(MixTest, AFightOfAllSkatersLeavesHeadroom) {
  Hush();
  SoundController::SetMainAux(SoundId("Reverb_Arena").Value());
  std::vector<Ref<SoundEmitter>> skaters;
  for (int i = 0; i < 9; ++i) {
    skaters.push_back(Emitter(Quat::FromEuler(0, 40 * float(i), 0) * Vec3{0, 0, 0.6f * float(i)}));
    SoundEvent::Play("Skate_Roll", skaters.back());
  }
  const char* blows[] = {"Sword_Swing", "Hit_Light",    "Longsword_Swing", "Hit_Heavy",
                         "Bow_Shoot",   "Shield_Block", "Flask_Burst"};
  Random random;
  for (int frame = 0; frame < 480; ++frame, m_match.Frame()) {
    for (const Ref<SoundEmitter>& skater : skaters) {
      if (random.Int(0, 15) == 0) SoundEvent::Play(blows[random.Int(0, 7)], skater);
    }
    if (frame % 120) continue;
    for (const char* sound : {"Arrow_Explode", "Announcer_Domination", "Crowd_Cheer"}) SoundEvent::Play(sound);
  }
  const auto [lowest, highest] = std::ranges::minmax(m_sounds.Mix().m_samples);
  EXPECT_LT(20 * std::log10(std::max(-lowest, int(highest)) / 32768.0), -1);
}

TEST_F(Deaf, OnlyTheMenuMusicOutlastsTenMatches) {
  ClientFlow& flow = Main::Instance->ClientFlow();
  m_match.Run(4);
  const int awake = SoundController::RegisteredSoundEmittersCount();
  for (int round = 0; round < 10; ++round) {
    m_match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Pace = Server::Pace::Test, .m_GameDuration = 3});
    ASSERT_TRUE(flow.LaunchStandardMatchmaking() && m_match.RunUntil([&] { return flow.IsInMatch(); }));
    m_match.Run(1);
    if (round % 2) flow.LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit);
    ASSERT_TRUE(m_match.RunUntil([&] { return !Main::Instance->GameManager(); }));
    m_match.Run(0.5);
    flow.LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit);  // leaves the screens after the match
    ASSERT_TRUE(m_match.RunUntil([&] { return flow.IsIdle(); }));
  }
  m_match.Run(6);
  EXPECT_EQ(CookiesOut(), 1);
  EXPECT_TRUE(SoundController::DefaultEmitter()->IsEventPlaying(SoundId("Music_Menu").Value()));
  EXPECT_EQ(SoundController::RegisteredSoundEmittersCount(), awake);
}

/// A click is a larger difference between two samples than all others near the ends of the recording.
TEST(RecordingsTest, NoLoopClicksAtItsSeam) {
  Client client;
  for (const Ref<SoundBank>& bank : client.GetContent().LoadAll<SoundBank>("Sounds")) {
    for (const SoundDefinition& sound : bank->m_sounds) {
      for (const SoundTake& take : sound.m_loops ? sound.m_takes : std::vector<SoundTake>()) {
        const Recording recording = Recording::Load(client.GetContent(), take.m_file).value();
        const std::vector<int16_t>& samples = recording.m_samples;
        const auto channels = size_t(recording.m_channels), near = 400 * channels;
        const auto stepTo = [&](size_t i) {
          return std::abs(samples[i % samples.size()] - samples[(i - channels) % samples.size()]);
        };
        for (size_t channel = 0; channel < channels; ++channel) {
          const size_t seam = samples.size() + channel;
          int largest = 0;
          for (size_t i = channels; i < near; i += channels) {
            largest = std::max({largest, stepTo(seam + i), stepTo(seam - i)});
          }
          EXPECT_LE(stepTo(seam), largest) << take.m_file << ", channel " << channel;
        }
      }
    }
  }
}

}  // namespace
