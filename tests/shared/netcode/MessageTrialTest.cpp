#include "fuzz/Messages.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <random>

namespace {

/// Reads the fuzzer's seeds, each also with a few hundred random changes. Inputs with which the fuzzer finds a fault
/// must be added to the seeds.
TEST(MessageTrialTest, ReadsDamagedFramesSafely) {
  MessageTrial trial;
  std::mt19937 random(3);
  int seeds = 0;
  for (const auto& entry : std::filesystem::directory_iterator("fuzz/seeds/messages")) {
    std::ifstream file(entry.path(), std::ios::binary);
    const Zanter::Buffer seed((std::istreambuf_iterator<char>(file)), {});
    SCOPED_TRACE(entry.path());
    trial.Run(seed);
    for (int i = 0; i < 300; ++i) {
      Zanter::Buffer damaged = seed;
      for (uint32_t hits = 1 + random() % 4; hits-- > 0;)
        damaged[1 + random() % (damaged.size() - 1)] = uint8_t(random());
      if (random() % 4 == 0) damaged.resize(2 + random() % (damaged.size() - 1));
      trial.Run(damaged);
    }
    ++seeds;
  }
  EXPECT_GT(seeds, 60);
}

}  // namespace
