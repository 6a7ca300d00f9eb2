// A body is a coarse cage that gets subdivided. The trunk consists of loops with eight vertices, the limbs that grow
// out of it have loops of six.
#include "generator/skaters/Body.h"

#include <algorithm>

namespace Generator {
namespace {

using Loop = Surface::Loop;

// Subdivision shrinks loops of eight and of six vertices to these fractions of their size.
constexpr float TrunkShrinks = 0.9f, LimbShrinks = 0.84f;

struct TrunkLoop {
  float m_height, m_halfWidth, m_front, m_back;
  Bone m_bone;
  float m_toParent = 0;
  float m_sidesRise = 0;  // how much higher the sides are than front and back
  float m_squareness = 0.1f;
};

std::vector<TrunkLoop> TrunkLoops(const Build& b) {
  const float belly = (b.m_hips + b.m_waist) / 2, ribs = (b.m_waist + b.m_chest) / 2;
  const float shoulders = Lerp(1, b.m_chest, 0.6f), neck = Lerp(1, b.m_arms, 0.6f);
  return {
      {0.91f, 0.172f * b.m_hips, 0.09f * b.m_hips, 0.12f * b.m_hips, Hips, 0, 0.04f},
      {1.02f, 0.158f * belly, 0.1f * belly + b.m_belly, 0.112f * b.m_hips, Hips},
      {1.12f, 0.14f * b.m_waist, 0.1f * b.m_waist + b.m_belly, 0.085f * ribs, Spine, 0.35f},
      {1.23f, 0.158f * ribs, 0.112f * ribs + b.m_belly / 2, 0.095f * ribs, Spine1, 0.45f},
      {1.33f, 0.168f * b.m_chest, 0.125f * b.m_chest + b.m_bust, 0.108f * b.m_chest, Spine2, 0.3f},
      {1.465f, 0.185f * shoulders, 0.095f * shoulders, 0.1f * shoulders, Spine2, 0, 0.055f},
      {1.515f, 0.072f * neck, 0.062f * neck, 0.072f * neck, Spine2, 0, 0.02f, 0},
      {1.55f, 0.05f * neck, 0.052f * neck, 0.05f * neck, Head, 0.5f, 0.01f, 0},
      {1.55f, 0.068f * b.m_jaw, 0.122f, 0.056f, Head, 0, 0.035f, 0},
      {1.615f, 0.088f * Lerp(1, b.m_jaw, 0.5f), 0.122f, 0.08f, Head, 0, 0.01f, 0},
      {1.69f, 0.094f, 0.118f, 0.104f, Head, 0, 0, 0.04f},
      {1.765f, 0.084f, 0.106f, 0.094f, Head, 0, 0, 0},
      {1.805f, 0.035f, 0.048f, 0.035f, Head, 0, 0, 0},
      {1.805f, 0, 0, 0, Head},
  };
}

/// Adds a loop of vertices that starts at the front and goes to the right.
Loop AddLoop(Surface& cage, const TrunkLoop& at) {
  Loop loop;
  for (int i = 0; i < 8; ++i) {
    const float across = Sin(float(i) * Pi / 4), ahead = Cos(float(i) * Pi / 4);
    const float size = (i % 2 ? 1 + at.m_squareness : 1) / TrunkShrinks;
    const float rise = at.m_sidesRise * (at.m_bone == Head && ahead < 0 ? 1 : across * across);
    const Vec3 position{across * at.m_halfWidth * size, at.m_height + rise,
                        ahead * (ahead > 0 ? at.m_front : at.m_back) * size};
    loop.push_back(cage.Add({position, Weights::On(at.m_bone, at.m_toParent)}));
  }
  return loop;
}

struct LimbLoop {
  Bone m_bone;
  float m_down;             // distance along the bone
  float m_across, m_ahead;  // radii
  float m_toParent = 0;
  float m_bulk = 1;  // how strongly the physique (Build) changes the radii
};
constexpr LimbLoop ArmLoops[] = {
    {Arm, 0.075f, 0.064f, 0.064f, 0.1f},
    {Arm, 0.15f, 0.052f, 0.058f},
    {Arm, 0.235f, 0.044f, 0.046f},
    {ForeArm, 0, 0.042f, 0.042f, 0.5f},
    {ForeArm, 0.05f, 0.046f, 0.049f, 0.05f},
    {ForeArm, 0.12f, 0.04f, 0.045f},
    {ForeArm, 0.2f, 0.028f, 0.034f, 0, 0.5f},
    {Hand, 0, 0.024f, 0.03f, 0.5f, 0.2f},
    {Hand, 0.035f, 0.024f, 0.05f, 0, 0},
    {Hand, 0.098f, 0.018f, 0.056f, 0, 0},
    {Hand, 0.105f, 0, 0, 0, 0},
};
constexpr LimbLoop LegLoops[] = {
    {UpLeg, 0.14f, 0.084f, 0.098f, 0.08f}, {UpLeg, 0.26f, 0.074f, 0.086f},      {UpLeg, 0.37f, 0.056f, 0.064f},
    {Leg, 0, 0.054f, 0.06f, 0.5f},         {Leg, 0.05f, 0.052f, 0.056f, 0.05f}, {Leg, 0.14f, 0.058f, 0.066f},
    {Leg, 0.26f, 0.04f, 0.044f, 0, 0.5f},  {Leg, 0.38f, 0.032f, 0.036f, 0, 0},  {Leg, 0.4f, 0, 0, 0, 0},
};

/// The loop `socket` is the opening of the trunk from which the limb grows. It starts at the outer side and goes to the
/// front. The limb's bone moves its vertices a little.
void AddLimb(Surface& cage, Limb limb, Side side, const Loop& socket, std::span<const LimbLoop> shape, float bulk) {
  for (const uint32_t vertex : socket) {
    constexpr float share = 0.25f;
    Weights& weights = cage.m_vertices[vertex].m_weights;
    for (float& weight : weights) weight *= 1 - share;
    weights[Of(side, shape[0].m_bone)] += share;
  }
  std::vector<Loop> loops{socket};
  for (const LimbLoop& at : shape) {
    const Bone bone = Of(side, at.m_bone);
    const float size = Lerp(1, bulk, at.m_bulk) / LimbShrinks;
    // Thick thighs grow only outwards, because they would overlap otherwise.
    const float aside = at.m_bone == UpLeg ? (bulk - 1) * at.m_across * 0.6f : 0;
    Loop& loop = loops.emplace_back();
    for (int i = 0; i < 6; ++i) {
      const float angle = float(i) * Pi / 3;
      const Vec3 position{Cos(angle) * at.m_across * size + aside, -at.m_down, Sin(angle) * at.m_ahead * size};
      loop.push_back(cage.Add({Rest(bone).TransformPoint(Of(side, position)), Weights::On(bone, at.m_toParent)}));
    }
  }
  cage.Loft(loops, true, {MaterialSlot::Skin}, limb);
}

Surface MakeCage(const Build& build) {
  Surface cage;
  std::vector<Loop> trunk;
  for (const TrunkLoop& at : TrunkLoops(build)) trunk.push_back(AddLoop(cage, at));
  cage.Loft(trunk, true, {MaterialSlot::Skin}, Limb::Trunk);
  std::erase_if(cage.m_quads, [&](const Surface::Quad& quad) {
    const BodyPoint point = cage.BodyPointOf(quad);
    return FloorToInt(point.m_along) == Along::Armpit && Abs(Abs(point.m_around - 180) - 90) < 45;
  });
  for (Surface::Quad& quad : cage.m_quads) {
    if (cage.BodyPointOf(quad).m_along > Along::Collar) quad.m_paint = {MaterialSlot::Face};
  }

  const uint32_t crotch = cage.Add({{0, 0.855f, 0}, Weights::On(Hips)});
  for (const Side side : Sides) {
    const auto at = [&](float loop, int column) { return trunk[size_t(loop)][size_t(8 + column * side) % 8]; };
    constexpr float low = Along::Armpit, high = Along::Shoulders;
    AddLimb(cage, Limb::Arm, side, {at(high, 2), at(high, 1), at(low, 1), at(low, 2), at(low, 3), at(high, 3)},
            ArmLoops, build.m_arms);
    AddLimb(cage, Limb::Leg, side, {at(0, 2), at(0, 1), at(0, 0), crotch, at(0, 4), at(0, 3)}, LegLoops, build.m_legs);
  }
  return cage;
}

}  // namespace

Surface MakeSkin(const Build& build, Detail detail) {
  Surface skin = MakeCage(build);
  for (int i = 0; i < int(detail); ++i) skin = skin.Subdivided();
  return skin;
}

void DrawFace(const Pen& pen, const Build& build) {
  const bool isFemale = build.m_bust > 0;
  const float lips = isFemale ? 0.007f : 0.0048f;
  const Paint dark{MaterialSlot::Matte, 0x241812};
  const Pen head = pen.On(Head);
  head.Tube({{0, 0.122f, 0.1f, 0.007f}, {0, 0.095f, 0.111f, 0.01f}, {0, 0.083f, 0.114f, 0.012f}}, {MaterialSlot::Face},
            1.3f);
  head.Tube({{-0.027f, 0.053f, 0.109f, 0.002f},
             {-0.013f, 0.048f, 0.113f, lips},
             {0.013f, 0.048f, 0.113f, lips},
             {0.027f, 0.053f, 0.109f, 0.002f}},
            {MaterialSlot::Face, isFemale ? 0xD07078u : 0xA07070u});
  for (const Side side : Sides) {
    const Pen eye = head.Mirrored(side).At({0.037f, 0.12f, 0.097f}, {0, 22, 4});
    eye.Blob({}, {0.0195f, 0.012f, 0.008f}, {MaterialSlot::Gloss, 0xF2EEE8});
    eye.Blob({-0.003f, 0, 0.005f}, {0.0095f, 0.0105f, 0.0045f}, {MaterialSlot::Gloss, 0x20160F});
    const float lash = isFemale ? 0.0035f : 0.002f, brow = isFemale ? 0.0035f : 0.006f;
    eye.Tube({{-0.019f, 0.003f, 0.003f, 0.002f}, {0, 0.011f, 0.005f, lash}, {0.021f, 0.005f, 0.001f, lash}}, dark);
    eye.Tube({{-0.02f, 0.02f, 0.002f, brow}, {0.006f, 0.028f, 0.002f, brow}, {0.026f, 0.024f, -0.002f, 0.002f}}, dark);
    head.Mirrored(side).Blob({0.092f, 0.105f, -0.005f}, {0.01f, 0.026f, 0.017f}, {MaterialSlot::Face, 0xF4E4E0});
  }
}

void DrawFingers(const Pen& pen, Paint paint, float extra, bool isShort) {
  const float r = 0.0115f + extra;
  for (const Side side : Sides) {
    const Pen hand = pen.On(Hand, side);
    for (const float z : {-0.034f, -0.0115f, 0.0115f, 0.034f}) {
      const Vec4 knuckle{0.002f, -0.08f, z, r * 1.15f}, joint{-0.008f, -0.112f, z, r * 1.05f};
      if (isShort) {
        hand.Tube({knuckle, joint, {-0.02f, -0.117f, z, r}}, paint);
      } else {
        hand.Tube({knuckle, joint, {-0.038f, -0.119f, z, r}, {-0.057f, -0.099f, z, r}, {-0.054f, -0.076f, z, r * 0.9f}},
                  paint);
      }
    }
    const Vec4 ball{-0.008f, -0.018f, 0.018f, r * 1.7f}, joint{-0.034f, -0.044f, 0.042f, r * 1.25f};
    if (isShort) {
      hand.Tube({ball, joint}, paint);
    } else {
      hand.Tube({ball, joint, {-0.055f, -0.066f, 0.05f, r * 1.1f}, {-0.06f, -0.09f, 0.052f, r}}, paint);
    }
  }
}

}  // namespace Generator
