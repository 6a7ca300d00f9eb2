#include "engine/app/TestApp.h"
#include "engine/sound/OpenAlDevice.h"
#include "engine/sound/Recording.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/SoundStream.h"
#include "engine/sound/Sounds.h"

#include <gtest/gtest.h>
#include <fstream>

using namespace Engine;

namespace {

TEST(RecordingTest, RoundTripAndInvalidFiles) {
  const Recording recording{.m_rate = 8000, .m_channels = 2, .m_samples = {1, -2, 32767, -32768}};
  const Buffer file = recording.Write();
  const std::optional<Recording> read = Recording::Read(file);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->m_samples, recording.m_samples);
  EXPECT_EQ(read->Length(), 2 / 8000.0f);
  for (size_t size = 0; size < file.size(); ++size) {  // a truncated file has at most a part of the samples
    const std::optional<Recording> cut = Recording::Read(Bytes(file).first(size));
    EXPECT_TRUE(!cut || cut->m_samples.size() < 4);
  }
  for (const size_t offset : {20, 22, 34}) {  // the positions of format, channels and bits
    Buffer other = file;
    other[offset] = 9;
    EXPECT_FALSE(Recording::Read(other)) << offset;
  }
}

constexpr double Silence = 2;  // OpenAL adds noise when it rounds

/// One second of noise, and a sound bank that plays it in several ways.
struct NoiseContent {
  const std::filesystem::path m_folder = testing::TempDir() + "/noise-" + std::to_string(getpid());

  NoiseContent() {
    Recording noise;
    Random random;
    for (int i = 0; i < noise.m_rate; ++i) noise.m_samples.push_back(int16_t(random.Int(-8000, 8000)));
    std::filesystem::create_directories(m_folder / "Sounds");
    std::ofstream(m_folder / "Sounds/noise.wav") << TextOf(noise.Write());
    std::ofstream(m_folder / "Sounds/noises.json") << R"({ "type": "SoundBank", "sounds": [
        { "name": "Music", "loops": true, "parameters": ["Volume_Music"],
          "takes": [{ "file": "Sounds/noise", "length": 1 }] },
        { "name": "Roll", "loops": true, "maxDistance": 25,
          "takes": [{ "file": "Sounds/noise", "length": 1 }] },
        { "name": "Whisper", "volume": 0.001,
          "takes": [{ "file": "Sounds/noise", "length": 1 }] },
        { "name": "Hush", "stops": ["Music"], "stopFadeMs": 0 } ] })";
    std::ofstream(m_folder / "Sounds/packed.json") << R"({ "type": "SoundBank", "isPackaged": true, "sounds": [
        { "name": "Packed", "loops": true, "maxInstances": 1, "takes": [{ "file": "Sounds/noise", "length": 1 }] } ] })";
  }
  ~NoiseContent() { std::filesystem::remove_all(m_folder); }
};

/// Plays sounds into memory.
struct OpenAlDeviceTest : testing::Test {
  NoiseContent m_content;
  TestApp m_app{{.m_content = m_content.m_folder}};
  OpenAlDevice* m_device = new OpenAlDevice(m_app.GetContent(), OpenAlDevice::Output::Memory);
  Sounds m_sounds{m_app.GetWorld(), std::unique_ptr<ISoundDevice>(m_device)};
  Ref<Node> m_source;

  OpenAlDeviceTest() {
    m_app.GetWorld().AddScene("Scene", std::make_unique<Node>("Scene"));
    m_source = m_app.GetWorld().Create("Source");
    m_sounds.Add(m_source, "Source");
  }

  struct Loudness {
    double m_left = 0, m_right = 0;
  };
  /// Returns the loudness during the next tenth of a second.
  Loudness Listen() {
    m_app.RunFrames(1);
    m_device->Render(0.05f);  // lets changes fade in first
    const std::vector<int16_t> samples = m_device->Render(0.1f);
    Loudness sum;
    for (size_t i = 0; i < samples.size(); i += 2) {
      sum.m_left += std::abs(samples[i]);
      sum.m_right += std::abs(samples[i + 1]);
    }
    return {sum.m_left / double(samples.size() / 2), sum.m_right / double(samples.size() / 2)};
  }
};

TEST_F(OpenAlDeviceTest, AppliesVolumePauseAndStop) {
  EXPECT_LT(Listen().m_left, Silence);
  m_sounds.Post("Music", m_source);
  const double full = Listen().m_left;
  EXPECT_GT(full, 1000);
  m_sounds.SetParameter("Volume_Music", 50);
  const double half = Listen().m_left;
  EXPECT_GT(half, full * 0.1);
  EXPECT_LT(half, full * 0.7);
  m_sounds.Act("Music", m_source, SoundAction::Pause);
  EXPECT_LT(Listen().m_left, Silence);
  m_sounds.Act("Music", m_source, SoundAction::Resume);
  EXPECT_GT(Listen().m_left, half / 2);
  m_sounds.StopAll();
  EXPECT_LT(Listen().m_left, Silence);
}

