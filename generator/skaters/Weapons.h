#pragma once
#include "generator/skaters/Pen.h"

namespace Generator {

/// A weapon's origin is the point where it is held. The y axis runs through the fist, the z axis points over the
/// knuckles.
struct Weapon {
  const char* m_name;
  void (*m_draw)(const Pen&);
};
std::span<const Weapon> Weapons();

// In metres from the weapon's origin. Numbers are positions on its y axis.
constexpr float SwordTip = 0.82f, LongSwordTip = 1.3f;
constexpr float SecondGrip = -0.125f;  // where the left hand holds the long sword
constexpr Vec3 BowTip{0, 0.62f, -0.17f};

/// Returns the string from one tip of the bow to the other. Its first bone is the bow, its second the point that is
/// drawn back.
MeshData BowString();

}  // namespace Generator
