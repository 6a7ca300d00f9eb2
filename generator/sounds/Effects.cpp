// Skates, weapons, powers, hits, the arena and the crowd, each as a recipe of layers. A layer reads:
// {begins at, seconds, gain, share of the attack}, {hertz from, to}, and what its kind needs (see Synth.h).
#include "generator/sounds/Bank.h"

#include <variant>

namespace Generator {
namespace {

constexpr float Steady = Envelope::Steady;

/// The ground or wall that skates and arrows touch. Sounds that depend on it have takes for each, selected by the
/// switch "Surface".
struct Ground {
  static constexpr const char* Group = "Surface";
  const char* m_name;
  float m_hertz;    // frequency of a knock
  Modes m_modes;    // how the knock rings
  float m_seconds;  // how long it rings
  float m_rumble;   // frequency of the rumble under rolling wheels, in hertz
  float m_hiss;     // frequency of the hiss under rolling wheels, in hertz
  float m_joints;   // loudness of the joints and the grit under the wheels
};
const Ground Grounds[] = {
    {"Concrete", 300, Wood, 0.08f, 210, 3200, 0.3f},
    {"Wood", 165, Wood, 0.2f, 120, 1500, 0.7f},
    {"Steel", 420, Plate, 0.5f, 340, 5200, 0.4f},
    {"Stone", 560, Wood, 0.05f, 260, 2300, 1},
};

/// The weapon that hits a skater or a shield. Sounds that depend on it have takes for each, selected by the switch
/// "Weapon".
struct Weapon {
  static constexpr const char* Group = "Weapon";
  const char* m_name;
  float m_weight;   // weight of the blow; 1 for a sword
  float m_hertz;    // frequency of the ringing
  Modes m_modes;    // how it rings
  float m_seconds;  // how long it rings
  float m_gain;     // loudness of the ringing relative to the thump
};
const Weapon Weapons[] = {
    {"Sword", 1, 1500, Steel, 0.12f, 0.3f},
    {"LongSword", 1.5f, 720, Steel, 0.35f, 0.5f},
    {"Bow", 0.6f, 480, Wood, 0.1f, 1},
    {"Flask", 0.8f, 2600, Glass, 0.25f, 0.6f},
};

using Make = std::variant<void (*)(Synth&), void (*)(Synth&, const Ground&), void (*)(Synth&, const Weapon&)>;

struct Recipe {
  const char* m_name;
  float m_decibels;
  float m_maxDistance;  // distance at which the sound can be heard; 0 if it is equally loud everywhere
  int m_takes;          // number of takes, for each ground or weapon if the sound depends on one
  Make m_make;
  struct {
    float m_loopSeconds = 0;
    // Another sound that this one stops; loops also stop earlier instances of themselves.
    const char* m_stops = nullptr;
    std::array<const char*, 2> m_parameters{};
    int m_maxInstances = 18;  // two for each skater, because distant ones count, too
    bool m_isStereo = false;
  } m_options{};
};

Synth& Swish(Synth& s, float at, float seconds, float hertz) {
  s.Hiss({at, seconds, 1, 0.45f}, {hertz * 0.6f, hertz * 1.3f}, 2.5f);
  return s.Hiss({at + seconds * 0.3f, seconds * 0.8f, 0.6f, 0.2f}, {hertz * 2.6f, hertz * 0.7f}, 5);
}
Synth& Punch(Synth& s, float at, float weight) {
  s.Thump({at, 0.14f * weight, 1}, {190 / weight, 55}).Hiss({at, 0.09f * weight, 1.1f}, {1400, 300}, 0.8f);
  return s.Hiss({at, 0.03f, 0.7f}, {3800}, 0.7f);
}
Synth& Knock(Synth& s, float at, float gain, const Ground& ground) {
  return s.Ring({at, ground.m_seconds, gain}, ground.m_hertz, ground.m_modes);
}
Synth& Clash(Synth& s, float gain, const Weapon& weapon) {
  return s.Ring({0, weapon.m_seconds, gain * weapon.m_gain}, weapon.m_hertz, weapon.m_modes);
}
Synth& Blast(Synth& s, float seconds) {
  s.Thump({0, seconds * 0.6f, 1}, {110, 32}).Hiss({0, seconds, 1.1f}, {900, 70}, 0.6f);
  return s.Hiss({0, 0.12f, 1}, {3500, 900}, 0.6f).Scatter({0.1f, seconds, 0.25f}, 50, {600, 4000}, 0.015f);
}
Synth& Twang(Synth& s, float hertz) {
  return s.Ring({0, 0.22f, 1}, hertz, String)
      .Ring({0, 0.05f, 0.6f}, 520, Wood)
      .Hiss({0.01f, 0.22f, 0.5f, 0.1f}, {4200, 1500}, 4);
}
Synth& Shimmer(Synth& s, float seconds, Glide hertz) {
  s.Hum({0, seconds, 0.5f, 0.3f}, hertz, 3).Hum({0, seconds, 0.3f, 0.4f}, {hertz.m_from * 1.5f, hertz.m_to * 1.5f}, 2);
  return s.Scatter({0, seconds, 0.3f, 0.4f}, 26, {2200, 6500}, 0.16f);
}
Synth& Applause(Synth& s, float seconds) { return s.Clap({0.1f, seconds, 0.5f, 0.15f}, int(seconds * 160)); }

// clang-format off
const Recipe Effects[] = {
  // Skates
  {"Skate_Roll", -17, 26, 2, [](Synth& s, const Ground& on) {
     s.Hiss({0, 2, 1, Steady}, {on.m_rumble}, 1.4f, 11).Hiss({0, 2, 0.5f, Steady}, {on.m_rumble * 4}, 2).Hiss({0, 2, 0.12f, Steady}, {on.m_hiss}, 1.5f)
      .Scatter({0, 2, on.m_joints, Steady}, 60, {on.m_hertz, on.m_hertz * 5}, 0.012f); },
   {.m_loopSeconds = 2, .m_parameters = {"Skate_Speed"}, .m_maxInstances = 0}},
  {"Skate_Push", -21, 22, 3, [](Synth& s, const Ground& on) { Knock(s, 0, 0.8f, on).Hiss({0.01f, 0.34f, 0.7f, 0.3f}, {on.m_hiss / 5, on.m_hiss / 2}, 1.8f); }},
  {"Skate_Brake", -17, 26, 3, [](Synth& s, const Ground& on) { Knock(s, 0, 0.3f, on).Hiss({0, 0.42f, 1, 0.15f}, {on.m_hiss * 0.7f, on.m_hiss * 0.3f}, 5, 48).Hiss({0, 0.35f, 0.6f, 0.1f}, {on.m_rumble * 2, on.m_rumble}, 1); }},
  {"Skate_Land", -13, 28, 3, [](Synth& s, const Ground& on) { Knock(Knock(s.Thump({0, 0.14f, 1}, {on.m_rumble * 0.7f, 60}), 0, 1, on), 0.04f, 0.7f, on); }},
  // The sound of skates that are pushed into the ground by a hit.
  {"Skate_Scuff", -15, 28, 3, [](Synth& s, const Ground& on) { Knock(s, 0.02f, 1, on).Hiss({0.02f, 0.2f, 0.7f, 0.1f}, {on.m_hiss * 0.8f, on.m_hiss * 0.4f}, 3, 36); }},
  {"Skate_Dodge", -14, 28, 3, [](Synth& s) { Swish(s, 0, 0.3f, 620).Hiss({0, 0.2f, 0.6f, 0.1f}, {2600, 1400}, 4, 55); }},
  {"Skate_Sprint", -17, 26, 3, [](Synth& s) { s.Hiss({0, 0.8f, 1, 0.35f}, {300, 1500}, 1.2f).Ring({0, 0.05f, 0.8f}, 340, Wood).Ring({0.16f, 0.05f, 0.8f}, 370, Wood); }},

  // Sword and shield
  {"Sword_Swing", -13, 30, 4, [](Synth& s) { Swish(s, 0, 0.22f, 1250); }},
  {"Sword_SwingHeavy", -12, 32, 3, [](Synth& s) { Swish(s, 0, 0.34f, 760).Hiss({0, 0.36f, 0.5f, 0.5f}, {140, 260}, 1); }},
  {"Sword_Throw", -12, 36, 2, [](Synth& s) { Swish(s, 0, 0.26f, 900).Ring({0.05f, 0.6f, 0.3f}, 1480, Steel); }},
  {"Sword_Spin", -17, 24, 1, [](Synth& s) { for (int i = 0; i < 8; ++i) Swish(s, float(i) * 0.125f, 0.13f, 1100); }, {.m_loopSeconds = 1}},
  {"Shield_Raise", -18, 22, 3, [](Synth& s) { s.Hiss({0, 0.14f, 0.6f, 0.6f}, {500, 1300}, 1.5f).Ring({0.1f, 0.22f, 0.7f}, 290, Plate); }},
  {"Shield_Block", -11, 40, 3, [](Synth& s, const Weapon& by) { Clash(s.Ring({0, 0.55f, 0.8f}, 340, Plate).Thump({0, 0.1f, 0.7f}, {170, 80}), 1.6f, by); }},
  {"Shield_Bash", -10, 40, 3, [](Synth& s) { Punch(Swish(s, 0, 0.16f, 480), 0.12f, 1.5f).Ring({0.12f, 0.6f, 1}, 190, Plate); }},
  {"Wall_Place", -10, 45, 2, [](Synth& s) { s.Hiss({0, 0.4f, 1, 0.7f}, {90, 260}, 1, 27).Thump({0.3f, 0.4f, 1.3f}, {95, 40}).Scatter({0.1f, 0.7f, 0.5f, 0.3f}, 60, {300, 1800}, 0.02f); }},
  {"Wall_Break", -11, 45, 2, [](Synth& s) { s.Hiss({0, 0.9f, 1}, {420, 110}, 0.7f).Scatter({0, 1.1f, 0.9f}, 130, {220, 2400}, 0.03f); }},

  // Archer
  {"Bow_Draw", -19, 18, 3, [](Synth& s) { s.Hiss({0, 0.7f, 1, 0.8f}, {380, 900}, 9, 38).Ring({0, 0.04f, 0.5f}, 900, Wood); }},
  {"Bow_Charged", -19, 18, 1, [](Synth& s) { s.Ring({0, 0.4f, 1}, 1760, Glass); }},
  {"Bow_Shoot", -12, 40, 4, [](Synth& s) { Twang(s, 135); }, {.m_stops = "Bow_Draw"}},
  {"Bow_Rapid", -14, 40, 4, [](Synth& s) { Twang(s, 210).Thump({0, 0.07f, 0.5f}, {2400, 500}); }},
  {"Arrow_Fly", -20, 12, 1, [](Synth& s) { s.Hiss({0, 1, 1, Steady}, {2900}, 9, 31); }, {.m_loopSeconds = 1}},
  {"Arrow_Impact", -14, 30, 2, [](Synth& s, const Ground& on) { Knock(s, 0, 1, on).Ring({0, 0.06f, 0.6f}, 640, Wood).Hiss({0.02f, 0.25f, 0.4f}, {260}, 8, 42); }, {.m_stops = "Arrow_Fly"}},
  {"Arrow_Explode", -8, 60, 3, [](Synth& s) { Blast(s, 1.2f); }, {.m_stops = "Arrow_Fly"}},
  {"Trap_Place", -16, 24, 2, [](Synth& s) { for (int i = 0; i < 5; ++i) s.Ring({float(i) * 0.055f, 0.07f, 0.7f}, 900 + 110 * float(i), Steel); }},
  {"Trap_Snap", -10, 40, 2, [](Synth& s) { Punch(s, 0, 1).Ring({0, 0.3f, 1.2f}, 780, Steel).Scatter({0.04f, 0.35f, 0.4f}, 16, {2000, 5000}, 0.04f); }},

  // Longsword
  {"Longsword_Charge", -17, 24, 2, [](Synth& s) { s.Hum({0, 0.9f, 0.7f, 0.85f}, {70, 150}, 5).Hiss({0, 0.9f, 0.5f, 0.85f}, {1800, 4200}, 12); }},
  {"Longsword_Swing", -11, 34, 3, [](Synth& s) { Swish(s, 0, 0.42f, 520).Hiss({0, 0.45f, 0.8f, 0.5f}, {100, 190}, 1.2f); }, {.m_stops = "Longsword_Charge"}},
  {"Longsword_Parry", -11, 42, 2, [](Synth& s, const Weapon& by) { Clash(s.Ring({0, 0.9f, 1}, 930, Steel).Hiss({0.01f, 0.25f, 0.4f}, {5200, 3000}, 10), 1.4f, by); }},
  {"Longsword_Pull", -12, 38, 2, [](Synth& s) { s.Hiss({0, 0.6f, 1, 0.7f}, {2000, 260}, 2).Scatter({0, 0.6f, 0.6f, 0.5f}, 40, {1800, 4800}, 0.05f); }},
  {"Longsword_Whirl", -11, 36, 2, [](Synth& s) { for (int i = 0; i < 4; ++i) Swish(s, float(i) * 0.22f, 0.28f, 560 + 50 * float(i)); }},
  {"Teleport_Aim", -22, 16, 1, [](Synth& s) { s.Hum({0, 2, 1, Steady}, {165}, 4, 6).Hiss({0, 2, 0.2f, Steady}, {3300}, 14); }, {.m_loopSeconds = 2}},
  {"Teleport_Go", -12, 40, 2, [](Synth& s) { s.Hum({0, 0.22f, 1, 0.8f}, {160, 1300}, 3).Thump({0.2f, 0.25f, 0.9f}, {260, 50}).Hiss({0.2f, 0.5f, 0.6f}, {5000, 700}, 3); }, {.m_stops = "Teleport_Aim"}},

  // Alchemist
  {"Flask_Throw", -15, 26, 3, [](Synth& s) { Swish(s, 0, 0.22f, 700).Scatter({0, 0.25f, 0.7f, 0.3f}, 7, {400, 900}, 0.05f, 1.8f).Ring({0, 0.12f, 0.25f}, 2100, Glass); }},
  {"Flask_Burst", -10, 45, 4, [](Synth& s) { s.Scatter({0, 0.45f, 0.8f}, 45, {2400, 9000}, 0.07f).Thump({0, 0.22f, 1}, {170, 50}).Hiss({0, 0.6f, 0.8f, 0.05f}, {1500, 350}, 0.8f); }},
  {"Heal_Cast", -14, 34, 2, [](Synth& s) { Shimmer(s, 1, {262, 392}); }},
  {"Heal_Circle", -21, 16, 1, [](Synth& s) { s.Hum({0, 3, 0.5f, Steady}, {262}, 1.5f).Hum({0, 3, 0.4f, Steady}, {392}, 1.5f).Scatter({0, 3, 0.3f, Steady}, 22, {1500, 4200}, 0.35f); }, {.m_loopSeconds = 3}},
  {"Acid_Pour", -16, 26, 3, [](Synth& s) { s.Scatter({0, 0.5f, 1, 0.2f}, 26, {300, 1100}, 0.045f, 1.9f).Hiss({0.05f, 0.6f, 0.4f, 0.3f}, {5200}, 1); }},
  {"Acid_Trail", -23, 12, 1, [](Synth& s) { s.Hiss({0, 2, 0.25f, Steady}, {6000}, 1).Scatter({0, 2, 0.8f, Steady}, 50, {350, 1500}, 0.04f, 1.9f); }, {.m_loopSeconds = 2}},
  {"Guard_Up", -14, 30, 2, [](Synth& s) { s.Hum({0, 0.6f, 1, 0.4f}, {98, 196}, 5, 22).Ring({0.22f, 0.7f, 0.5f}, 784, Glass); }},

  // Hits and other events of skaters
  {"Hit_Light", -11, 40, 3, [](Synth& s, const Weapon& by) { Clash(Punch(s, 0, by.m_weight), 1, by); }},
  {"Hit_Heavy", -9, 45, 2, [](Synth& s, const Weapon& by) { Clash(Punch(s, 0, by.m_weight + 0.8f).Scatter({0, 0.14f, 0.6f}, 14, {500, 2500}, 0.02f), 1.2f, by); }},
  {"Hit_Projectile", -11, 40, 3, [](Synth& s) { Punch(s, 0, 0.8f).Ring({0, 0.07f, 0.8f}, 610, Wood); }},
  {"Status_Stun", -16, 26, 1, [](Synth& s) { s.Hiss({0, 1, 0.5f}, {3400, 2600}, 40, 9).Ring({0, 0.9f, 0.8f}, 620, Glass); }},
  {"Status_Poison", -18, 20, 3, [](Synth& s) { s.Scatter({0, 0.45f, 1, 0.2f}, 12, {180, 520}, 0.07f, 1.7f).Hiss({0, 0.4f, 0.2f, 0.3f}, {4300}, 1.5f); }},
  {"Status_Heal", -18, 20, 3, [](Synth& s) { Shimmer(s, 0.55f, {392, 523}); }},
  {"Skater_Death", -10, 45, 3, [](Synth& s) {
     Punch(Punch(s, 0, 2), 0.32f, 1.3f).Scatter({0.3f, 0.6f, 0.6f}, 14, {280, 1100}, 0.04f).Hum({0, 0.9f, 0.4f}, {220, 55}, 4); }},
  {"Skater_Respawn", -15, 30, 1, [](Synth& s) { Shimmer(s, 0.9f, {131, 523}).Hiss({0, 0.8f, 0.5f, 0.6f}, {400, 3500}, 2); }},
  {"Limbo_Enter", -15, 0, 1, [](Synth& s) { s.Hiss({0, 1.6f, 1, 0.05f}, {1200, 90}, 1.5f).Thump({0.5f, 0.2f, 0.8f}, {70, 45}).Thump({0.75f, 0.25f, 0.6f}, {62, 40}); }},
  {"Limbo_Leave", -17, 0, 1, [](Synth& s) { s.Hiss({0, 0.7f, 1, 0.8f}, {150, 2600}, 1.5f); }},
  {"Camera_Travel", -19, 0, 1, [](Synth& s) { s.Hiss({0, 1.8f, 1, 0.45f}, {260, 900}, 1).Hiss({0, 1.8f, 0.3f, 0.5f}, {900, 2400}, 7); }},

  // The arena
  {"Zone_CaptureStart", -16, 36, 1, [](Synth& s) { s.Hum({0, 0.45f, 1, 0.3f}, {110, 220}, 5).Ring({0.12f, 0.5f, 0.5f}, 880, Glass); }, {.m_parameters = {"Zone_Players"}}},
  {"Zone_Capturing", -20, 20, 1, [](Synth& s) { s.Hum({0, 2, 1, Steady}, {110}, 4, 4).Hum({0, 2, 0.4f, Steady}, {330}, 2, 4); },
   {.m_loopSeconds = 2, .m_parameters = {"Zone_Progress", "Zone_Players"}}},
  {"Zone_Contested", -20, 22, 1, [](Synth& s) { for (int i = 0; i < 5; ++i) s.Hum({float(i) * 0.8f, 0.45f, 1, 0.15f}, {233}, 3).Hum({float(i) * 0.8f + 0.4f, 0.45f, 1, 0.15f}, {165}, 4); },
   {.m_stops = "Zone_Contested"}},
  {"Door_Idle", -29, 9, 1, [](Synth& s) { s.Hum({0, 2, 1, Steady}, {60}, 3).Hiss({0, 2, 0.08f, Steady}, {4800}, 3, 30); }, {.m_loopSeconds = 2}},
  {"Door_Unlock", -14, 30, 1, [](Synth& s) { s.Ring({0, 0.4f, 1}, 150, Plate).Hiss({0.08f, 0.7f, 0.5f, 0.1f}, {4500, 1800}, 1).Hum({0, 0.6f, 0.5f}, {120, 45}, 4); }, {.m_stops = "Door_Idle"}},
  {"Pickup_Idle", -29, 7, 1, [](Synth& s) { s.Hum({0, 2, 0.5f, Steady}, {523}, 1, 2).Scatter({0, 2, 0.4f, Steady}, 8, {2000, 4200}, 0.3f); }, {.m_loopSeconds = 2}},
  {"Pickup_Take", -14, 26, 1, [](Synth& s) { Shimmer(s, 0.5f, {330, 784}).Scatter({0, 0.2f, 0.8f, 0.3f}, 5, {400, 800}, 0.06f, 2); }, {.m_stops = "Pickup_Idle"}},
  {"Pickup_Spawn", -19, 20, 1, [](Synth& s) { s.Thump({0, 0.12f, 1}, {300, 900}).Ring({0.08f, 0.5f, 0.5f}, 1046, Glass); }},
  {"Laser_Turn", -27, 14, 2, [](Synth& s) { s.Hum({0, 1.3f, 1, 0.3f}, {140, 190}, 2.5f, 31).Hiss({0, 1.3f, 0.25f, 0.3f}, {2300, 3000}, 7).Ring({1.3f, 0.07f, 0.4f}, 620, Plate); }},
  {"Gate_Passed", -15, 0, 1, [](Synth& s) { Swish(s, 0, 0.25f, 900).Ring({0.1f, 0.6f, 0.8f}, 1318, Glass); }},
  {"Match_Horn", -12, 0, 1, [](Synth& s) { for (const float hertz : {175.f, 220.f, 262.f}) s.Hum({0, 1, 1, Steady}, {hertz}, 4); }},
  {"Match_Buzzer", -14, 0, 1, [](Synth& s) { s.Hum({0, 0.9f, 1, Steady}, {117}, 7).Hum({0, 0.9f, 0.8f, Steady}, {124}, 9); }},
};

const Recipe Interface[] = {
  {"Ui_Click", -17, 0, 3, [](Synth& s) { s.Ring({0, 0.06f, 1}, 1150, Wood).Thump({0, 0.04f, 0.5f}, {300, 160}); }},
  {"Ui_Hover", -27, 0, 3, [](Synth& s) { s.Ring({0, 0.035f, 1}, 1900, Wood); }, {.m_maxInstances = 2}},
  {"Ui_Drag", -29, 0, 3, [](Synth& s) { s.Ring({0, 0.05f, 1}, 2500, Wood); }, {.m_maxInstances = 1}},
  {"Ui_ScreenOpen", -24, 0, 3, [](Synth& s) { s.Hiss({0, 0.2f, 1, 0.6f}, {600, 2800}, 1.6f); }, {.m_maxInstances = 1}},
  {"Ui_ScreenClose", -26, 0, 3, [](Synth& s) { s.Hiss({0, 0.18f, 1, 0.25f}, {2300, 500}, 1.6f); }, {.m_maxInstances = 1}},
  {"Ui_ProgressStart", -22, 0, 1, [](Synth& s) { for (int i = 0; i < 16; ++i) s.Ring({float(i) * 0.06f, 0.05f, 1}, 900 + 60 * float(i), Wood); }},
  {"Ui_Loading", -21, 0, 1, [](Synth& s) { s.Hiss({0, 1.3f, 1, 0.7f}, {200, 3000}, 1.2f).Thump({0.9f, 0.5f, 0.9f}, {100, 40}); }},
  {"Ui_EnterGame", -19, 0, 1, [](Synth& s) { s.Thump({0, 0.8f, 1}, {90, 38}).Hiss({0, 1.2f, 0.6f}, {3000, 300}, 0.8f); }},
};

const Recipe Crowd[] = {
  {"Arena_Ambiance", -25, 0, 1, [](Synth& s) {
     s.Hiss({0, 9, 0.12f, Steady}, {520}, 0.6f);
     for (int i = 0; i < 330; ++i) {  // syllables
       const Envelope syllable{s.Between(0, 9), s.Between(0.25f, 0.7f), s.Between(0.1f, 0.35f), 0.4f};
       const Vowel vowel{s.Between(350, 780), s.Between(850, 2000)};
       s.Shout(syllable, 1, vowel, s.Between(0.8f, 1.15f));
     } },
   {.m_loopSeconds = 9, .m_parameters = {"Crowd_Distance"}, .m_isStereo = true}},
  {"Arena_Wind", -24, 22, 1, [](Synth& s) { s.Hiss({0, 6, 1, Steady}, {330}, 1.5f, 1 / 3.f).Hiss({0, 6, 0.3f, Steady}, {880}, 9, 1 / 2.f); }, {.m_loopSeconds = 6}},
  {"Neon_Hum", -31, 8, 1, [](Synth& s) { s.Hum({0, 2, 1, Steady}, {100}, 6).Hiss({0, 2, 0.1f, Steady}, {4100}, 5, 50); }, {.m_loopSeconds = 2}},
  {"Drone_Hover", -28, 13, 1, [](Synth& s) { s.Hum({0, 2, 1, Steady}, {190}, 3, 13).Hiss({0, 2, 0.5f, Steady}, {760}, 2, 26); }, {.m_loopSeconds = 2}},
  {"Crowd_Cheer", -15, 0, 2, [](Synth& s) { Applause(s.Shout({0, 3, 1, 0.2f}, 26, Ah, 1.15f), 3); }, {.m_maxInstances = 2, .m_isStereo = true}},
  {"Crowd_Groan", -17, 0, 1, [](Synth& s) { s.Shout({0, 2.2f, 1, 0.2f}, 26, Oh, 0.65f); }, {.m_maxInstances = 1, .m_isStereo = true}},
  {"Crowd_Wave", -16, 0, 1, [](Synth& s) { s.Shout({0, 2.6f, 1, 0.8f}, 20, Oh, 1.4f).Shout({2, 2, 1.2f, 0.1f}, 20, Eh, 0.9f); }, {.m_maxInstances = 1, .m_isStereo = true}},
  {"Crowd_Clap", -11, 0, 1, [](Synth& s) {
     for (const float beat : {0.f, 0.5f, 1.f, 1.25f, 1.5f, 2.f, 2.25f, 2.5f, 2.75f, 3.25f, 3.5f}) s.Clap({beat, 0.09f, 1, 0.4f}, 45); },
   {.m_maxInstances = 1, .m_isStereo = true}},
  {"Crowd_Chant", -14, 0, 1, [](Synth& s) { for (int i = 0; i < 3; ++i) s.Shout({float(i) * 0.45f, 0.6f, 1, 0.2f}, 22, i < 2 ? Oh : Eh, 1.05f); }, {.m_maxInstances = 1, .m_isStereo = true}},
  {"Crowd_Capo", -18, 0, 2, [](Synth& s) { for (int i = 0; i < 3; ++i) s.Shout({float(i) * 0.4f, 0.45f, 1, 0.2f}, 1, i < 2 ? Oh : Eh, 1.1f); }, {.m_maxInstances = 1}},
  {"Crowd_Drum", -14, 0, 2, [](Synth& s) { for (const float beat : {0.f, 0.25f}) s.Thump({beat, 0.4f, 1}, {105, 58}).Ring({beat, 0.15f, 0.5f}, 160, Plate); }, {.m_maxInstances = 1}},
  {"Crowd_Confetti", -14, 0, 1, [](Synth& s) { Punch(Punch(s, 0, 1.2f), 0.13f, 1).Scatter({0.1f, 2, 0.25f}, 240, {3000, 9000}, 0.01f); }, {.m_maxInstances = 1, .m_isStereo = true}},
};

const Recipe Fortress[] = {
  {"Fortress_Ambiance", -30, 0, 1, [](Synth& s) {
     s.Hiss({0, 14, 0.25f, Steady}, {280}, 0.8f, 1 / 7.f).Hiss({0, 14, 0.05f, Steady}, {2400}, 0.7f, 3 / 14.f);
     for (int i = 0; i < 9; ++i) {  // birds on the walls
       const float pitch = s.Between(2300, 3900);
       s.Scatter({s.Between(0, 14), s.Between(0.3f, 0.8f), s.Between(0.05f, 0.14f)}, 5, {pitch, pitch * 1.2f}, 0.07f, 1.3f);
     } },
   {.m_loopSeconds = 14, .m_isStereo = true}},
  // Air that is drawn through the gate of the hall, and the banners beside it.
  {"Gate_Draught", -20, 16, 2, [](Synth& s) {
     s.Hiss({0, 1.8f, 1, 0.4f}, {230, 480}, 1.2f).Hiss({0.2f, 1.4f, 0.3f, 0.4f}, {800, 1300}, 3);
     for (float at = 0.4f; at < 1.3f; at += s.Between(0.14f, 0.3f)) s.Thump({at, 0.07f, 0.5f}, {250, 110}).Hiss({at, 0.08f, 0.7f, 0.2f}, {1000, 500}, 1.2f);
   }, {.m_maxInstances = 1}},
};
// clang-format on

/// `make(synth)` adds the layers of one channel. Returns all channels of a take.
template <class F> Channels Record(const Recipe& recipe, int take, F make) {
  Channels channels(recipe.m_options.m_isStereo ? 2 : 1);
  size_t longest = 0;
  for (size_t i = 0; i < channels.size(); ++i) {
    Synth synth(SoundId(recipe.m_name).Value() + 2 * uint64_t(take) + i);
    make(synth);
    channels[i] = synth.Take();
    if (recipe.m_options.m_loopSeconds > 0) Fold(channels[i], recipe.m_options.m_loopSeconds);
    longest = std::max(longest, channels[i].size());
  }
  for (Signal& channel : channels) channel.resize(longest);
  return channels;
}

void AddTakes(Bank& bank, const Recipe& recipe, void (*make)(Synth&)) {
  for (int take = 0; take < recipe.m_takes; ++take) bank.AddTake(Record(recipe, take, make));
}

template <class Thing>
void AddTakesByEach(Bank& bank, const Recipe& recipe, std::span<const Thing> things,
                    void (*make)(Synth&, const Thing&)) {
  for (const Thing& thing : things) {
    for (int take = 0; take < recipe.m_takes; ++take) {
      SoundTake& added = bank.AddTake(Record(recipe, take, [&](Synth& synth) { make(synth, thing); }));
      added.m_group = Thing::Group;
      added.m_value = thing.m_name;
    }
  }
}
void AddTakes(Bank& bank, const Recipe& recipe, void (*make)(Synth&, const Ground&)) {
  AddTakesByEach<Ground>(bank, recipe, Grounds, make);
}
void AddTakes(Bank& bank, const Recipe& recipe, void (*make)(Synth&, const Weapon&)) {
  AddTakesByEach<Weapon>(bank, recipe, Weapons, make);
}

void AddAll(Bank& bank, std::span<const Recipe> recipes, std::string_view group, bool isDry) {
  for (const Recipe& recipe : recipes) {
    SoundDefinition& sound = bank.Add(recipe.m_name, recipe.m_decibels, group);
    sound.m_maxDistance = recipe.m_maxDistance;
    sound.m_isDry = isDry;
    sound.m_loops = recipe.m_options.m_loopSeconds > 0;
    sound.m_maxInstances = sound.m_loops ? 0 : recipe.m_options.m_maxInstances;
    if (sound.m_loops) sound.m_stops.push_back(sound.m_name);
    if (recipe.m_options.m_stops) sound.m_stops.push_back(recipe.m_options.m_stops);
    if (sound.m_maxDistance > 0) sound.m_parameters.emplace_back("RTPC_ObstructionPercentage");
    for (const char* parameter : recipe.m_options.m_parameters) {
      if (parameter) sound.m_parameters.push_back(parameter);
    }
    std::visit([&](auto make) { AddTakes(bank, recipe, make); }, recipe.m_make);
  }
}

}  // namespace

void AddEffects(Bank& bank) {
  AddAll(bank, Effects, "SFX", false);
  AddAll(bank, Interface, "SFX", true);
}

void AddCrowd(Bank& bank) { AddAll(bank, Crowd, "Ambiance", false); }

void AddFortress(Bank& bank) { AddAll(bank, Fortress, "Ambiance", false); }

}  // namespace Generator
