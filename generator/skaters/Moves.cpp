// The key poses of all clips. The times of attacks and powers must match the phases in content/Abilities.
#include "generator/skaters/Moves.h"

#include <algorithm>

namespace Generator {
namespace {

/// Builds a stance from another one by changing some of its parts.
class Like {
public:
  explicit Like(const Stance& stance) : m_stance(stance) {}
  operator Stance() const { return m_stance; }

  Like& RightFist(const Fist& fist) { return Set(&Stance::m_right, fist); }
  Like& LeftFist(const Fist& fist) { return Set(&Stance::m_left, fist); }
  Like& Chest(float forward, float twist, float sideways = 0) {
    return Set(&Stance::m_chest, {forward, twist, sideways});
  }
  Like& Hips(float height, float ahead) { return Set(&Stance::m_hips, {0, height, ahead}); }
  /// Puts one skate forward and the other back by `stride` metres. If it is positive, the right skate is in front.
  Like& Lunge(float stride) {
    Set(&Stance::m_rightSkate, {{0.2f, 0, stride}, stride > 0 ? 5.0f : 40.0f});
    return Set(&Stance::m_leftSkate, {{-0.2f, 0, -stride}, stride > 0 ? -40.0f : -5.0f});
  }
  Like& Streak(bool leavesOne = true) { return Set(&Stance::m_streak, leavesOne); }
  Like& Thrown() { return Set(&Stance::m_item, 0); }
  template <class T> Like& Set(T Stance::*field, const std::type_identity_t<T>& value) {
    m_stance.*field = value;
    return *this;
  }

private:
  Stance m_stance;
};

Clip Keyed(const std::vector<Key>& keys, Vec2 direction = {}) {
  return {keys.back().m_time, [keys](float time) { return StanceAt(keys, time); }, direction};
}

/// Returns a move that plays once, with a sound at `time` seconds.
Move Once(const char* parameter, int value, const std::vector<Key>& keys, const char* sound = "", float time = 0) {
  return {.m_parameter = parameter, .m_value = value, .m_clips = {Keyed(keys)}, .m_sound = {sound, time}};
}

/// Returns a move that changes to a stance and keeps it, while the legs continue to skate.
Move Held(const char* parameter, int value, const Stance& from, const Stance& to, float seconds,
          const char* sound = "") {
  Move move = Once(parameter, value, {{0, from}, {seconds, to}}, sound);
  move.m_leavesLegs = true;
  return move;
}

/// Adds a power and the stance for aiming it. Both start with the arm drawn back. Fading into either move looks like
/// drawing it back.
Move& AddPower(MoveSet& set, int number, const std::vector<Key>& keys, const char* sound, float soundTime) {
  const Stance& woundUp = keys.front().m_stance;
  set.m_actions.emplace_back(Held("PowerAim", number, woundUp, woundUp, 0.1f)).m_fadeIn = 0.12f;
  Move& power = set.m_actions.emplace_back(Once("Power", number, keys, sound, soundTime));
  power.m_fadeIn = 0.08f;
  return power;
}

/// Returns a sine wave with a period of 1.
float Wave(float periods) { return Sin(2 * Pi * periods); }

constexpr Vec2 Directions[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};

// Skating

constexpr float StrideSeconds = 1.2f;  // duration of one push with each leg

/// Returns the position of the right skate during a stride: it glides below the body, pushes outwards and is lifted
/// back.
Skate Push(float phase) {
  const auto key = [](float time, Vec3 position, float yaw) { return Key{time, {.m_rightSkate = {position, yaw}}}; };
  static const std::vector<Key> Keys{key(0, {0.07f, 0, 0.12f}, 8), key(0.4f, {0.13f, 0, 0.02f}, 12),
                                     key(0.72f, {0.42f, 0, -0.22f}, 34), key(0.86f, {0.25f, 0.13f, -0.26f}, 22),
                                     key(1, {0.07f, 0, 0.12f}, 8)};
  return StanceAt(Keys, Repeat(phase, 1)).m_rightSkate;
}

/// The skates point in the direction `heading`, in degrees. An effort of 1 is normal skating.
Stance Stride(Stance stance, float phase, float heading, float effort) {
  const Quat turn = Quat::AngleAxis(heading, Vec3::Up);
  const Skate right = Push(phase), left = Push(phase + 0.5f);
  stance.m_rightSkate = {turn * right.m_position, heading + right.m_yaw};
  stance.m_leftSkate = {turn * Of(Left, left.m_position), heading - left.m_yaw};
  const float sway = Wave(phase);
  stance.m_hips = turn * Vec3{0.07f * sway, 0.92f - 0.07f * effort + 0.012f * Wave(2 * phase), -0.05f};
  stance.m_chest += Vec3{15 * effort * Cos(heading * RadiansPerDegree), 9 * sway * effort, -heading / 5};
  stance.m_right.m_position += Vec3{0.01f, -0.01f, -0.04f} * sway * effort * effort;
  stance.m_left.m_position += Vec3{0.01f, 0.01f, 0.04f} * sway * effort * effort;
  return stance;
}

/// Skating backwards: both skates move apart and together again at the same time.
Stance Swizzle(Stance stance, float phase) {
  const float apart = 0.22f + 0.11f * Wave(phase), yaw = -20 * Wave(phase + 0.25f);
  stance.m_rightSkate = {{apart, 0, 0}, yaw};
  stance.m_leftSkate = {{-apart, 0, 0}, -yaw};
  stance.m_hips += Vec3{0, -0.03f - 0.02f * Wave(phase), -0.07f};
  stance.m_chest.x += 6;
  return stance;
}

Stance Breathe(Stance stance, float phase) {
  stance.m_hips.y += 0.008f * Wave(phase);
  stance.m_chest.x += 1.2f * Wave(phase + 0.2f);
  for (Fist* fist : {&stance.m_right, &stance.m_left}) fist->m_position.y += 0.007f * Wave(phase + 0.35f);
  return stance;
}

Move Skating(const Stance& ready) {
  Move move{.m_parameter = "Move", .m_value = 0, .m_loops = true, .m_blendsBy = "Norm{0}Velocity"};
  move.m_clips.push_back({2 * StrideSeconds, [=](float time) { return Breathe(ready, time / (2 * StrideSeconds)); }});
  for (const Vec2 direction : Directions) {
    const auto stanceAt = [=](float time) {
      return direction.y < 0 ? Swizzle(ready, time / StrideSeconds)
                             : Stride(ready, time / StrideSeconds, direction.x * 55, 1);
    };
    move.m_clips.push_back({StrideSeconds, stanceAt, direction});
  }
  return move;
}

// What all skaters do

Move Sprint(const Stance& ready) {
  constexpr float seconds = 0.8f;
  Stance low = ready;
  for (Fist* fist : {&low.m_right, &low.m_left}) fist->m_position += Vec3{0, -0.1f, -0.1f};
  Move move{"Sprint", 1, {{seconds, [=](float time) { return Stride(low, time / seconds, 0, 2); }}}, 0.12f, true};
  move.m_sound = {"Skate_Sprint"};
  return move;
}

Move Dodge(const Stance& ready) {
  Move move{.m_parameter = "Dodge", .m_blendsBy = "Norm{0}Velocity"};
  for (const Vec2 direction : Directions) {
    Stance low =
        Like(ready).Chest(32 + 18 * direction.y, 0, -28 * direction.x).Set(&Stance::m_view, {0, 0, -5 * direction.x});
    low.m_hips = {0.14f * direction.x, 0.64f, 0.1f * direction.y - 0.08f};
    low.m_rightSkate = {{0.33f - 0.14f * direction.x, 0, -0.22f * direction.y}, 20};
    low.m_leftSkate = {{-0.33f - 0.14f * direction.x, 0, 0.22f * direction.y}, -20};
    for (Fist* fist : {&low.m_right, &low.m_left})
      fist->m_firstPersonOffset += Vec3{-0.07f * direction.x, -0.06f, -0.04f};
    move.m_clips.push_back(Keyed({{0, ready}, {0.09f, low}, {0.26f, low}, {0.45f, ready}}, direction));
  }
  return move;
}

/// Each clip is for a different direction in which the hit pushes the skater.
Move Hit(const Stance& ready, int force, float seconds) {
  Move move{.m_parameter = "Hit", .m_value = force, .m_fadeIn = 0.03f, .m_blendsBy = "HitDir{0}"};
  const float strength = 0.55f + 0.45f * float(force);
  for (const Vec2 direction : Directions) {
    Stance reeling = ready;
    reeling.m_hips += Vec3{0.07f * direction.x, -0.04f, 0.07f * direction.y} * strength;
    reeling.m_chest += Vec3{32 * direction.y, 14, -26 * direction.x} * strength;
    reeling.m_view = Vec3{2.5f * direction.y, 0, 1.5f - 4 * direction.x} * strength;
    for (const auto& [side, fist] : {std::pair{Right, &reeling.m_right}, {Left, &reeling.m_left}}) {
      fist->m_position += Of(side, Vec3{0.1f, 0.1f, -0.08f}) * strength;
      fist->m_tilt += 18 * strength * float(side);
    }
    move.m_clips.push_back(
        Keyed({{0, ready}, {0.07f, reeling}, {seconds * 0.4f, reeling}, {seconds, ready}}, direction));
  }
  return move;
}

Stance Limp(const Stance& ready) {
  return Like(ready)
      .RightFist({{0.3f, -0.5f, 0.14f}, 95, 0, 25})
      .LeftFist({{-0.3f, -0.5f, 0.14f}, 70, 0, -50})
      .Set(&Stance::m_bothHands, 0)
      .Set(&Stance::m_onString, 0);
}

Move Stun(const Stance& ready) {
  const auto stanceAt = [=](float time) -> Stance {
    const float x = Wave(time + 0.25f), z = Wave(time);
    return Like(Limp(ready)).Hips(0.84f, -0.05f).Chest(32 + 10 * x, 0, 14 * z).Set(&Stance::m_view, {x, 0, 2.5f * z});
  };
  return {"Stun", 1, {{1, stanceAt}}, 0.12f, true};
}

/// The skates slide away from under the skater.
Move Death(const Stance& ready) {
  const auto falling = [&](float height, float degrees, float skatesAhead, float lifted) {
    return Like(Limp(ready))
        .Hips(height, degrees / 300)
        .Set(&Stance::m_rotation, {degrees, 0, 0})
        .Set(&Stance::m_rightSkate, {{0.24f, lifted, skatesAhead}, 15})
        .Set(&Stance::m_leftSkate, {{-0.17f, lifted / 3, skatesAhead * 0.65f}, -10});
  };
  const Fist right{{0.6f, 0.2f, -0.03f}, 0, 60}, left{{-0.62f, -0.1f, -0.03f}, 0, -20};
  const Stance struck = falling(0.9f, -14, 0.1f, 0).Chest(-24, 12).RightFist({{0.5f, 0.1f, 0.2f}, 10, 40});
  const Stance flying = falling(0.55f, -58, 0.5f, 0.4f).Chest(14, 0).RightFist(right).LeftFist({{-0.5f, 0, 0.3f}});
  const Stance lying = falling(0.13f, -88, 0.48f, -0.06f).Chest(0, 0).RightFist(right).LeftFist(left);
  const Stance bounced = Like(lying).Hips(0.18f, -0.3f).Chest(12, 0);
  return Once("Dead", 1,
              {{0, ready}, {0.14f, struck}, {0.42f, flying}, {0.62f, lying}, {0.74f, bounced}, {0.95f, lying}});
}

/// Begins without a cross-fade: the camera already shows the spawn point, where the skater must not rise from the pose
/// of their death.
Move Respawn(const Stance& ready) {
  const Stance crouched = Like(Limp(ready)).Hips(0.56f, -0.1f).Chest(50, 0).Lunge(-0.25f);
  Move move = Once("Respawn", 1, {{0, crouched}, {0.45f, crouched}, {1.1f, ready}}, "Skater_Respawn");
  move.m_fadeIn = 0;
  return move;
}

MoveSet Basics(const Stance& ready) {
  return {Skating(ready),
          {Sprint(ready), Dodge(ready), Hit(ready, 1, 0.35f), Hit(ready, 2, 0.6f), Stun(ready), Death(ready),
           Respawn(ready)}};
}

// Attacks

/// Three poses of a strike. The blade is held back until the strike begins, is in front of the skater in the middle of
/// it, and rests for a moment after it.
struct Swing {
  Stance m_woundUp, m_through, m_followed;

