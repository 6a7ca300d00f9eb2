#include <gtest/gtest.h>

#include <bit>

#include "engine/math/Bounds.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"
#include "engine/math/Mat4.h"
#include "engine/math/Plane.h"
#include "engine/math/Random.h"
#include "engine/math/Vec2.h"

using namespace Engine;

namespace {

/// Splits results into floats, checks each of them, and combines all of them to one hash.
struct Results {
  uint64_t m_hash = 14695981039346656037u;
  bool m_finite = true;

  void Add(float value) {
    m_finite &= std::isfinite(value);
    m_hash = (m_hash ^ std::bit_cast<uint32_t>(value)) * 1099511628211u;
  }
  void Add(Vec2 v) { Add(v.x), Add(v.y); }
  void Add(Vec3 v) { Add(v.x), Add(v.y), Add(v.z); }
  void Add(Quat q) { Add(Vec3{q.x, q.y, q.z}), Add(q.w); }
  void Add(Colour c) { Add(Vec3{c.r, c.g, c.b}), Add(c.a); }
  void Add(const Mat4& m) {
    for (const Vec4& column : m.m_columns) Add(column.Xyz()), Add(column.w);
  }
};

/// Calls every function that could return invalid numbers, with arguments from `draw`.
template <class Draw> void CallEverything(Draw draw, Results& out) {
  auto vector = [&] {
    const float x = draw(), y = draw(), z = draw();
    return Vec3{x, y, z};
  };
  const float a = draw(), b = draw(), c = draw(), d = draw();
  const Vec3 u = vector(), v = vector(), w = vector();

  for (float result : {Sin(a), Cos(a), Tan(a), Asin(a), Acos(a), Atan2(a, b), Round(a), Repeat(a, b), Lerp(a, b, c),
                       DeltaAngle(a, b), InverseLerp(a, b, c), MoveTowards(a, b, c), Noise(a, b)}) {
    out.Add(result);
  }
  out.Add(float(RoundToInt(a)) + float(FloorToInt(b)) + float(CeilToInt(c)));
  float speed = a;
  out.Add(SmoothDamp(b, c, speed, d, a));
  out.Add(speed);

  out.Add(Vec2{a, b}.Normalized());
  out.Add(SignedAngle(Vec2{a, b}, Vec2{c, d}));
  out.Add(MoveTowards(Vec2{a, b}, Vec2{c, d}, u.x));
  out.Add(ClampLength(Vec2{a, b}, c));

  for (Vec3 result : {u.Normalized(), Lerp(u, v, a), MoveTowards(u, v, a), ClampLength(u, a), Project(u, v),
                      ProjectOnPlane(u, v), Plane::Through(u, v).Nearest(u), Bounds{u, v}.Nearest(w)}) {
    out.Add(result);
  }
  out.Add(Angle(u, v));
  out.Add(SignedAngle(u, v, w.Normalized()));
  Vec3 velocity = w;
  out.Add(SmoothDamp(u, v, velocity, a, b));
  out.Add(velocity);

  const Quat turns[] = {Quat::FromEuler(u), Quat::AngleAxis(a, u), Quat::LookRotation(u, v), Quat::FromTo(u, v),
                        Quat{0, 0, 0, 0}};
  for (const Quat& turn : turns) {
    out.Add(turn);
    out.Add(turn.ToEuler());
    out.Add(Angle(turn, turns[0]));
    out.Add(Slerp(turn, turns[1], b));
    out.Add(MoveTowards(turn, turns[1], b));
  }
  out.Add(Mat4::FromPose(u, turns[0], v).Inverse());

  out.Add(Curve({{a, b, c, d}, {c, d, a, b}, {d, a, 1, 1}}).At(u.x));
  out.Add(Gradient{{{a, {}}, {b, Colour::Black}}, {{c, 1}, {d, 0}}}.At(u.y));
}

TEST(ExactnessTest, DegenerateArgumentsStayFinite) {
  // Zero, tiny numbers, numbers around the limits below which a value counts as zero, normal numbers, and huge ones.
  constexpr float values[] = {0, -0.0f, 1.4e-45f, 1e-38f, -1e-20f, 9.9e-6f, 1e-5f, 1.1e-5f,       0.5f,  1,
                              1, -1,    1,        -90,    180,     360,     1e6f,  2147483648.0f, 1e18f, -1e18f};
  Random random(1);
  Results results;
  for (int i = 0; i < 60000 && results.m_finite; ++i) {  // each round uses 20 to 35 arguments
    CallEverything([&] { return values[random.Int(0, std::size(values))]; }, results);
    ASSERT_TRUE(results.m_finite) << "in round " << i;
  }
}

/// The result must be the same for every compiler and optimization level, because client and server must calculate
/// identically.
TEST(ExactnessTest, ResultsAreBitExact) {
  Random random(2);
  Results results;
  for (int i = 0; i < 20000; ++i) CallEverything([&] { return random.Float(-10, 10); }, results);
  EXPECT_EQ(results.m_hash, 3710094353221615177u);
}

}  // namespace
