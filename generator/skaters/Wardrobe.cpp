// The garments. Shapes are modelled for the right side, in the space of their bone.
#include "generator/skaters/Wardrobe.h"

namespace Generator {

Mannequin::Mannequin(const Build& build, Detail detail)
    : m_build(build), m_detail(detail), m_skin(MakeSkin(build, detail)), m_isCovered(m_skin.m_quads.size()) {}

void Mannequin::Cover(const std::function<std::optional<Paint>(const BodyPoint&)>& paintAt,
                      const std::function<float(const BodyPoint&)>& thickness) {
  Surface cloth = m_skin;
  cloth.m_quads.clear();
  for (size_t i = 0; i < m_skin.m_quads.size(); ++i) {
    const std::optional<Paint> paint = paintAt(m_skin.BodyPointOf(m_skin.m_quads[i]));
    if (!paint) continue;
    cloth.m_quads.emplace_back(m_skin.m_quads[i]).m_paint = *paint;
    m_isCovered[i] = true;
  }
  m_worn.Join(cloth.Inflated(thickness));
}

void Mannequin::CoverFingers(Paint paint, bool isShort) {
  DrawFingers(GetPen(), paint, 0.002f, isShort);
  m_areFingersCovered |= !isShort;
}

Surface Mannequin::Dressed() const {
  Surface all = m_skin;
  all.m_quads.clear();
  for (size_t i = 0; i < m_isCovered.size(); ++i) {
    if (!m_isCovered[i]) all.m_quads.push_back(m_skin.m_quads[i]);
  }
  DrawFace({all, m_detail}, m_build);
  if (!m_areFingersCovered) DrawFingers({all, m_detail}, {MaterialSlot::Skin});
  all.Join(m_worn);
  return all;
}

namespace {

using MaybePaint = std::optional<Paint>;

constexpr Paint Team{MaterialSlot::Team}, TeamShade{MaterialSlot::Team, 0x707078}, Cloth{MaterialSlot::Cloth},
    Shell{MaterialSlot::Shell};
constexpr Paint ClothShade{MaterialSlot::Cloth, 0xA0A0A4}, Helmet{MaterialSlot::Helmet};
constexpr Paint White{MaterialSlot::Matte, 0xEEF0F4}, Ink{MaterialSlot::Matte, 0x23272F},
    Rubber{MaterialSlot::Matte, 0x30343C};
constexpr Paint Leather{MaterialSlot::Matte, 0x6B4428}, Steel{MaterialSlot::Metal, 0xC8CCD2},
    Accent{MaterialSlot::Gloss, 0xFFC933};
constexpr Paint DarkGlass{MaterialSlot::Gloss, 0x10141C}, Potion{MaterialSlot::Glow, 0x4BE08A};

bool Within(const BodyPoint& point, Limb limb, float from, float to) {
  return point.m_limb == limb && point.m_along > from && point.m_along < to;
}
/// Returns whether the point is at most `degrees` away from a direction around the limb.
bool Faces(const BodyPoint& point, float direction, float degrees) {
  return Abs(DeltaAngle(point.m_around, direction)) < degrees;
}
auto Even(float thickness) {
  return [=](const BodyPoint&) { return thickness; };
}
/// Adds a band around a limb, on top of all other clothes.
void Band(Mannequin& body, Limb limb, float from, float to, Paint paint, float thickness) {
  body.Cover([&](const BodyPoint& at) { return Within(at, limb, from, to) ? MaybePaint(paint) : std::nullopt; },
             Even(thickness));
}

// Tops

bool IsShirt(const BodyPoint& at, float sleeve) {
  return Within(at, Limb::Trunk, Along::Belt, Along::Collar) || Within(at, Limb::Arm, 0, sleeve);
}
bool IsFlank(const BodyPoint& at) {
  return Within(at, Limb::Trunk, 0, Along::Armpit) && (Faces(at, 90, 22.5f) || Faces(at, 270, 22.5f));
}

void Jersey(Mannequin& body) {
  body.Cover(
      [](const BodyPoint& at) -> MaybePaint {
        if (!IsShirt(at, Along::Biceps + 0.5f)) return {};
        if (Within(at, Limb::Trunk, Along::Ribs + 0.5f, Along::Armpit) || Within(at, Limb::Arm, 2, 3)) return White;
        return IsFlank(at) ? TeamShade : Team;
      },
      Even(0.011f));
  Band(body, Limb::Trunk, Along::Collar, Along::Collar + 0.5f, White, 0.012f);
}

void Hoodie(Mannequin& body) {
  constexpr float cuff = Along::Wrist - 1.5f;
  body.Cover(
      [](const BodyPoint& at) -> MaybePaint {
        if (!IsShirt(at, cuff + 0.5f)) return {};
        const bool isPocket = Within(at, Limb::Trunk, 1.5f, 2.5f) && Faces(at, 0, 45);
        if (isPocket || Within(at, Limb::Arm, cuff, cuff + 1)) return TeamShade;
        return Within(at, Limb::Arm, 2, 2.5f) ? White : Team;
      },
      [](const BodyPoint& at) { return at.m_limb == Limb::Trunk ? 0.022f
                                       : at.m_along > cuff      ? 0.008f
                                                                : 0.017f; });
  const Pen chest = body.GetPen().On(Spine2);
  chest.At({0, 0.175f, -0.01f}, {18, 0, 0}).Ring(0.088f, 0.034f, TeamShade);
  chest.Blob({0, 0.13f, -0.115f}, {0.105f, 0.085f, 0.055f}, TeamShade);
}

void Vest(Mannequin& body) {
  body.Cover(
      [](const BodyPoint& at) -> MaybePaint {
        if (!IsShirt(at, 0.5f)) return {};
        return at.m_limb == Limb::Arm || IsFlank(at) ? White : Team;
      },
      Even(0.009f));
  Band(body, Limb::Trunk, Along::Collar, Along::Neck, TeamShade, 0.011f);
}

void Armour(Mannequin& body) {
  body.Cover(
      [](const BodyPoint& at) -> MaybePaint {
        if (!IsShirt(at, Along::Wrist - 1)) return {};
        return Within(at, Limb::Arm, Along::Elbow, Along::Wrist) || IsFlank(at) ? TeamShade : Team;
      },
      Even(0.008f));
  body.Cover(
      [](const BodyPoint& at) -> MaybePaint {
        const bool isPlate = Faces(at, 0, 45) || Faces(at, 180, 45);
        if (isPlate && Within(at, Limb::Trunk, Along::Ribs + 0.5f, Along::Shoulders)) return Shell;
        return Within(at, Limb::Trunk, Along::Ribs, Along::Ribs + 0.5f) ? MaybePaint(Ink) : std::nullopt;
      },
      [](const BodyPoint& at) { return at.m_along > Along::Ribs + 0.5f ? 0.032f : 0.016f; });
  Band(body, Limb::Trunk, Along::Collar, Along::Neck, Ink, 0.016f);
}

// Bottoms

/// Trousers or leggings with a stripe on the outer side.
void Legwear(Mannequin& body, float length, Paint stripe, const std::function<float(const BodyPoint&)>& thickness) {
  body.Cover(
      [&](const BodyPoint& at) -> MaybePaint {
        if (Within(at, Limb::Leg, 0, length)) return Faces(at, 15, 15) ? stripe : Cloth;
        return Within(at, Limb::Trunk, 0, Along::Belt) ? MaybePaint(Cloth) : std::nullopt;
      },
      thickness);
  Band(body, Limb::Trunk, Along::Belt - 0.5f, Along::Belt, Ink, 0.02f);
}

void Trousers(Mannequin& body) {
  Legwear(body, Along::Ankle, ClothShade,
          [](const BodyPoint& at) { return Within(at, Limb::Leg, 1, 7) ? 0.017f : 0.011f; });
  for (const Side side : Sides) {
    const float outside = 0.118f * body.GetBuild().m_legs - 0.026f;
    body.GetPen().On(UpLeg, side).Blob({outside, -0.23f, 0}, {0.022f, 0.06f, 0.052f}, ClothShade, 0.9f);
  }
}

void Shorts(Mannequin& body) {
  Legwear(body, Along::Thigh + 0.5f, White,
          [](const BodyPoint& at) { return at.m_limb == Limb::Leg ? 0.01f + at.m_along * 0.007f : 0.01f; });
  Band(body, Limb::Leg, Along::Knee + 1, Along::Ankle, White, 0.005f);
}

void Leggings(Mannequin& body) { Legwear(body, Along::Ankle, White, Even(0.005f)); }

// Pads

void KneePads(Mannequin& body) {
  const float size = Lerp(1, body.GetBuild().m_legs, 0.8f);
  Band(body, Limb::Leg, Along::Knee - 1, Along::Knee + 1, Rubber, 0.023f);
  for (const Side side : Sides) {
    const Pen knee = body.GetPen().On(Leg, side, 0.3f).At({0, -0.012f, 0.036f * size}, {90, 0, 0});
    knee.Plate({}, Vec3{0.066f, 0.062f, 0.09f} * size, {{}, {88, 88, 88}}, Shell);
  }
}

void ElbowPads(Mannequin& body) {
  const float size = Lerp(1, body.GetBuild().m_arms, 0.8f);
  Band(body, Limb::Arm, Along::Elbow - 0.5f, Along::Elbow + 1, Rubber, 0.014f);
  for (const Side side : Sides) {
    const Pen elbow = body.GetPen().On(ForeArm, side, 0.3f).At({0, -0.012f, -0.024f * size}, {-90, 0, 0});
    elbow.Plate({}, Vec3{0.05f, 0.048f, 0.064f} * size, {{}, {88, 88, 88}}, Shell);
  }
}

void ShoulderPads(Mannequin& body) {
  const float size = Lerp(1, body.GetBuild().m_arms, 0.7f);
  for (const Side side : Sides) {
    const Pen arm = body.GetPen().On(Arm, side, 0.3f).At({0.012f, -0.025f, 0}, {0, 0, -62}, Vec3::One * size);
    arm.Plate({}, {0.105f, 0.088f, 0.098f}, {{}, {80, 80, 80}}, Shell);
    arm.Plate({0.035f, -0.022f, 0}, {0.1f, 0.084f, 0.096f}, {{35, 35, 35}, {88, 88, 88}}, Ink);
  }
}

// Hands

void Glove(Mannequin& body, Paint paint, bool isFingerless) {
  Band(body, Limb::Arm, Along::Wrist - 0.5f, Along::Wrist + 3, paint, 0.003f);
  body.CoverFingers(paint, isFingerless);
}

void WristGuards(Mannequin& body) {
  Glove(body, Rubber, true);
  Band(body, Limb::Arm, Along::Wrist - 1, Along::Wrist, Shell, 0.011f);
}

void PaddedGloves(Mannequin& body) {
  Glove(body, Rubber, false);
  Band(body, Limb::Arm, Along::Wrist - 1, Along::Wrist, Ink, 0.013f);
  for (const Side side : Sides) {
    const Pen hand = body.GetPen().On(Hand, side);
    hand.Blob({0.021f, -0.045f, 0}, {0.01f, 0.024f, 0.034f}, Shell, 0.8f);
    hand.Blob({0.016f, -0.085f, 0}, {0.012f, 0.013f, 0.046f}, Shell, 0.8f);
  }
}

void Gauntlets(Mannequin& body) {
  Glove(body, Leather, false);
  body.Cover(
      [](const BodyPoint& at) { return Within(at, Limb::Arm, 5.5f, Along::Wrist) ? MaybePaint(Shell) : std::nullopt; },
      [](const BodyPoint& at) { return 0.008f + (Along::Wrist - at.m_along) * 0.007f; });
  for (const Side side : Sides) {
    body.GetPen().On(Hand, side).Blob({0.02f, -0.058f, 0}, {0.013f, 0.044f, 0.046f}, Shell, 0.6f);
  }
}

// Skates

void Wheel(const Pen& foot, float x, float z, float radius, float halfWidth, Paint paint) {
  const Pen wheel = foot.At({x, radius - AnkleHeight, z}, {0, 0, 90});
  const float r = radius, w = halfWidth;
  wheel.Lathe({{0, -w}, {r * 0.78f, -w}, {r, 0}, {r * 0.78f, w}, {0, w}}, paint);
  wheel.Blob({}, {0.014f, w + 0.009f, 0.014f}, Steel);
}

/// `sole` and `shaft` are heights above the ankle.
void Boot(const Pen& foot, Paint paint, float sole, float shaft) {
  foot.Tube({{0, sole + 0.045f, -0.055f, 0.044f},
             {0, sole + 0.056f, 0.02f, 0.056f},
             {0, sole + 0.04f, 0.1f, 0.042f},
             {0, sole + 0.032f, 0.165f, 0.033f}},
            paint, 1.2f);
  foot.Blob({0, sole + 0.004f, 0.052f}, {0.056f, 0.014f, 0.142f}, Ink, 0.8f);
  const Pen ankle = foot.At({0, 0, -0.008f}, {16, 0, 0}, {0.92f, 1, 1.04f});
  ankle.Lathe({{0.056f, sole + 0.02f}, {0.06f, 0.03f}, {0.068f, shaft}, {0.03f, shaft}}, paint);
  ankle.Lathe({{0.06f, shaft - 0.04f}, {0.073f, shaft - 0.035f}, {0.076f, shaft}, {0.04f, shaft + 0.02f}}, Ink);
  foot.At({0, sole + 0.052f, 0.075f}, {-62, 0, 0}, {1.15f, 1, 0.9f}).Ring(0.05f, 0.009f, Ink);
}

void InlineSkates(Mannequin& body) {
  for (const Side side : Sides) {
    const Pen foot = body.GetPen().On(Foot, side);
    Boot(foot, Shell, -0.058f, 0.115f);
    foot.Blob({0, -0.088f, 0.05f}, {0.019f, 0.026f, 0.145f}, Ink, 1);
    for (const float z : {-0.073f, 0.009f, 0.091f, 0.173f}) Wheel(foot, 0, z, 0.039f, 0.013f, Accent);
  }
}

void SpeedSkates(Mannequin& body) {
  for (const Side side : Sides) {
    const Pen foot = body.GetPen().On(Foot, side);
    Boot(foot, Shell, -0.04f, 0.07f);
    foot.Blob({0, -0.076f, 0.05f}, {0.018f, 0.022f, 0.145f}, Steel, 1);
    for (const float z : {-0.07f, 0.05f, 0.17f}) Wheel(foot, 0, z, 0.053f, 0.013f, Potion);
  }
}

void QuadSkates(Mannequin& body) {
  for (const Side side : Sides) {
    const Pen foot = body.GetPen().On(Foot, side);
    Boot(foot, Shell, -0.066f, 0.135f);
    foot.Blob({0, -0.095f, 0.195f}, {0.022f, 0.026f, 0.022f}, Rubber, 0.6f);
    for (const float z : {-0.04f, 0.12f}) {
      foot.Blob({0, -0.1f, z}, {0.04f, 0.026f, 0.016f}, Steel);
      for (const float x : {-0.048f, 0.048f}) Wheel(foot, x, z, 0.035f, 0.02f, {MaterialSlot::Gloss, 0xFF8A3D});
    }
  }
}

// Heads

/// Returns a pen whose origin is the centre of the skull.
Pen Skull(Mannequin& body) { return body.GetPen().On(Head).At({0, 0.125f, -0.004f}); }
constexpr Vec3 HairSize{0.106f, 0.131f, 0.125f}, HelmetSize{0.118f, 0.142f, 0.138f};

void Hair(const Pen& skull, Paint paint) { skull.Plate({}, HairSize, {{}, {58, 92, 130}}, paint); }

/// Draws a stripe of constant width on a helmet, from the forehead over the top to the back of the head.
void Stripe(const Pen& skull, Vec3 size, Paint paint) {
  constexpr float front = 66, back = 96, halfWidth = 9;  // degrees from the top, and from the middle of the head
  // The plate's poles are at the ears, so that its edges are parallel. It is a little larger than the helmet: otherwise
  // its flat faces would dip below those of the helmet.
  const Pen sideways = skull.At({}, {}, size).At({}, {-90 - (back - front) / 2, 0, -90});
  const Vec3 from = Vec3::One * (90 - halfWidth), to = Vec3::One * (90 + halfWidth);
  sideways.Plate({}, Vec3::One * 1.03f, {from, to, (front + back) / 2}, paint);
}

void ChinStrap(const Pen& skull) {
  for (const Side side : Sides) {
    skull.Mirrored(side).Tube({{0.1f, 0, 0.02f, 0.005f},
                               {0.092f, -0.055f, 0.03f, 0.005f},
                               {0.064f, -0.115f, 0.05f, 0.005f},
                               {0, -0.142f, 0.07f, 0.006f}},
                              Ink);
  }
}

void StreetHelmet(Mannequin& body) {
  const Pen skull = Skull(body);
  Hair(skull, {MaterialSlot::Matte, 0x3A2618});
  skull.Plate({}, HelmetSize, {{}, {70, 90, 112}}, Helmet);
  skull.Plate({}, HelmetSize * 1.02f, {{68, 88, 110}, {74, 94, 116}}, Ink);
  Stripe(skull, HelmetSize, Accent);
  ChinStrap(skull);
}

void VisorHelmet(Mannequin& body) {
  const Pen skull = Skull(body);
  skull.Plate({}, HelmetSize, {{}, {68, 118, 126}}, Helmet);
  skull.Plate({0, 0, 0.004f}, HelmetSize * 1.04f, {{63, 78, 78}, {102, 98, 98}, 85}, DarkGlass);
  Stripe(skull, HelmetSize, Ink);
  for (const Side side : Sides) skull.Mirrored(side).Blob({0.114f, -0.005f, 0}, {0.016f, 0.036f, 0.036f}, Accent, 0.4f);
  ChinStrap(skull);
}

void FullHelmet(Mannequin& body) {
  const Pen skull = Skull(body);
  skull.Plate({}, HelmetSize, {{}, {76, 126, 132}}, Helmet);
  skull.Plate({0, -0.02f, 0.012f}, {0.122f, 0.15f, 0.15f}, {{94, 88, 88}, {146, 132, 132}, 100}, Helmet);
  skull.Plate({}, HelmetSize * 0.97f, {{72, 72, 72}, {108, 108, 108}, 80}, DarkGlass);
  skull.Plate({}, HelmetSize * 0.99f, {{87, 87, 87}, {91, 91, 91}, 50}, {MaterialSlot::Glow, 0xFFC933});
  skull.Tube({{0, 0.09f, 0.11f, 0.015f},
              {0, 0.155f, 0.04f, 0.05f},
              {0, 0.15f, -0.06f, 0.06f},
              {0, 0.075f, -0.15f, 0.05f},
              {0, -0.02f, -0.17f, 0.015f}},
             {MaterialSlot::Matte, 0xFFC933}, 0.3f);
}

void CapAndPonytail(Mannequin& body) {
  const Pen skull = Skull(body);
  const Paint hair{MaterialSlot::Matte, 0xB5562A};
  Hair(skull, hair);
  skull.Tube({{0, 0.02f, -0.105f, 0.022f},
              {0, 0.035f, -0.165f, 0.036f},
              {0, -0.02f, -0.215f, 0.044f},
              {0, -0.12f, -0.22f, 0.03f},
              {0, -0.21f, -0.2f, 0.006f}},
             hair);
  skull.Plate({}, HairSize * 1.07f, {{}, {68, 78, 80}}, Helmet);
  skull.At({0, 0.052f, 0.125f}, {8, 0, 0}).Blob({}, {0.085f, 0.008f, 0.085f}, Helmet, 0.4f);
}

void GogglesAndMask(Mannequin& body) {
  const Pen skull = Skull(body);
  const Paint hair{MaterialSlot::Matte, 0x201A24};
  Hair(skull, hair);
  skull.Plate({}, HairSize * 1.05f, {{80, 82, 84}, {94, 94, 94}}, Leather);
  skull.Blob({0, 0.15f, -0.06f}, {0.07f, 0.066f, 0.07f}, hair);
  skull.At({0, 0.108f, -0.043f}, {-22, 0, 0}).Ring(0.058f, 0.012f, Accent);
  skull.Plate({0, -0.02f, 0.012f}, {0.1f, 0.155f, 0.142f}, {{95, 100, 100}, {146, 132, 132}, 80}, Helmet);
  for (const Side side : Sides) {
    const Pen half = skull.Mirrored(side);
    const Pen lens = half.At({0.042f, 0, 0.108f}, {90, 16, 0});
    lens.Lathe({{0.036f, 0}, {0.036f, 0.026f}, {0.027f, 0.028f}, {0.027f, 0.01f}}, {MaterialSlot::Metal, 0xC89A48});
    lens.Blob({0, 0.018f, 0}, {0.029f, 0.01f, 0.029f}, Potion);
    half.At({0.05f, -0.082f, 0.105f}, {105, 50, 0}).Lathe({{0.026f, 0}, {0.026f, 0.03f}, {0, 0.034f}}, Rubber);
  }
}

// On the back

Pen Back(Mannequin& body) { return body.GetPen().On(Spine2).At({0, -0.04f, -0.115f * body.GetBuild().m_chest}); }

void Quiver(Mannequin& body) {
  const Pen quiver = Back(body).At({0.02f, 0, -0.045f}, {0, 0, -28});
  quiver.Lathe({{0, -0.27f}, {0.04f, -0.26f}, {0.055f, 0.22f}, {0, 0.2f}}, Leather);
  quiver.At({0, 0.21f, 0}).Ring(0.055f, 0.012f, Accent);
  for (const Vec2 at : {Vec2{-0.03f, 0.01f}, Vec2{0.005f, -0.025f}, Vec2{0.035f, 0.015f}}) {
    quiver.Tube({{at.x / 2, 0.2f, at.y / 2, 0.005f},
                 {at.x, 0.31f, at.y, 0.005f},
                 {at.x, 0.33f, at.y, 0.016f},
                 {at.x * 1.3f, 0.4f, at.y, 0.016f}},
                White);
  }
}

void Tanks(Mannequin& body) {
  Back(body).Blob({0, 0, -0.02f}, {0.13f, 0.17f, 0.035f}, Leather, 0.9f);
  for (const Side side : Sides) {
    const Pen tank = Back(body).Mirrored(side).At({0.085f, 0.04f, -0.11f}, {0, 0, -7});
    const Paint brass{MaterialSlot::Metal, 0xC89A48};
    tank.Lathe({{0.062f, -0.16f}, {0.062f, 0.16f}}, Potion);
    tank.Lathe({{0, -0.22f}, {0.068f, -0.2f}, {0.07f, -0.14f}, {0, -0.14f}}, brass);
    tank.Lathe({{0, 0.14f}, {0.07f, 0.14f}, {0.066f, 0.2f}, {0.02f, 0.23f}, {0.02f, 0.28f}, {0, 0.28f}}, brass);
  }
}

constexpr Garment All[] = {
    {"Jersey", "Top", Jersey, true, "Looks/denim"},
    {"Hoodie", "Top", Hoodie, true, "Looks/rust"},
    {"Vest", "Top", Vest, true, "Looks/moss"},
    {"Armour", "Top", Armour, true, "Looks/night"},
    {"Trousers", "Bottom", Trousers, true, "Looks/sand"},
    {"Shorts", "Bottom", Shorts, true, "Looks/night"},
    {"Leggings", "Bottom", Leggings, true, "Looks/night"},
    {"KneePads", "KneePad", KneePads, true, "Looks/shell-white"},
    {"ElbowPads", "ElbowPad", ElbowPads, true, "Looks/shell-white"},
    {"ShoulderPads", "ShoulderPad", ShoulderPads, true, "Looks/shell-white"},
    {"WristGuards", "Glove", WristGuards, true, "Looks/shell-white"},
    {"PaddedGloves", "Glove", PaddedGloves, true, "Looks/gold"},
    {"Gauntlets", "Glove", Gauntlets, true, "steel"},
    {"InlineSkates", "Skates", InlineSkates, false, "Looks/shell-white"},
    {"SpeedSkates", "Skates", SpeedSkates, false, "Looks/shell-black"},
    {"QuadSkates", "Skates", QuadSkates, false, "Looks/copper"},
    {"StreetHelmet", "Helmet", StreetHelmet, false, "Looks/shell-white"},
    {"VisorHelmet", "Helmet", VisorHelmet, false, "Looks/shell-black"},
    {"FullHelmet", "Helmet", FullHelmet, false, "steel"},
    {"CapAndPonytail", "Hat", CapAndPonytail, false, "Looks/moss"},
    {"GogglesAndMask", "Hair", GogglesAndMask, false, "Looks/copper"},
    {"Quiver", "Accessories", Quiver, true, "Skaters/matte"},
    {"Tanks", "Accessories", Tanks, true, "Skaters/matte"},
};

}  // namespace

std::span<const Garment> Garments() { return All; }

}  // namespace Generator
