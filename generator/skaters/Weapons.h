#pragma once
#include "generator/skaters/Pen.h"

namespace Generator {

/// Each is held at its origin: y runs through the fist, z points over the knuckles.
struct Weapon {
  const char* m_name;
  void (*m_draw)(const Pen&);
};
std::span<const Weapon> Weapons();

// Along y.
constexpr float SwordTip = 0.82f, LongSwordTip = 1.3f;
constexpr float SecondGrip = -0.125f;  // of the long sword
constexpr Vec3 BowTip{0, 0.62f, -0.17f};

/// From tip to tip. Its first bone is the bow, its second the point that is drawn.
MeshData BowString();

}  // namespace Generator
