#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Pose.h"
#include "engine/math/Vec2.h"
#include "engine/render/Drawable.h"

#include <array>

namespace Engine {

class Light;
class Random;

/// Many at once, so many seconds after the beginning of each round.
struct ParticleBurst {
  float m_time = 0;
  int m_count = 10;

  static void Describe(Schema<ParticleBurst>&);
};

/// Blows along its node's forward, on the particles that name it.
class WindZone : public Component {
public:
  float m_strength = 1;  // metres in a second, each second

  static void Describe(Schema<WindZone>&);
};

/// Sparks, smoke, rain: small pictures that fly out of a node, along its forward, and vanish. An effect is often a tree
/// of these, so what is called on one reaches all below it.
///
/// A particle is only written down when it is born. Where it is later follows from its age alone, so two seconds at
/// once give the same as two seconds of frames, and nobody reckons what nobody sees. They live without a window as
/// well, and stand still when the game's time does.
///
/// Light components on the node's children are carried by particles: each by another one, and dark without any.
class Particles : public Drawable {
public:
  // Birth. Ranges go from x to y; each particle gets a value of its own. A change holds for those born from then on;
  // one of `m_most` and of the curves from the next Play.
  float m_duration = 1;  // seconds of a round
  bool m_loops = false;
  bool m_playsAtOnce = true;  // whenever it is switched on
  float m_rate = 10;          // for each second
  float m_perMetre = 0;       // of the node's way
  std::vector<ParticleBurst> m_bursts;
  int m_most = 1000;    // a new one then takes the place of the oldest
  uint32_t m_seed = 0;  // 0: it looks different each time

  enum class Shape : uint8_t { Cone, Sphere, Box } m_shape = Shape::Cone;
  float m_angle = 25;          // how far a cone opens to each side, in degrees
  float m_radius = 0;          // of the cone's beginning, or of the sphere
  Vec3 m_size = Vec3::One;     // of the box
  bool m_staysInWorld = true;  // false: they go wherever their node goes
  Vec2 m_seconds{1, 1};        // that they live
  Vec2 m_speed{5, 5};          // metres in a second
  Vec2 m_width{0.1f, 0.1f};    // metres
  Vec2 m_turn, m_spin;         // degrees at first, and in each second
  float m_gravity = 0;         // 1: they fall as things do
  Ref<WindZone> m_wind;        // counts while it is switched on

  // Life, from birth (0) to end (1). Curves without keys change nothing.
  std::vector<Colour> m_colours;  // spread evenly
  Curve m_widths, m_speeds;       // factors
  float m_trail = 0;              // seconds of its way that each draws behind it

  /// From the beginning. What is there stays.
  void Play();
  /// No more are born; what is there lives on. With Clear as well, the effect is over at once.
  void Stop();
  void Clear();
  /// Goes on by so much at once.
  void Simulate(float seconds);
  /// Whether something still flies or will.
  bool IsAlive() const;
  int Count() const;
  // In seconds, and of this one alone. 0 while none is born, and while none lives.
  float TimeInRound() const;
  float LifeLeftOfNewest() const;
  /// Seconds since the last Play, whatever has happened since.
  float TimePlayed() const { return float(m_time - m_begun); }
  /// Lets the newest particle of this one alone start from that place of the world.
  void PlaceNewest(Vec3 at);

  /// Tints them all, those that fly included.
  void SetColour(Colour colour);

  /// For who draws them elsewhere than through a camera. CountShown finds where they are now, and comes first.
  struct Look {
    Vec3 m_at;
    float m_width, m_turn;  // metres, radians
    Colour m_colour;
  };
  size_t CountShown() const;
  Look ShownAt(size_t index) const;

  static void Describe(Schema<Particles>&);

protected:
  void WhenEnabled() override;
  void WhenDisabled() override;
  Bounds Measure() const override;
  void Draw(DrawQueue& queue) const override;

private:
  friend class ParticlesInWorld;
  static constexpr int Steps = 64;  // of what changes over a life

  struct Particle {
    double m_born = 0;
    float m_seconds = 0, m_width = 0, m_turn = 0, m_spin = 0;
    Vec3 m_from, m_velocity;  // in the world, or around the node
  };
  /// As it is now.
  struct Shown {
    const Particle* m_particle;
    Vec3 m_at;
    float m_age, m_width;
    uint32_t m_colour;
  };
  /// The time that has just passed, and how the node went meanwhile.
  struct Way {
    double m_from, m_to;
    Pose m_start, m_end;
  };

  /// Calls for itself and for all below its node that are switched on.
  template <class F> void EachBelow(F visit) const;
  /// With its age, the oldest first.
  template <class F> void EachAlive(F visit) const;
  void Begin();
  void Advance(double seconds);
  bool Bears() const { return m_isPlaying && (m_loops || m_time - m_begun <= double(m_duration)); }
  void BearAll(const Way& way);
  void BearBursts(const Way& way);
  /// `number` decides everything that chance has a part in.
  void Bear(const Way& way, double time, uint64_t number);
  void PlaceInShape(Particle& particle, Random& random) const;
  void CarryLights();
  Vec3 PlaceOf(const Particle& particle, float age, const Pose& node) const;
  Colour ColourAt(float part) const;
  void DrawTrails(DrawQueue& queue) const;

  std::vector<Particle> m_all;       // a ring
  uint64_t m_oldest = 0, m_end = 0;  // numbers of those that may live
  double m_time = 0;                 // since it was switched on
  double m_begun = 0;                // the last Play
  double m_over = 0;                 // when the last particle is gone
  double m_metres = 0;
  bool m_isPlaying = false;
  uint64_t m_chance = 0;
  Pose m_last;
  Colour m_colour;
  std::vector<Ref<Light>> m_lights;
  std::array<float, Steps + 1> m_ways{}, m_growth{};  // how far a speed of 1 leads, and the factor of the width
  mutable std::vector<Shown> m_shown;
};

class Types;
void AddParticleTypes(Types& types);

}  // namespace Engine
