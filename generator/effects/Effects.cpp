// Textures for particles, and noise for shaders.
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "generator/common/Noise.h"
#include "generator/common/Output.h"

namespace Generator {
namespace {

/// Writes the pictures of particles: a light that fades outwards, and a puff of smoke.
void WriteParticles(Output& out) {
  constexpr int size = 128;
  const auto fade = [](int x, int y) {
    const float dx = (float(x) + 0.5f) * 2 / size - 1, dy = (float(y) + 0.5f) * 2 / size - 1;
    return Clamp01(1 - std::sqrt(dx * dx + dy * dy));
  };
  const char* clamped = ", \"wrap\": \"Clamp\"";
  out.WriteTexture(
      "spark", size, [&](int x, int y) { return Colour::White.WithAlpha(fade(x, y) * fade(x, y)); }, clamped);
  out.WriteTexture(
      "smoke", size,
      [&](int x, int y) {
        const float soft = fade(x, y), cloud = 0.65f + 0.7f * Grain(x * 4, y * 4, 4, 4, 13);
        return Colour::White.WithAlpha(soft * (2 - soft) * cloud * 0.8f);
      },
      clamped);
}

/// Writes blue noise with 64 × 64 numbers. Each value occurs equally often, and neighbours differ as much as possible,
/// so that errors of a shader that takes few samples look like fine grain. Each number goes to the pixel with the
/// fewest neighbours so far (the "void and cluster" method).
void WriteBlueNoise(Output& out) {
  constexpr int side = 64, radius = 9;
  std::vector<float> density(side * side);
  std::vector<int> ranks(side * side, -1);
  Random random(5);
  for (float& c : density) c = random.Float(0, 1e-3f);  // decides between pixels with the same density
  for (int rank = 0; rank < side * side; ++rank) {
    size_t emptiest = 0;
    for (size_t i = 0; i < ranks.size(); ++i) {
      if (ranks[i] < 0 && (ranks[emptiest] >= 0 || density[i] < density[emptiest])) emptiest = i;
    }
    ranks[emptiest] = rank;
    const int x = int(emptiest) % side, y = int(emptiest) / side;
    for (int dy = -radius; dy <= radius; ++dy) {
      for (int dx = -radius; dx <= radius; ++dx) {
        const float near = Max(0, 1 - float(dx * dx + dy * dy) / (radius * radius));
        density[size_t((y + dy + side) % side * side + (x + dx + side) % side)] +=
            near * near * near * near * near * near;
      }
    }
  }
  out.WriteTexture(
      "bluenoise", side, [&](int x, int y) { return Colour::White * (float(ranks[size_t(y * side + x)] / 16) / 255); },
      ", \"filter\": \"Nearest\"");

  // The same numbers as 3D points, for the cells of volumetric light. Numbers that are far apart in the list are
  // independent.
  std::string samples;
  for (size_t i = 0; i < ranks.size(); ++i) {
    const auto share = [&](size_t at) { return (float(ranks[at % ranks.size()]) + 0.5f) / float(ranks.size()); };
    samples += Format("{0}[{1:F3}, {2:F3}]", i ? "," : "", share(i), share(i + ranks.size() / 2 + side / 2));
  }
  out.Write(
      "Global/BlueNoiseSamples.json",
      Format(R"({{ "type": "BlueNoiseSamples", "sampleSpaceWidth": {0}, "sampleSpaceHeight": {0}, "samples": [{1}] }})",
             side, samples));
}

}  // namespace

void Generate(Output& out) {
  WriteParticles(out);
  WriteBlueNoise(out);
}

}  // namespace Generator