  /// In first person, the arc is shorter, because most of the full arc would be outside of the view.
  Swing(const Stance& woundUp, const Stance& through, const Stance& followed)
      : m_woundUp(woundUp), m_through(through), m_followed(followed) {
    m_woundUp.m_right.m_firstPersonPitch = 55;
    m_through.m_right.m_firstPersonPitch = -28;
    m_through.m_right.m_firstPersonOffset = {0, -0.06f, -0.06f};
    m_followed.m_right.m_firstPersonPitch = -38;
    m_followed.m_right.m_firstPersonOffset = {0, 0.03f, 0.04f};
  }

  std::vector<Key> Keys(const Stance& from, const Stance& to, float begins, float ends, float length) const {
    return {{0, from},
            {begins * 0.65f, m_woundUp},
            {begins, Like(m_woundUp).Streak()},
            {(begins + ends) / 2, Like(m_through).Streak()},
            {ends, Like(m_followed).Streak()},
            {Lerp(ends, length, 0.3f), m_followed},
            {length, to}};
  }
};

/// Returns an overarm throw with the right hand. The object leaves the hand at the time `leaves`.
std::vector<Key> Throw(const Stance& ready, const Stance& woundUp, float leaves, float length) {
  const Stance release = Like(ready).Chest(20, -15).Lunge(0.2f).RightFist({{0.18f, 0.16f, 0.56f}, 55});
  const Stance after = Like(release).Chest(32, -32).RightFist({{0.02f, -0.36f, 0.4f}, 125}).Thrown();
  return {{0, woundUp},
          {leaves, release},
          {leaves + 0.02f, Like(release).Thrown()},
          {leaves + 0.14f, after},
          {length - 0.1f, Like(ready).RightFist({{0.3f, -0.5f, 0.05f}, 70}).Thrown()},
          {length, ready}};
}

/// Returns the cheers of a winner, one after the other: thrusting the weapon up, raising both arms, and standing with
/// the weapon at the shoulder. As they are one clip, players who start it at different times cheer in different ways.
Move Cheer(const Stance& ready) {
  const Fist besideHip{{-0.33f, -0.42f, 0.08f}, 65};
  const Stance armed = Like(ready).Chest(0, 6).RightFist({{0.36f, 0.16f, 0.16f}, 12, 10}).LeftFist(besideHip);
  const Stance thrust = Like(armed).Hips(0.99f, 0).Chest(-7, -6).RightFist({{0.26f, 0.5f, 0.06f}, 0, 8});
  const Stance open = Like(ready).RightFist({{0.46f, 0.24f, 0.1f}, 8, 24}).LeftFist({{-0.46f, 0.24f, 0.1f}, 8, -24});
  const Stance wide = Like(open)
                          .Hips(0.99f, 0)
                          .Chest(-9, 0)
                          .RightFist({{0.42f, 0.46f, 0.02f}, 0, 20})
                          .LeftFist({{-0.42f, 0.46f, 0.02f}, 0, -20});
  const Stance proud = Like(ready).Chest(-4, 10).RightFist({{0.3f, -0.2f, 0.28f}, -18, 12}).LeftFist(besideHip);
  const Stance nodding = Like(proud).Chest(1, -4).LeftFist({{-0.28f, -0.05f, 0.34f}, 10, -10});
  Move cheer = Once("Cheer", 1,
                    {{0, armed},
                     {0.5f, thrust},
                     {0.8f, thrust},
                     {1.3f, armed},
                     {1.7f, open},
                     {2.3f, wide},
                     {2.7f, wide},
                     {3.3f, open},
                     {3.7f, proud},
                     {4.5f, nodding},
                     {5.1f, nodding},
                     {5.9f, proud},
                     {6.3f, armed}});
  cheer.m_loops = true;
  return cheer;
}

}  // namespace

MoveSet UnarmedMoves() {
  const Stance ready = Like({})
                           .Hips(0.975f, 0)
                           .Chest(3, 0)
                           .RightFist({{0.31f, -0.56f, 0.1f}, 65})
                           .LeftFist({{-0.31f, -0.56f, 0.1f}, 65});
  const Stance back = Like(ready).Hips(0.9f, -0.03f).Chest(10, 35).RightFist({{0.3f, -0.1f, 0.05f}});
  const Stance punch = Like(back).Chest(20, -30).Lunge(0.22f).RightFist({{0.05f, 0, 0.68f}, 0, -60});
  MoveSet set = Basics(ready);
  set.m_actions.push_back(Once("Attack", 1, {{0, ready}, {0.18f, back}, {0.28f, punch}, {0.4f, punch}, {0.7f, ready}}));
  set.m_actions.push_back(Cheer(ready));
  return set;
}

MoveSet SwordAndShieldMoves() {
  const Fist shield{{-0.27f, -0.2f, 0.33f}, 5, 0, -32, {-0.2f, -0.13f, 0.04f}};
  const Fist shieldAside{{-0.42f, -0.25f, 0.1f}, 5, 0, -70, {-0.15f, -0.12f, 0}};
  const Stance ready = Like({}).RightFist({{0.36f, -0.28f, 0.3f}, 32, 28, -20}).LeftFist(shield);
  const auto open = [&] { return Like(ready).LeftFist(shieldAside); };
  const Swing forehand{
      Like(ready).Chest(4, 48).RightFist({{0.52f, 0.16f, -0.04f}, -25, 48, 0, {-0.16f, -0.09f, 0.12f}}),
      open().Chest(18, 0).Hips(0.86f, 0.03f).RightFist({{0.2f, -0.06f, 0.58f}, 78, 68}),
      open().Chest(24, -46).Hips(0.84f, 0.06f).Lunge(0.25f).RightFist({{-0.28f, -0.24f, 0.42f}, 165, 70})};
  const Swing backhand{
      open().Chest(10, -52).Lunge(0.15f).RightFist({{-0.24f, 0.1f, 0.3f}, -20, -58}),
      open().Chest(18, -5).Hips(0.86f, 0.03f).Lunge(0.2f).RightFist({{0.1f, -0.08f, 0.58f}, 78, -72}),
      Like(ready).Chest(16, 42).Hips(0.84f, 0.04f).Lunge(0.25f).RightFist({{0.66f, -0.16f, 0.16f}, 150, -76})};
  const Swing overhead{
      Like(ready)
          .Chest(-12, 22)
          .Hips(0.96f, -0.06f)
          .RightFist({{0.26f, 0.5f, 0.02f}, -50, 10, 0, {0.06f, -0.16f, 0.12f}}),
      open().Chest(18, -5).Lunge(0.2f).RightFist({{0.14f, 0.12f, 0.58f}, 58, 8}),
      open().Chest(42, -18).Hips(0.74f, 0.08f).Lunge(0.36f).RightFist({{0.06f, -0.36f, 0.48f}, 118, 6})};
  const Stance blocking = Like(ready)
                              .Chest(18, 22)
                              .RightFist({{0.38f, -0.22f, 0.08f}, 25, 14, 0, {0.06f, 0, 0.08f}})
                              .LeftFist({{-0.03f, -0.08f, 0.42f}, -6, 0, 4, {-0.08f, -0.19f, 0}});
  const Stance raised = Like(ready).Chest(-4, 15).LeftFist({{-0.2f, 0.36f, 0.3f}, -25, 0, -10, {-0.22f, -0.1f, 0}});
  const Stance planted =
      Like(ready).Chest(48, 10).Hips(0.66f, -0.05f).Lunge(-0.3f).LeftFist({{-0.1f, -0.42f, 0.42f}, 10});
  const Stance coiled = Like(ready).Chest(12, -35).LeftFist({{-0.28f, -0.08f, 0.12f}, 0, 0, -15, {-0.1f, -0.14f, 0}});
  const Stance bash =
      Like(blocking).Chest(26, 40).Hips(0.8f, 0.14f).Lunge(-0.36f).LeftFist({{0, 0, 0.7f}, 0, 0, 0, {0, -0.1f, 0}});

  MoveSet set = Basics(ready);
  set.m_actions.push_back(Once("Attack", 1, forehand.Keys(ready, ready, 0.2f, 0.32f, 0.55f), "Sword_Swing", 0.18f));
  set.m_actions.push_back(Once("Attack", 2, backhand.Keys(ready, ready, 0.2f, 0.32f, 0.55f), "Sword_Swing", 0.18f));
  set.m_actions.push_back(
      Once("Attack", 3, overhead.Keys(ready, ready, 0.2f, 0.32f, 0.75f), "Sword_SwingHeavy", 0.16f));
  set.m_actions.push_back(Held("Block", 1, ready, blocking, 0.1f, "Shield_Raise"));
  AddPower(set, 1, Throw(ready, overhead.m_woundUp, 0.2f, 0.6f), "Sword_Throw", 0.15f);
  AddPower(set, 2, {{0, raised}, {0.1f, planted}, {0.3f, planted}, {0.55f, ready}}, "", 0);
  AddPower(set, 3, {{0, coiled}, {0.12f, coiled}, {0.22f, bash}, {0.36f, bash}, {0.6f, ready}}, "Shield_Bash", 0.15f);
  return set;
}

MoveSet ArcherMoves() {
  const Fist quiver{{0.26f, 0.2f, -0.06f}, -60, 0, 0, {0.2f, -0.1f, -0.1f}};
  const Stance ready = Like({})
                           .Chest(12, 16)
                           .Set(&Stance::m_onString, 1)
                           .RightFist({{0.1f, -0.2f, 0.25f}})
                           .LeftFist({{-0.1f, -0.3f, 0.44f}, 22, 28, -14, {0.42f, -0.03f, 0.02f}});
  // The game rotates the chest of a skater who aims, so the chest is straight in these stances.
  const Stance raised = Like(ready)
                            .Chest(0, 0)
                            .Set(&Stance::m_shoulders, 42)
                            .RightFist({{0.25f, 0.1f, -0.06f}, 0, 10, 0, {0.1f, -0.12f, -0.1f}})
                            .LeftFist({{0.06f, 0.06f, 0.62f}, 0, 14, -5, {0.08f, -0.07f, 0.03f}});
  const Stance drawn = Like(raised).Set(&Stance::m_draw, 0.38f);
  const Stance loosed = Like(drawn).Set(&Stance::m_onString, 0).Thrown();
  const Stance lowered = Like(drawn).LeftFist({{0.04f, -0.14f, 0.58f}, 20, 60, -5, {0.1f, -0.02f, 0}});
  const auto shot = [&](const Stance& aiming, float leaves, float length) -> std::vector<Key> {
    const Stance empty = Like(loosed).LeftFist(aiming.m_left);
    return {{0, aiming},
            {leaves, aiming},
            {leaves + 0.03f, empty},
            {Lerp(leaves, length, 0.45f), Like(empty).RightFist(quiver)},
            {Lerp(leaves, length, 0.55f), Like(ready).Set(&Stance::m_onString, 0).RightFist(quiver)},
            {length, ready}};
  };

  MoveSet set = Basics(ready);
  set.m_actions.emplace_back(Once("Charge", 1, {{0, ready}, {0.12f, raised}, {0.5f, drawn}}, "Bow_Draw")).m_leavesLegs =
      true;
  set.m_actions.emplace_back(Once("Attack", 1, shot(drawn, 0.02f, 0.35f), "Bow_Shoot")).m_leavesLegs = true;
  AddPower(set, 1, shot(lowered, 0.2f, 0.6f), "Bow_Shoot", 0.2f).m_leavesLegs = true;
  AddPower(set, 2, shot(drawn, 0.02f, 0.55f), "Bow_Shoot", 0).m_leavesLegs = true;
  Move& rapidFire =
      AddPower(set, 3, {{0, drawn}, {0.03f, loosed}, {0.08f, raised}, {0.15f, drawn}}, "Bow_Rapid", 0.01f);
  rapidFire.m_loops = rapidFire.m_leavesLegs = true;
  return set;
}

MoveSet LongSwordMoves() {
  const Stance ready = Like({})
                           .Chest(12, 14)
                           .Hips(0.89f, -0.03f)
                           .Set(&Stance::m_bothHands, 1)
                           .RightFist({{0.16f, -0.22f, 0.38f}, 26, 32, -18, {0.15f, -0.02f, 0}})
                           .LeftFist({{-0.1f, -0.3f, 0.3f}});
  const Swing heavy{
      Like(ready).Chest(0, 52).Lunge(-0.24f).RightFist({{0.34f, 0.22f, 0.14f}, -38, 28, 0, {0.02f, -0.13f, 0.08f}}),
      Like(ready).Chest(20, 0).Hips(0.84f, 0.04f).RightFist({{0.06f, -0.02f, 0.56f}, 70, 48}),
      Like(ready).Chest(34, -50).Hips(0.76f, 0.08f).Lunge(0.36f).RightFist({{-0.28f, -0.34f, 0.36f}, 150, 58})};
  const Stance parry = Like(ready).Chest(10, 5).RightFist({{0.14f, 0.02f, 0.42f}, 8, -62, 0, {0.1f, -0.1f, 0.04f}});
  const auto oneHanded = [&](const Fist& left) {
    return Like(ready).Set(&Stance::m_bothHands, 0).RightFist({{0.44f, -0.34f, 0.12f}, 50, 20, 25}).LeftFist(left);
  };
  const Stance reaching = oneHanded({{-0.08f, 0.02f, 0.68f}, 0, 60, 0, {-0.1f, -0.06f, 0}}).Chest(18, 35).Lunge(-0.28f);
  const Stance pulled = oneHanded({{-0.32f, -0.2f, 0}, 10, -40}).Chest(-8, -35).Hips(0.84f, -0.14f).Lunge(-0.28f);
  const Stance pointing = oneHanded({{-0.16f, -0.04f, 0.58f}, 15, 20, 0, {-0.08f, -0.04f, 0}}).Chest(14, 22);
  const Stance vanishing = oneHanded({{0.04f, -0.1f, 0.28f}, 0, 50, 50}).Chest(48, 0).Hips(0.62f, -0.08f);
  const Stance whirling = Like(ready).Hips(0.84f, 0).Chest(8, 0).Streak().RightFist(
      {{0.06f, -0.12f, 0.54f}, 68, 82, 0, {0, -0.08f, -0.06f}, -40});
  constexpr float seconds = 0.45f;  // for one rotation
  const auto whirl = [=](float time) -> Stance {
    return Like(whirling).Set(&Stance::m_rotation, {0, -360 * time / seconds, 0});
  };

  MoveSet set = Basics(ready);
  set.m_actions.push_back(Held("Charge", 1, ready, heavy.m_woundUp, 0.25f, "Longsword_Charge"));
  set.m_actions.push_back(
      Once("Attack", 1, heavy.Keys(heavy.m_woundUp, ready, 0.12f, 0.3f, 0.8f), "Longsword_Swing", 0.1f));
  set.m_actions.push_back(Held("Block", 1, ready, parry, 0.1f, "Shield_Raise"));
  AddPower(set, 1, {{0, pointing}, {0.18f, reaching}, {0.26f, reaching}, {0.4f, pulled}, {0.6f, ready}},
           "Longsword_Pull", 0.15f);
  AddPower(set, 2, {{0, pointing}, {0.18f, vanishing}, {0.3f, vanishing}, {0.6f, ready}}, "Teleport_Go", 0);
  set.m_actions.push_back({"Power", 3, {{seconds, whirl}}, 0.1f, true});
  set.m_actions.back().m_sound = {"Longsword_Whirl"};
  return set;
}

MoveSet AlchemistMoves() {
  const Stance ready =
      Like({}).Chest(16, 0).RightFist({{0.32f, -0.24f, 0.3f}, 12, -6}).LeftFist({{-0.3f, -0.3f, 0.26f}, 25, 25});
  const Stance back = Like(ready)
                          .Chest(-2, 38)
                          .RightFist({{0.4f, 0.3f, -0.1f}, -35, 10, 0, {-0.04f, -0.2f, 0.18f}})
                          .LeftFist({{-0.1f, -0.02f, 0.56f}, 0, 60, 0, {-0.14f, -0.1f, 0}});
  const Stance pouring =
      Like(ready).Chest(26, 26).RightFist({{0.52f, -0.26f, 0.12f}, 40, 125, 0, {-0.12f, 0.14f, 0.1f}});
  const Stance drinking =
      Like(ready).Chest(-14, -8).RightFist({{0.06f, 0.16f, 0.26f}, 50, -20, 0, {0.08f, -0.15f, -0.08f}});
  const Stance braced = Like(ready)
                            .Chest(22, 0)
                            .Hips(0.8f, -0.05f)
                            .RightFist({{-0.06f, 0.04f, 0.32f}, -30, -50, -40, {0.16f, -0.16f, 0}})
                            .LeftFist({{0.06f, 0, 0.36f}, -30, 50, 40, {-0.16f, -0.14f, 0}});

  MoveSet set = Basics(ready);
  set.m_actions.push_back(Held("Charge", 1, ready, back, 0.2f));
  set.m_actions.push_back(Once("Attack", 1, Throw(ready, back, 0.07f, 0.5f), "Flask_Throw"));
  AddPower(set, 1, Throw(ready, back, 0.2f, 0.6f), "Heal_Cast", 0.15f);
  AddPower(set, 2, {{0, pouring}, {0.2f, pouring}}, "Acid_Pour", 0.1f).m_leavesLegs = true;
  AddPower(set, 3, {{0, drinking}, {0.16f, drinking}, {0.28f, braced}, {0.42f, braced}, {0.6f, ready}}, "Guard_Up",
           0.1f)
      .m_leavesLegs = true;
  return set;
}

}  // namespace Generator
