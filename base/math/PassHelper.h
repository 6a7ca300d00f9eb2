#pragma once
#include "engine/math/Vec3.h"

namespace Zanter {

/// Calculates throws at moving targets, with the root finders that this needs (Schwarze, Graphics Gems, 1990).
class PassHelper {
public:
  static constexpr bool IsZero(double d) { return d > -1e-9 && d < 1e-9; }

  // These find the real roots of a polynomial and return their number. The leading coefficient comes first and must not
  // be 0. The roots are unsorted, and unused outputs are NaN.
  static int SolveQuadric(double c0, double c1, double c2, double& s0, double& s1);
  static int SolveCubic(double c0, double c1, double c2, double c3, double& s0, double& s1, double& s2);
  static int SolveQuartic(double c0, double c1, double c2, double c3, double c4, double& s0, double& s1, double& s2,
                          double& s3);

  /// Calculates the launch velocity `s0` of the flattest arc that hits the target, and the time of flight in seconds.
  /// `gravity` acts along -y. Returns false and zeros if the target is out of reach or there is no gravity.
  static bool solve_ballistic_arc(Engine::Vec3 proj_pos, double proj_speed, Engine::Vec3 target_pos,
                                  Engine::Vec3 target_velocity, double gravity, Engine::Vec3& s0, double& time);
};

}  // namespace Zanter
