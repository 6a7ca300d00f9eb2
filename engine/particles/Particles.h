#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Pose.h"
#include "engine/math/Vec2.h"
#include "engine/render/Drawable.h"

#include <array>

namespace Engine {

class Light;
class Random;

/// Emits several particles at the same time.
struct ParticleBurst {
  float m_time = 0;  // in seconds after the beginning of each cycle
  int m_count = 10;

  static void Describe(Schema<ParticleBurst>&);
};

/// A wind in the forward direction of its node. It affects the particles that refer to it.
class WindZone : public Component {
public:
  float m_strength = 1;  // acceleration in metres per second squared

  static void Describe(Schema<WindZone>&);
};

/// Emits particles such as sparks, smoke or rain: small pictures that fly away from the node, in its forward direction,
/// and disappear. An effect is often a tree of these components, so functions such as Play affect all that are below
/// the node.
///
/// A particle's data is only written when it is emitted. Its position is computed from its age. So simulating two
/// seconds in one step has the same result as two seconds of frames, and invisible particles cost no time. Particles
/// also exist without a window, and stop while the game is paused.
///
/// Light components on the node's children follow particles, each light a different one. Lights without a particle are
/// off.
class Particles : public Drawable {
public:
  // Emission. Where a field is a range, each particle gets a random value between x and y. Most changes only affect
  // particles that are emitted later; those of gravity, wind and `m_staysInWorld` affect all particles, and those of
  // `m_maxCount` and of curves take effect with the next Play.
  float m_duration = 1;  // length of a cycle in seconds
  bool m_loops = false;
  bool m_playsWhenEnabled = true;  // starts whenever the component is enabled
  float m_rate = 10;               // particles per second
  float m_perMetre = 0;            // particles per metre that the node moves
  std::vector<ParticleBurst> m_bursts;
  int m_maxCount = 1000;  // maximum number of particles; when it is reached, each new one replaces the oldest
  uint32_t m_seed = 0;    // seed of the random numbers; 0: a different one each time

  enum class Shape : uint8_t { Cone, Sphere, Box } m_shape = Shape::Cone;
  float m_angle = 25;          // angle between the cone's axis and its side, in degrees
  float m_radius = 0;          // radius of the cone's base or of the sphere
  Vec3 m_size = Vec3::One;     // size of the box
  bool m_staysInWorld = true;  // false: particles move together with their node
  Vec2 m_lifetime{1, 1};       // in seconds
  Vec2 m_speed{5, 5};          // in metres per second
  Vec2 m_width{0.1f, 0.1f};    // in metres
  Vec2 m_rotation, m_spin;     // rotation at the beginning, in degrees, and rotation speed in degrees per second
  float m_gravity = 0;         // factor of gravity; 1: normal gravity
  Ref<WindZone> m_wind;        // has an effect while it is enabled

  // Changes over the lifetime, from 0 to 1. Curves without keys have no effect.
  std::vector<Colour> m_colours;  // evenly distributed over the lifetime
  Curve m_widths, m_speeds;       // factors
  float m_trail = 0;              // length of the trail behind each particle, in seconds of its flight

  /// Starts from the beginning. Existing particles stay.
  void Play();
  /// Stops emitting. Existing particles live on, unless Clear is called, too.
  void Stop();
  void Clear();
  /// Advances the particles by this time immediately.
  void Simulate(float seconds);
  /// Returns whether there are still particles, or more will be emitted.
  bool IsAlive() const;
  int Count() const;
  // These return times in seconds, of this component only: the time in the current cycle, 0 while nothing is emitted;
  // and the remaining lifetime of the newest particle, 0 if there is none.
  float TimeInCycle() const;
  float LifeLeftOfNewest() const;
  /// Returns the seconds since the last Play, even if Stop was called since.
  float TimePlayed() const { return float(m_time - m_startTime); }
  /// Moves the starting point of the newest particle, in world space. Affects only this component.
  void MoveNewest(Vec3 at);

  /// Multiplies the colours of all particles with this one, including existing ones.
  void SetColour(Colour colour);

  /// Position and look of a particle, for code that draws particles without a camera. Call CountShown first, which
  /// computes the current positions.
  struct Look {
    Vec3 m_position;
    float m_width, m_rotation;  // in metres; in radians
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
  static constexpr int Steps = 64;  // number of samples of the curves

  struct Particle {
    double m_birthTime = 0;
    float m_lifetime = 0, m_width = 0, m_rotation = 0, m_spin = 0;
    Vec3 m_from, m_velocity;  // in world space, or relative to the node
  };
  /// A particle's current state.
  struct Shown {
    const Particle* m_particle;
    Vec3 m_position;
    float m_age, m_width;
    uint32_t m_colour;
  };
  /// The time since the last update, and the node's poses at its beginning and end.
  struct Interval {
    double m_from, m_to;
    Pose m_start, m_end;
  };

  /// Calls `visit` for this component and for all active ones below its node.
  template <class F> void EachBelow(F visit) const;
  /// Calls `visit(particle, age)` for each living particle, oldest first.
  template <class F> void EachAlive(F visit) const;
  void Begin();
  /// Advances by the length of a frame. If the effect began in this frame, most of a long frame was before that, so it
  /// is drawn near its beginning. Otherwise, a short flash would be over before it was ever drawn.
  void AdvanceFrame(double seconds);
  void Advance(double seconds);
  /// Returns whether particles are being emitted.
  bool IsEmitting() const { return m_isPlaying && (m_loops || m_time - m_startTime <= double(m_duration)); }
  /// Emits all particles that are due.
  void EmitDue(const Interval& interval);
  void EmitBursts(const Interval& interval);
  /// Emits a particle. `number` is the seed of its random values.
  void Emit(const Interval& interval, double time, uint64_t number);
  void PlaceInShape(Particle& particle, Random& random) const;
  void UpdateLights();
  Vec3 PositionOf(const Particle& particle, float age, const Pose& node) const;
  Colour ColourAt(float fraction) const;
  void DrawTrails(DrawQueue& queue) const;

  std::vector<Particle> m_all;       // ring buffer
  uint64_t m_oldest = 0, m_end = 0;  // range of the numbers of living particles
  double m_time = 0;                 // seconds since the component was enabled
  double m_startTime = 0;            // time of the last Play
  double m_endTime = 0;              // time at which the last particle disappears
  double m_distance = 0;             // metres that the node has moved since then
  bool m_isPlaying = false;
  bool m_isNew = false;  // hasn't advanced since the last Play
  uint64_t m_randomState = 0;
  Pose m_lastPose;
  Colour m_colour;
  std::vector<Ref<Light>> m_lights;
  /// Samples over a particle's life: the distance that it has covered at a speed of 1, and a factor of its size.
  std::array<float, Steps + 1> m_distances{}, m_sizeFactors{};
  mutable std::vector<Shown> m_shown;
};

class Types;
void AddParticleTypes(Types& types);

}  // namespace Engine
