#include "engine/math/Math.h"

#include <gtest/gtest.h>

#include "engine/math/Bounds.h"
#include "engine/math/Colour.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"
#include "engine/math/Mat4.h"
#include "engine/math/Plane.h"
#include "engine/math/Random.h"
#include "engine/math/Vec2.h"

using namespace Engine;

namespace Engine {
std::ostream& operator<<(std::ostream& out, Vec3 v) { return out << "(" << v.x << ", " << v.y << ", " << v.z << ")"; }
std::ostream& operator<<(std::ostream& out, Quat q) {
  return out << "(" << q.x << ", " << q.y << ", " << q.z << ", " << q.w << ")";
}
}  // namespace Engine

namespace {

constexpr float Tolerance = 1e-4f;
void ExpectNear(Vec3 a, Vec3 b) { EXPECT_LT(Distance(a, b), Tolerance) << a << " instead of " << b; }

TEST(MathTest, Numbers) {
  const struct {
    float m_is, m_should;
  } table[] = {
      {Round(0.5f), 0},
      {Round(1.5f), 2},
      {Round(-2.5f), -2},
      {float(RoundToInt(3e9f)), 2147483647.0f},
      {float(FloorToInt(-0.5f)), -1},
      {Lerp(2, 4, 0.25f), 2.5f},
      {Lerp(2, 4, -1), 2},
      {Lerp(2, 4, 9), 4},
      {InverseLerp(2, 4, 3), 0.5f},
      {InverseLerp(2, 2, 3), 0},
      {MoveTowards(1, -5, 2), -1},
      {MoveTowards(1, -5, 9), -5},
      {Repeat(-30, 360), 330},
      {Repeat(-1e-9f, 360), 0},
      {DeltaAngle(350, 10), 20},
      {DeltaAngle(10, 350), -20},
      {SignedAngle(Vec2::Up, Vec2::Right), -90},
      {SignedAngle(Vec3::Forward, Vec3::Right, Vec3::Up), 90},
      {Angle(Vec3{1, 1, 0}, Vec3{-2, -2, 0}), 180},
      {Angle(Vec3::Up, Vec3::Zero), 0},
      {Angle(Quat(), Quat::FromEuler(0, 350, 0)), 10},
      {Angle(Quat(), Quat::FromEuler(0, 0.1f, 0)), 0},
      {Vec3{0, 1e-5f, 0}.Normalized().y, 0},
      {Vec3{0, 1.1e-5f, 0}.Normalized().y, 1},
  };
  for (auto& row : table) EXPECT_NEAR(row.m_is, row.m_should, 2e-4f) << "row " << &row - table;

  EXPECT_TRUE(NearlyEqual(1e6f, 1e6f + 0.5f));
  EXPECT_FALSE(NearlyEqual(1, 1.00001f));
  EXPECT_TRUE(NearlyEqual(0, 5e-45f));
  EXPECT_FALSE(NearlyEqual(0, 1e-30f));
  EXPECT_TRUE((Vec3{1, 1, 1} == Vec3{1, 1, 1.000009f}));
  EXPECT_FALSE((Vec3{1, 1, 1} == Vec3{1, 1, 1.00002f}));
}

TEST(MathTest, TrigonometryMatchesTheStandardLibrary) {
  for (float x = -1000; x < 1000; x += 0.37f) {
    EXPECT_FLOAT_EQ(Sin(x), float(std::sin(double(x))));
    EXPECT_FLOAT_EQ(Cos(x), float(std::cos(double(x))));
    EXPECT_FLOAT_EQ(Tan(x), float(std::tan(double(x))));
    EXPECT_FLOAT_EQ(Atan2(x, 7), float(std::atan2(double(x), 7)));
    EXPECT_FLOAT_EQ(Atan2(7, x), float(std::atan2(7, double(x))));
    EXPECT_FLOAT_EQ(Asin(x / 1000), float(std::asin(double(x / 1000))));
    EXPECT_FLOAT_EQ(Acos(x / 1000), float(std::acos(double(x / 1000))));
  }
}

TEST(MathTest, SmoothDampDoesNotOvershoot) {
  float at = 0, speed = 0, before = 0;
  for (int i = 0; i < 120; ++i) {
    before = at;
    at = SmoothDamp(at, 10, speed, 0.3f, 1 / 60.0f, 20);
    EXPECT_TRUE(at >= before && at <= 10 && at - before <= 20 / 60.0f) << i;
  }
  EXPECT_NEAR(at, 10, 0.05f);
  at = 3, speed = 4;
  EXPECT_EQ(SmoothDamp(at, 10, speed, 0.3f, 0), 3);
  EXPECT_EQ(speed, 4);
}

TEST(MathTest, CurvesAndGradients) {
  EXPECT_EQ(Curve().At(5), 0);
  const Curve curve({{2, 10, 0, 0}, {0, 0, 0, 0}, {4, 10, 0, 20}, {5, 30, 20, 0}});
  const struct {
    float m_time, m_value;
  } table[] = {{-1, 0}, {0, 0}, {1, 5}, {0.5f, 1.5625f}, {2, 10}, {3, 10}, {4.5f, 20}, {5, 30}, {99, 30}};
  for (auto& row : table) EXPECT_FLOAT_EQ(curve.At(row.m_time), row.m_value) << row.m_time;
  EXPECT_FLOAT_EQ(Curve::Line(1, 2, 3, 6).At(1.5f), 3);
  const Curve step({{0, 1, 0, INFINITY}, {1, 2, 0, 0}});
  EXPECT_EQ(step.At(0.99f), 1);
  EXPECT_EQ(step.At(1), 2);

  const Gradient gradient{{{0.25f, Colour::Black}, {0.75f, Colour::White}}, {{0, 0}, {1, 1}}};
  EXPECT_EQ(gradient.At(0).ToText(), "#00000000");
  EXPECT_EQ(gradient.At(0.5f).ToText(), "#80808080");
  EXPECT_EQ(gradient.At(0.8f).ToText(), "#FFFFFFCC");
  EXPECT_EQ(Gradient().At(0.5f), Colour::White);
}

TEST(MathTest, RandomNumbersStayInRange) {
  Random random(5), copy = random;
  int counts[4] = {};
  for (int i = 0; i < 40000; ++i) ++counts[random.Int(-1, 3) + 1];
  for (int count : counts) EXPECT_NEAR(count, 10000, 500);
  EXPECT_EQ(copy.Int(-1, 3), Random(5).Int(-1, 3));
  EXPECT_EQ(random.Int(3, 3), 3);
  EXPECT_GE(random.Int(-2147483647 - 1, 2147483647), -2147483647 - 1);
  EXPECT_NE(Random(5).Bits(), Random(6).Bits());
  for (int i = 0; i < 1000; ++i) EXPECT_LE(random.InSphere().Length(), 1);
  EXPECT_NEAR(Noise(3.4999f, 7.5f), Noise(3.5001f, 7.5f), 0.001f);
  EXPECT_NEAR(Noise(3.9999f, 7.5f), Noise(4.0001f, 7.5f), 0.001f);
}

TEST(MathTest, RotationConventions) {
  const float half = std::sqrt(0.5f);
  const struct {
    Quat m_turn;
    Vec3 m_of, m_gives;
  } table[] = {
      {Quat::FromEuler(0, 90, 0), Vec3::Forward, Vec3::Right},  // positive yaw turns right
      {Quat::FromEuler(90, 0, 0), Vec3::Forward, -Vec3::Up},    // positive pitch looks down
      {Quat::FromEuler(0, 0, 90), Vec3::Right, Vec3::Up},       // positive roll leans left
      {Quat::FromEuler(90, 90, 90), Vec3::Right, Vec3::Right},  // applied in the order z, x, y
      {Quat::FromEuler(90, 0, 90), Vec3::Right, Vec3::Forward},
      {Quat::AngleAxis(90, {0, 5, 0}), Vec3::Forward, Vec3::Right},
      {Quat::AngleAxis(90, Vec3::Zero), Vec3::Forward, Vec3::Forward},
      {Quat::LookRotation(Vec3::Right), Vec3::Forward, Vec3::Right},
      {Quat::LookRotation({0, 3, 3}), Vec3::Up, {0, half, -half}},
      {Quat::LookRotation(Vec3::Forward, Vec3::Right), Vec3::Up, Vec3::Right},
      {Quat::LookRotation(-Vec3::Forward), Vec3::Right, -Vec3::Right},
      {Quat::LookRotation(Vec3::Up), Vec3::Forward, Vec3::Up},  // along the up vector
      {Quat::LookRotation(Vec3::Zero), Vec3::Forward, Vec3::Forward},
      {Quat::FromTo(Vec3::Up, Vec3::Right), Vec3::Up, Vec3::Right},
      {Quat::FromTo(Vec3::Up, -Vec3::Up), Vec3::Up, -Vec3::Up},
      {Quat::FromEuler(10, 20, 30) * Quat::FromEuler(10, 20, 30).Inverse(), Vec3::Right, Vec3::Right},
      {Slerp(Quat(), Quat::FromEuler(0, 90, 0), 0.5f), Vec3::Forward, {half, 0, half}},
      {Slerp(Quat(), Quat::FromEuler(0, 90, 0), 7), Vec3::Forward, Vec3::Right},
      {MoveTowards(Quat(), Quat::FromEuler(0, 90, 0), 45), Vec3::Forward, {half, 0, half}},
  };
  for (auto& row : table) {
    SCOPED_TRACE(&row - table);
    ExpectNear(row.m_turn * row.m_of, row.m_gives);
  }
}

TEST(MathTest, FastSlerpMatchesSlerp) {
  const Quat from = Quat::FromEuler(10, 20, 30);
  for (float degrees = 0; degrees <= 360; degrees += 7) {
    const Quat to = from * Quat::AngleAxis(degrees, Vec3::Up);
    for (const float fraction : {-1.0f, 0.1f, 0.3f, 0.8f, 2.0f}) {
      const Vec3 fast = FastSlerp(from, to, fraction) * Vec3::Forward;
      EXPECT_LT(Distance(fast, Slerp(from, to, fraction) * Vec3::Forward), 2e-5f) << degrees << ", " << fraction;
    }
  }
}

TEST(MathTest, EulerAnglesRoundTrip) {
  const Vec3 same[] = {{0, 0, 0}, {10, 20, 30}, {350, 200, 270}, {90, 40, 0}, {270, 40, 0}};
  for (Vec3 angles : same) ExpectNear(Quat::FromEuler(angles).ToEuler(), angles);
  for (float x = -720; x < 720; x += 15) {
    for (float y = -180; y < 360; y += 45) {
      const Quat turn = Quat::FromEuler(x, y, x + y);
      const Vec3 read = turn.ToEuler();
      EXPECT_LT(Angle(turn, Quat::FromEuler(read)), 0.2f) << x << " " << y;
      EXPECT_TRUE(read.x >= 0 && read.x < 360 && read.y >= 0 && read.y < 360 && read.z >= 0 && read.z < 360) << read;
    }
  }
}

TEST(MathTest, Matrices) {
  const Mat4 pose = Mat4::FromPose({1, 2, 3}, Quat::FromEuler(0, 90, 0), {1, 1, 2});
  ExpectNear(pose.TransformPoint({0, 0, 1}), {3, 2, 3});
  ExpectNear(pose.TransformDirection({0, 0, 1}), {2, 0, 0});
  EXPECT_FLOAT_EQ(pose(0, 3), 1);  // the translation is the last column
  ExpectNear((pose * pose.Inverse()).TransformPoint({4, 5, 6}), {4, 5, 6});
  ExpectNear((pose * Mat4::FromPose({0, 0, 1}, {})).TransformPoint({}), {3, 2, 3});
  EXPECT_EQ(Mat4::FromPose({1, 2, 3}, {}, {1, 0, 1}).Inverse()(3, 3), 0);

  const Mat4 lens = Mat4::Perspective(90, 2, 1, 10);
  const Vec4 near = lens * Vec4{2, 1, -1, 1}, far = lens * Vec4{0, 0, -10, 1};
  ExpectNear(near.Xyz() / near.w, {1, 1, -1});
  ExpectNear(far.Xyz() / far.w, {0, 0, 1});
  ExpectNear(Mat4::Orthographic(0, 4, 0, 2, 1, 3).TransformPoint({4, 0, -3}), {1, -1, 1});
}

TEST(MathTest, BoxesPlanesColours) {
  Bounds box = Bounds::Empty;
  EXPECT_TRUE(box.IsEmpty());
  box.Add(Vec3{1, 2, 3});
  EXPECT_TRUE(box.Contains({1, 2, 3}));
  box.Add(Bounds::Around({0, 0, 0}, {2, 2, 2}));
  ExpectNear(box.Size(), {2, 3, 4});
  ExpectNear(box.Nearest({9, 0, -9}), {1, 0, -1});
  EXPECT_FALSE(box.Intersects(Bounds::Around({3, 0, 0}, {2, 2, 2})));

  const Plane floor = Plane::Through({5, 1, 5}, {0, 2, 0});
  float distance = 0;
  EXPECT_FLOAT_EQ(floor.Distance({0, 3, 0}), 2);
  EXPECT_TRUE(floor.Raycast({{0, 3, 0}, {0, -0.5f, 0}}, distance));
  EXPECT_FLOAT_EQ(distance, 4);
  EXPECT_FALSE(floor.Raycast({{0, 3, 0}, Vec3::Up}, distance));
  EXPECT_FALSE(floor.Raycast({{0, 3, 0}, Vec3::Right}, distance));

  EXPECT_EQ(Colour::Parse("#ff8000")->ToText(), "#FF8000FF");
  EXPECT_EQ(Colour::Parse("#FF800080")->ToText(), "#FF800080");
  for (const char* wrong : {"", "#", "ff8000", "#ff800", "#ff80000", "#-f8000", "#ff800g"}) {
    EXPECT_FALSE(Colour::Parse(wrong)) << wrong;
  }
}

}  // namespace
