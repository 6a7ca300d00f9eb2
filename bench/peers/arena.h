// The static world and the path with which all character controllers are measured: a floor, 4 walls and 495 boxes.
#pragma once
#include <cmath>
#include <cstdint>
#include <vector>

struct Box {
  float x, y, z, hx, hy, hz, yaw;
};  // centre, half sizes, rotation about the up axis (y)
constexpr float capsuleRadius = 0.4f, capsuleHeight = 1.8f;

inline std::vector<Box> arena(bool turned) {
  std::vector<Box> all = {{0, -0.5f, 0, 42, 0.5f, 42, 0},
                          {41, 5, 0, 1, 5, 42, 0},
                          {-41, 5, 0, 1, 5, 42, 0},
                          {0, 5, 41, 42, 5, 1, 0},
                          {0, 5, -41, 42, 5, 1, 0}};
  uint32_t seed = 7;
  auto unit = [&seed] { return seed = seed * 1664525u + 1013904223u, float(seed >> 8) / float(1 << 24); };
  while (all.size() < 500) {
    const float hy = 0.05f + 1.5f * unit() * unit();  // from kerbs that characters can step on to pillars of 3 m
    const float x = 80 * unit() - 40, z = 80 * unit() - 40, hx = 0.3f + 1.5f * unit(), hz = 0.3f + 1.5f * unit(),
                yaw = 3.14159f * unit();
    all.push_back({x, hy, z, hx, hy, hz, turned ? yaw : 0.0f});
  }
  return all;
}

// Walks at 7 m/s with 60 ticks per second, and changes direction every 2 seconds. The walk starts again after a minute,
// so that the average doesn't depend on how long a benchmark runs. step() then returns true, and the character returns
// to the start.
struct Walk {
  uint32_t tick = 0;
  bool step(float& dx, float& dz) {
    const bool again = tick == 3600;
    if (again) tick = 0;
    const float angle = float((tick++ / 120) * 2654435761u >> 16) * 1e-4f;
    dx = std::cos(angle) * 7.0f / 60;
    dz = std::sin(angle) * 7.0f / 60;
    return again;
  }
};