TEST_F(OpenAlDeviceTest, PansByThePositionOfTheNode) {
  const Ref<Node> ears = m_app.GetWorld().Create("Ears", {.m_pose = Pose{{100, 0, 100}}});
  m_sounds.SetListener(ears);
  m_sounds.Post("Roll", m_source);
  EXPECT_LT(Listen().m_left, Silence);  // too far away to be heard
  m_source->SetPosition({105, 0, 100});
  const Loudness right = Listen();
  EXPECT_GT(right.m_right, 2 * right.m_left);
  ears->SetRotation(Quat::FromEuler(0, 180, 0));
  const Loudness turned = Listen();
  EXPECT_GT(turned.m_left, 2 * turned.m_right);
  m_sounds.SetPose(m_source, {115, 0, 100}, Vec3::Forward, Vec3::Up);
  EXPECT_LT(Listen().m_left, turned.m_left * 0.8);
}

TEST_F(OpenAlDeviceTest, LoudestSoundsGetTheVoices) {
  for (int i = 0; i < 500; ++i) m_sounds.Post("Whisper", m_source);
  EXPECT_LT(Listen().m_left, 200);
  m_sounds.Post("Music", m_source);
  EXPECT_GT(Listen().m_left, 1000);
  m_sounds.Post("Hush", m_source);
  EXPECT_LT(Listen().m_left, 200);
}

TEST_F(OpenAlDeviceTest, PackagedBanksAreSilentUntilLoaded) {
  EXPECT_TRUE(m_sounds.Post("Packed", m_source));
  EXPECT_FALSE(m_sounds.Post("Packed", m_source));  // only one instance may play at a time
  EXPECT_LT(Listen().m_left, Silence);
  bool isLoaded = false;
  EXPECT_TRUE(m_sounds.LoadBankInBackground("packed", [&] { isLoaded = true; }));
  ASSERT_TRUE(m_app.RunUntil([&] { return isLoaded; }, 1e4));
  EXPECT_GT(Listen().m_left, 1000);
  m_sounds.UnloadBank("packed");
  EXPECT_LT(Listen().m_left, Silence);
}

/// The second of noise repeated four times, which is streamed from its file.
struct SoundStreamTest : OpenAlDeviceTest {
  SoundStreamTest() {
    const Recording noise = *Recording::Load(m_app.GetContent(), "Sounds/noise");
    Recording longer;
    for (int i = 0; i < 4; ++i) std::ranges::copy(noise.m_samples, std::back_inserter(longer.m_samples));
    std::ofstream(m_content.m_folder / "Sounds/long.wav") << TextOf(longer.Write());
  }
  /// Plays a file with frames of this length in seconds, and returns the samples.
  std::vector<int16_t> Play(const std::string& file, bool loops, float frame, int frames) {
    const ISoundDevice::Voice voice{.m_loops = loops};
    std::vector<int16_t> samples;
    m_device->Start(1, file, voice, 0.5f);
    for (int i = 0; i < frames; ++i) {
      std::ranges::copy(m_device->Render(frame), std::back_inserter(samples));
      m_device->Change(1, voice);
    }
    m_device->End(1, false);
    return samples;
  }
  static bool EndsSilent(const std::vector<int16_t>& samples) {
    return std::ranges::all_of(std::span(samples).last(1000), [](int sample) { return std::abs(sample) < Silence; });
  }
};

TEST_F(SoundStreamTest, LoopsLikeASoundInMemory) {
  ASSERT_TRUE(LongRecording::Open(m_app.GetContent().Locate("Sounds/long.wav")));
  const std::vector<int16_t> streamed = Play("Sounds/long", true, 0.25f, 36);
  EXPECT_TRUE(EndsSilent(m_device->Render(0.25f)));  // silent immediately, although more samples were buffered
  const std::vector<int16_t> kept = Play("Sounds/noise", true, 0.25f, 36);
  ASSERT_EQ(streamed.size(), kept.size());
  ASSERT_FALSE(EndsSilent(kept));
  for (size_t i = 1000; i < kept.size(); ++i) ASSERT_NEAR(streamed[i], kept[i], 2 * Silence) << i;
}

TEST_F(SoundStreamTest, EndsOnlyAtTheEndOfTheFile) {
  EXPECT_FALSE(EndsSilent(Play("Sounds/long", false, 0.25f, 13)));
  EXPECT_TRUE(EndsSilent(m_device->Render(0.5f)));
  EXPECT_TRUE(EndsSilent(Play("Sounds/long", false, 0.25f, 20)));
  m_device->Start(1, "Sounds/long", {.m_loops = true}, 0);
  EXPECT_TRUE(EndsSilent(m_device->Render(5)));
  m_device->Change(1, {.m_loops = true});
  EXPECT_FALSE(EndsSilent(m_device->Render(0.25f)));
}

TEST_F(OpenAlDeviceTest, RecordingsMatchTheLengthsInTheBanks) {
  const Ref<SoundBank> bank = m_app.GetContent().Load<SoundBank>("Sounds/Effects");
  ASSERT_TRUE(bank);
  for (const SoundDefinition& event : bank->m_sounds) {
    for (const SoundTake& take : event.m_takes) {
      const std::optional<std::string> file = m_app.GetContent().LoadText(take.m_file + ".wav");
      const std::optional<Recording> recording = file ? Recording::Read(BytesOf(*file)) : std::nullopt;
      ASSERT_TRUE(recording) << take.m_file;
      EXPECT_NEAR(recording->Length(), take.m_length, 1e-4);
    }
  }
}

}  // namespace
