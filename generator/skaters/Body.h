#pragma once
#include "generator/skaters/Pen.h"

namespace Generator {

/// The physique of a body, such as slim or heavy. Most sizes are factors, and 1 is average. `m_belly` and `m_bust` are
/// metres that are added at the front.
struct Build {
  const char* m_name;  // name in the game's enum BodyType
  float m_hips, m_waist, m_chest, m_arms, m_legs, m_jaw;
  float m_belly, m_bust;
  const char* m_skin;  // material
};
constexpr Build AverageFemale{"AverageFemale", 1.08f, 0.82f, 0.86f, 0.84f, 1, 0.86f, 0, 0.045f, "Looks/skin-dark"};
constexpr Build ChubbyFemale{"ChubbyFemale", 1.4f, 1.2f, 1.06f, 1.12f, 1.3f, 1, 0.02f, 0.06f, "skin"};
constexpr Build SkinnyFemale{"SkinnyFemale", 0.9f, 0.7f, 0.76f, 0.7f, 0.8f, 0.82f, 0, 0.03f, "Looks/skin-light"};
constexpr Build AverageMale{"AverageMale", 1, 1, 1.06f, 1.08f, 1.02f, 1, 0, 0, "skin"};
constexpr Build ChubbyMale{"ChubbyMale", 1.3f, 1.52f, 1.28f, 1.36f, 1.26f, 1.16f, 0.05f, 0, "Looks/skin-light"};
constexpr Build SkinnyMale{"SkinnyMale", 0.82f, 0.8f, 0.88f, 0.78f, 0.78f, 0.94f, 0, 0, "Looks/skin-dark"};
constexpr Build Builds[] = {AverageFemale, ChubbyFemale, SkinnyFemale, AverageMale, ChubbyMale, SkinnyMale};

/// Positions along the trunk and the limbs, counted in edge loops of the skin before its subdivision. They are used
/// with `BodyPoint::m_along`.
namespace Along {
constexpr float Belt = 1, Waist = 2, Ribs = 3, Armpit = 4, Shoulders = 5, Collar = 6, Neck = 7;  // trunk
constexpr float Biceps = 2, Elbow = 4, Wrist = 8;                                                // arm
constexpr float Thigh = 2, Knee = 4, Calf = 6, Ankle = 8;                                        // leg
}  // namespace Along

/// Returns the skin as one closed surface, from the top of the head to the palms and ankles.
Surface MakeSkin(const Build& build, Detail detail);
/// Draws eyes, brows, nose, mouth and ears.
void DrawFace(const Pen& pen, const Build& build);
/// Draws fingers that are closed around a grip. Gloves draw them again with `extra` metres of thickness. With
/// `isShort`, the fingertips stay free.
void DrawFingers(const Pen& pen, Paint paint, float extra = 0, bool isShort = false);

}  // namespace Generator
