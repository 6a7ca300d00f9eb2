#pragma once
#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundCookiePool.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/audio/presets/AudioPreset.h"
#include "engine/type/Json.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>
#include <fstream>

/// The whole client with its mixed sound. If the environment variable SOUND_FOLDER is set, each test writes its sound
/// there as a WAV file.
class Listening : public testing::Test {
public:
  template <class T> using Ref = Engine::Ref<T>;
  enum class Side { Left, Right, Both };
  static constexpr double Silence = -85;  // dBFS; not lower, because the mixer adds noise when it rounds

  explicit Listening(bool mixes = true) : m_match({.m_mixes = mixes}) {}
  ~Listening() override {
    const char* folder = std::getenv("SOUND_FOLDER");
    if (!folder || m_sounds.Mix().m_samples.empty()) return;
    const std::string name = testing::UnitTest::GetInstance()->current_test_info()->name();
    std::ofstream(std::filesystem::path(folder) / (name + ".wav")) << Engine::TextOf(m_sounds.Mix().Write());
  }

  /// Stops the music and the sounds that play at the start.
  void Hush() {
    m_match.Run(1);
    Zanter::SoundController::RestartSequence();
    m_match.Run(0.1);
  }
  /// Returns the average level of the last seconds, in dBFS.
  double Level(double seconds, Side side = Side::Both) const {
    const Engine::Recording& mix = m_sounds.Mix();
    const auto last = std::span(mix.m_samples).last(2 * size_t(seconds * mix.m_rate));
    double sum = 1e-9, count = 0;
    for (size_t i = side == Side::Right; i < last.size(); i += side == Side::Both ? 1 : 2, ++count)
      sum += std::pow(last[i] / 32768.0, 2);
    return 10 * std::log10(sum / count);
  }
  double Listen(double seconds) {
    m_match.Run(seconds);
    return Level(seconds);
  }

  /// Adds a component with these fields to a node that isn't active yet.
  template <class T> Ref<T> Add(const Ref<Engine::Node>& node, std::string_view fields = "{}") {
    const Ref<T> component = node->Add<T>();
    EXPECT_EQ(Engine::ReadJson(fields, *component), "");
    return component;
  }
  Ref<Engine::Node> Sleeping(Engine::Vec3 position = {}) {
    const Ref<Engine::Node> node = m_world.Create("Thing", {.m_pose = Engine::Pose{position}});
    node->SetActive(false);
    return node;
  }
  Ref<Zanter::SoundEmitter> Emitter(Engine::Vec3 position = {}) {
    return m_world.Create("Thing", {.m_pose = Engine::Pose{position}})->Add<Zanter::SoundEmitter>();
  }
  int CookiesOut() const { return Tessaryn::Sound::SoundCookiePool::Of(m_world).GetUsedCookieCount(); }

  LocalMatch m_match;
  Engine::World& m_world = m_match.m_client.GetWorld();
  Engine::Sounds& m_sounds = Engine::Sounds::Of(m_world);
};

/// For tests that don't need the mixed sound.
struct Deaf : Listening {
  Deaf() : Listening(false) {}
};
