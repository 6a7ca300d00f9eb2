#include "engine/math/Math.h"

#include <gtest/gtest.h>

#include "engine/math/Bounds.h"
#include "engine/math/Colour.h"
#include "engine/math/Mat4.h"
#include "engine/math/Plane.h"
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

TEST(MathTest, RotationsTurnAsTheGameExpects) {
  const float half = std::sqrt(0.5f);
  const struct {
    Quat m_turn;
    Vec3 m_of, m_gives;
  } table[] = {
      {Quat::FromEuler(0, 90, 0), Vec3::Forward, Vec3::Right},  // yaw turns right
      {Quat::FromEuler(90, 0, 0), Vec3::Forward, -Vec3::Up},    // pitch looks down
      {Quat::FromEuler(0, 0, 90), Vec3::Right, Vec3::Up},       // roll leans left
      {Quat::FromEuler(90, 90, 90), Vec3::Right, Vec3::Right},  // z, then x, then y
      {Quat::FromEuler(90, 0, 90), Vec3::Right, Vec3::Forward},
      {Quat::AngleAxis(90, {0, 5, 0}), Vec3::Forward, Vec3::Right},
      {Quat::AngleAxis(90, Vec3::Zero), Vec3::Forward, Vec3::Forward},
      {Quat::LookRotation(Vec3::Right), Vec3::Forward, Vec3::Right},
      {Quat::LookRotation({0, 3, 3}), Vec3::Up, {0, half, -half}},
      {Quat::LookRotation(Vec3::Forward, Vec3::Right), Vec3::Up, Vec3::Right},
      {Quat::LookRotation(-Vec3::Forward), Vec3::Right, -Vec3::Right},
      {Quat::LookRotation(Vec3::Up), Vec3::Forward, Vec3::Up},  // along its own up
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

TEST(MathTest, EulerAnglesComeBackAsTheSameRotation) {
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
  ExpectNear(pose.Point({0, 0, 1}), {3, 2, 3});
  ExpectNear(pose.Direction({0, 0, 1}), {2, 0, 0});
  EXPECT_FLOAT_EQ(pose(0, 3), 1);  // the translation is the last column
  ExpectNear((pose * pose.Inverse()).Point({4, 5, 6}), {4, 5, 6});
  ExpectNear((pose * Mat4::FromPose({0, 0, 1}, {})).Point({}), {3, 2, 3});
  EXPECT_EQ(Mat4::FromPose({1, 2, 3}, {}, {1, 0, 1}).Inverse()(3, 3), 0);

  const Mat4 lens = Mat4::Perspective(90, 2, 1, 10);
  const Vec4 near = lens * Vec4{2, 1, -1, 1}, far = lens * Vec4{0, 0, -10, 1};
  ExpectNear(near.Xyz() / near.w, {1, 1, -1});
  ExpectNear(far.Xyz() / far.w, {0, 0, 1});
  ExpectNear(Mat4::Orthographic(0, 4, 0, 2, 1, 3).Point({4, 0, -3}), {1, -1, 1});
}

TEST(MathTest, BoxesPlanesColours) {
  Bounds box = Bounds::Nothing;
  EXPECT_TRUE(box.IsEmpty());
  box.Add(Vec3{1, 2, 3});
  EXPECT_TRUE(box.Contains({1, 2, 3}));
  box.Add(Bounds::Around({0, 0, 0}, {2, 2, 2}));
  ExpectNear(box.Size(), {2, 3, 4});
  ExpectNear(box.Nearest({9, 0, -9}), {1, 0, -1});
  EXPECT_FALSE(box.Touches(Bounds::Around({3, 0, 0}, {2, 2, 2})));

  const Plane floor = Plane::Through({5, 1, 5}, {0, 2, 0});
  float distance = 0;
  EXPECT_FLOAT_EQ(floor.Distance({0, 3, 0}), 2);
  EXPECT_TRUE(floor.Meets({{0, 3, 0}, {0, -0.5f, 0}}, distance));
  EXPECT_FLOAT_EQ(distance, 4);
  EXPECT_FALSE(floor.Meets({{0, 3, 0}, Vec3::Up}, distance));
  EXPECT_FALSE(floor.Meets({{0, 3, 0}, Vec3::Right}, distance));

  EXPECT_EQ(Colour::Parse("#ff8000")->ToText(), "#FF8000FF");
  EXPECT_EQ(Colour::Parse("#FF800080")->ToText(), "#FF800080");
  for (const char* wrong : {"", "#", "ff8000", "#ff800", "#ff80000", "#-f8000", "#ff800g"}) {
    EXPECT_FALSE(Colour::Parse(wrong)) << wrong;
  }
}

}  // namespace
