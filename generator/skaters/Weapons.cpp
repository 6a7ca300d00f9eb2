#include "generator/skaters/Weapons.h"

namespace Generator {
namespace {

constexpr Paint Team{MaterialSlot::Team}, Steel{MaterialSlot::Metal, 0xC8CCD2}, Brass{MaterialSlot::Metal, 0xE0B050};
constexpr Paint Blade{MaterialSlot::Gloss, 0x8D99A8, true}, Leather{MaterialSlot::Matte, 0x3C2A20},
    Wood{MaterialSlot::Gloss, 0x8A5630};
constexpr Paint White{MaterialSlot::Matte, 0xEEF0F4}, Ink{MaterialSlot::Matte, 0x23272F},
    Potion{MaterialSlot::Glow, 0x4BE08A};

/// The edges of the blade face along the z axis. `pommel` and `tip` are positions on the y axis.
void DrawSword(const Pen& pen, float pommel, float tip, float halfWidth, float guard) {
  pen.Lathe({{0.015f, pommel}, {0.019f, pommel / 2}, {0.016f, 0.065f}}, Leather);
  pen.Blob({0, pommel - 0.015f, 0}, {0.02f, 0.028f, 0.028f}, Brass, 0.3f);
  pen.Tube({{0, 0.11f, -guard, 0.008f},
            {0, 0.078f, -guard * 0.65f, 0.013f},
            {0, 0.07f, 0, 0.02f},
            {0, 0.078f, guard * 0.65f, 0.013f},
            {0, 0.11f, guard, 0.008f}},
           Brass);
  const float w = halfWidth;
  pen.At({}, {}, {0.22f, 1, 1}).Lathe({{w, 0.08f}, {w * 0.85f, 0.2f}, {w, tip - 0.14f}, {0, tip}}, Blade, 4);
  pen.At({}, {}, {0.75f, 1, 1}).Lathe({{w * 0.42f, 0.08f}, {w * 0.34f, tip * 0.45f}, {0, tip * 0.62f}}, Team, 4);
}

void Sword(const Pen& pen) { DrawSword(pen, -0.07f, SwordTip, 0.04f, 0.11f); }
void LongSword(const Pen& pen) { DrawSword(pen, SecondGrip - 0.07f, LongSwordTip, 0.058f, 0.19f); }

void Shield(const Pen& pen) {
  pen.Tube({{0, -0.1f, 0.05f, 0.012f}, {0, -0.06f, 0, 0.015f}, {0, 0.06f, 0, 0.015f}, {0, 0.1f, 0.05f, 0.012f}},
           Leather);
  const Pen face = pen.At({0, 0, 0.03f}, {90, 0, 0});
  face.Lathe({{0.28f, 0}, {0.2f, 0.036f}, {0.17f, 0.045f}}, Team);
  face.Lathe({{0.17f, 0.045f}, {0.13f, 0.055f}}, White, 48);
  face.Lathe({{0.13f, 0.055f}, {0, 0.07f}}, Team, 48);
  face.Lathe({{0.28f, 0}, {0.2f, 0.015f}, {0, 0.03f}, {0, 0.04f}, {0.2f, 0.025f}, {0.28f, 0}},
             {MaterialSlot::Team, 0x606068});
  face.Ring(0.28f, 0.018f, Steel);
  face.Blob({0, 0.06f, 0}, {0.07f, 0.045f, 0.07f}, Steel);
  for (int i = 0; i < 8; ++i) face.At({}, {0, 45 * float(i), 0}).Blob({0, 0.02f, 0.235f}, Vec3::One * 0.013f, Brass);
}

void Bow(const Pen& pen) {
  pen.Tube({{0, -0.07f, 0, 0.02f}, {0, 0, 0, 0.018f}, {0, 0.07f, 0, 0.02f}}, Leather);
  for (const Side side : Sides) {
    const Pen limb = pen.At({}, {}, {1, float(side), 1});
    limb.Tube({{0, 0.06f, 0, 0.014f}, {0, 0.14f, 0.025f, 0.017f}, {0, 0.24f, 0.02f, 0.014f}}, Team, 1.5f);
    limb.Tube({{0, 0.2f, 0.025f, 0.012f},
               {0, 0.32f, -0.005f, 0.011f},
               {0, 0.43f, -0.07f, 0.01f},
               {0, 0.53f, -0.14f, 0.009f},
               {0, BowTip.y, BowTip.z, 0.008f},
               {0, 0.68f, -0.15f, 0.006f}},
              Wood, 2);
    limb.Blob(BowTip, {0.02f, 0.02f, 0.014f}, Brass);
  }
}

/// The arrow points along the z axis, starting at its nock.
void Arrow(const Pen& pen) {
  const Pen arrow = pen.At({}, {90, 0, 0});
  arrow.Lathe({{0, 0}, {0.006f, 0}, {0.006f, 0.72f}}, {MaterialSlot::Matte, 0xD8B888});
  arrow.At({}, {}, {1, 1, 0.35f}).Lathe({{0, 0.7f}, {0.024f, 0.72f}, {0, 0.81f}}, Blade, 4);
  for (const float degrees : {45.0f, 135.0f}) {
    arrow.At({}, {0, degrees, 0}, {1, 1, 0.1f})
        .Lathe({{0, 0.06f}, {0.026f, 0.05f}, {0.02f, 0.13f}, {0, 0.17f}}, White, 4);
  }
}

/// The flask is held by its neck.
void Flask(const Pen& pen) {
  pen.Lathe({{0, -0.06f}, {0.016f, -0.06f}, {0.02f, -0.085f}, {0, -0.085f}}, Wood);
  pen.Lathe({{0.024f, -0.062f}, {0.018f, -0.05f}, {0.018f, 0.05f}, {0.04f, 0.075f}}, {MaterialSlot::Gloss, 0xB8E0D0});
  pen.Blob({0, 0.13f, 0}, Vec3::One * 0.07f, Potion);
  pen.At({0, 0.13f, 0}).Ring(0.07f, 0.007f, Brass);
  for (const float degrees : {0.0f, 90.0f}) pen.At({0, 0.13f, 0}, {90, degrees, 0}).Ring(0.07f, 0.005f, Brass);
}

/// The trap is open and lies on the ground.
void Trap(const Pen& pen) {
  pen.Lathe({{0.13f, 0}, {0.12f, 0.03f}, {0, 0.04f}}, Team);
  pen.At({0, 0.025f, 0}).Ring(0.32f, 0.022f, Ink);
  pen.Blob({0, 0.012f, 0}, {0.34f, 0.012f, 0.03f}, Ink, 1);
  for (int i = 0; i < 12; ++i) {
    const Pen tooth = pen.At({}, {0, 30 * float(i), 0}).At({0, 0.03f, 0.32f}, {-20, 0, 0}, {1, 1, 0.3f});
    tooth.Lathe({{0.05f, 0}, {0, 0.13f}}, Blade, 4);
  }
}

constexpr Weapon All[] = {{"Sword", Sword}, {"LongSword", LongSword}, {"Shield", Shield}, {"Bow", Bow},
                          {"Arrow", Arrow}, {"Flask", Flask},         {"Trap", Trap}};

}  // namespace

std::span<const Weapon> Weapons() { return All; }

MeshData BowString() {
  Surface string;
  Pen(string, Detail::Match)
      .At({0, 0, BowTip.z})
      .Lathe({{0.003f, -BowTip.y}, {0.003f, 0}, {0.003f, BowTip.y}}, White, 4);
  MeshData mesh = string.ToMesh(string.MaterialSlots());
  for (const Vec3& point : mesh.m_positions) mesh.m_weights.push_back({{point.y == 0}});
  mesh.m_bindPoses = {Pose().Matrix(), Mat4::FromPose({0, 0, -BowTip.z}, {})};
  return mesh;
}

}  // namespace Generator
