#pragma once
#include "engine/math/Vec3.h"

namespace Zanter {

/// How to throw at something that moves, and the root finders behind that (Schwarze, Graphics Gems, 1990).
class PassHelper {
public:
  static constexpr bool IsZero(double d) { return d > -1e-9 && d < 1e-9; }

  // The real roots of a polynomial, whose leading coefficient comes first and isn't 0. Each returns how many there are;
  // they come unsorted, and the remaining outputs are NaN.
  static int SolveQuadric(double c0, double c1, double c2, double& s0, double& s1);
  static int SolveCubic(double c0, double c1, double c2, double c3, double& s0, double& s1, double& s2);
  static int SolveQuartic(double c0, double c1, double c2, double c3, double c4, double& s0, double& s1, double& s2,
                          double& s3);

  /// The launch velocity `s0` of the flattest arc that meets the target, and the seconds until then. `gravity` pulls
  /// along -y. False, and zeros, when the target is out of reach or there is no gravity.
  static bool solve_ballistic_arc(Engine::Vec3 proj_pos, double proj_speed, Engine::Vec3 target_pos,
                                  Engine::Vec3 target_velocity, double gravity, Engine::Vec3& s0, double& time);
};

}  // namespace Zanter
