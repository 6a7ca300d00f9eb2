#include "engine/particles/Particles.h"

#include "engine/math/Random.h"
#include "engine/object/Node.h"
#include "engine/particles/ParticlesInWorld.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/Light.h"
#include "engine/type/Types.h"
#include "engine/world/World.h"

namespace Engine {
namespace {

constexpr float Gravity = 9.81f;
constexpr int TrailSegments = 6;

/// Hashes a number, so that consecutive numbers seem random.
uint64_t Mix(uint64_t number) {
  number = (number ^ number >> 30) * 0xBF58476D1CE4E5B9;
  number = (number ^ number >> 27) * 0x94D049BB133111EB;
  return number ^ number >> 31;
}

/// Interpolates in a table whose entries cover the whole lifetime.
template <size_t N> float At(const std::array<float, N>& table, float fraction) {
  const float position = Clamp01(fraction) * float(N - 1);
  const auto before = std::min(size_t(position), N - 2);
  return Lerp(table[before], table[before + 1], position - float(before));
}

/// Calls `visit` for each event of a constant rate that is due between two times, which are in units of its period. The
/// first event is after half a period, the others follow at intervals of one. So no event coincides with the usual ends
/// of frames, and the result doesn't depend on the frame rate. Only the last `maxCount` events are visited.
template <class F> void EachDue(double from, double to, int maxCount, F visit) {
  const auto begin = int64_t(std::floor(from + 0.5)), end = int64_t(std::floor(to + 0.5));
  for (int64_t number = std::max(begin, end - maxCount); number < end; ++number) visit(number);
}

}  // namespace

// Functions that affect the whole tree

template <class F> void Particles::EachBelow(F visit) const {
  GetNode().Walk(In::Children, With::ActiveOnly, [&](Component& component) {
    auto* particles = dynamic_cast<Particles*>(&component);
    if (particles && particles->IsActive()) visit(*particles);
    return false;
  });
}

void Particles::Play() {
  EachBelow([](Particles& p) { p.Begin(); });
}

void Particles::Stop() {
  EachBelow([](Particles& p) { p.m_isPlaying = false; });
}

void Particles::Clear() {
  EachBelow([](Particles& p) {
    p.m_oldest = p.m_end;
    p.m_endTime = p.m_time;
    p.UpdateLights();
    p.InvalidateBounds();
  });
}

void Particles::Simulate(float seconds) {
  EachBelow([&](Particles& p) { p.Advance(seconds); });
}

bool Particles::IsAlive() const {
  bool isAlive = false;
  EachBelow([&](const Particles& p) { isAlive = isAlive || p.IsEmitting() || p.m_endTime > p.m_time; });
  return isAlive;
}

int Particles::Count() const {
  int count = 0;
  EachBelow([&](const Particles& p) { p.EachAlive([&](const Particle&, float) { ++count; }); });
  return count;
}

float Particles::TimeInCycle() const {
  return IsEmitting() && m_duration > 0 ? Repeat(float(m_time - m_startTime), m_duration) : 0;
}

float Particles::LifeLeftOfNewest() const {
  if (m_end == m_oldest) return 0;
  const Particle& newest = m_all[(m_end - 1) % m_all.size()];
  return Max(newest.m_lifetime - float(m_time - newest.m_birthTime), 0);
}

void Particles::MoveNewest(Vec3 at) {
  if (m_end == m_oldest) return;
  const Pose node = GetNode().WorldPose();
  const Vec3 local = node.m_rotation.Inverse() * (at - node.m_position) / Max(node.m_scale.y, 1e-6f);
  m_all[(m_end - 1) % m_all.size()].m_from = m_staysInWorld ? at : local;
  InvalidateBounds();
}

void Particles::SetColour(Colour colour) {
  GetNode().Walk(In::Children, With::Inactive, [&](Component& component) {
    if (auto* particles = dynamic_cast<Particles*>(&component)) {
      particles->m_colour = colour;
      particles->InvalidateBounds();
    }
    return false;
  });
}

// Emission

void Particles::WhenEnabled() {
  Drawable::WhenEnabled();
  ParticlesInWorld::Of(GetWorld()).Add(*this);
  m_all.reserve(size_t(std::max(m_maxCount, 1)));  // now, so that starting the effect doesn't allocate
  m_shown.reserve(m_all.capacity());
  if (m_playsWhenEnabled) Begin();
}

void Particles::WhenDisabled() {
  m_isPlaying = false;
  m_oldest = m_end;
  m_endTime = m_time;
  UpdateLights();
  ParticlesInWorld::Of(GetWorld()).Remove(*this);
  Drawable::WhenDisabled();
}

void Particles::Begin() {
  const auto room = size_t(std::max(m_maxCount, 1));
  if (m_all.size() != room) {
    m_all.assign(room, {});
    m_shown.reserve(room);
    m_oldest = m_end = 0;
  }
  // Separate random numbers, so that visual effects never affect gameplay.
  m_randomState = m_seed ? Mix(m_seed) : Mix(m_randomState + Id());
  m_startTime = m_time;
  m_distance = 0;
  m_lastPose = GetNode().WorldPose();
  m_isPlaying = m_isNew = true;

  const auto factor = [](const Curve& curve, int step) {
    return curve.Keys().empty() ? 1 : curve.At(float(step) / Steps);
  };
  for (int i = 0; i <= Steps; ++i) {
    m_sizeFactors[size_t(i)] = factor(m_widths, i);
    if (i > 0)
      m_distances[size_t(i)] = m_distances[size_t(i - 1)] + (factor(m_speeds, i - 1) + factor(m_speeds, i)) / 2 / Steps;
  }
  m_lights.clear();
  for (const auto& child : GetNode().Children()) {
    if (const Ref<Light> light = child->Find<Light>()) m_lights.push_back(light);
  }
  UpdateLights();
  InvalidateBounds();
}

void Particles::AdvanceFrame(double seconds) {
  constexpr double longestFirstStep = 1.0 / 60;
  Advance(m_isNew ? std::min(seconds, longestFirstStep) : seconds);
}

void Particles::Advance(double seconds) {
  if (!(seconds > 0)) return;
  const Interval interval{m_time, m_time + seconds, m_lastPose, GetNode().WorldPose()};
  if (IsEmitting()) EmitDue(interval);
  m_time = interval.m_to;
  m_isNew = false;
  m_lastPose = interval.m_end;
  while (m_oldest < m_end) {
    const Particle& oldest = m_all[m_oldest % m_all.size()];
    if (m_end - m_oldest <= m_all.size() && m_time < oldest.m_birthTime + double(oldest.m_lifetime)) break;
    ++m_oldest;
  }
  UpdateLights();
  InvalidateBounds();
}

void Particles::EmitDue(const Interval& interval) {
  const double from = interval.m_from - m_startTime, to = interval.m_to - m_startTime,
               until = m_loops ? to : Min(to, double(m_duration));
  if (m_rate > 0) {
    const double rate = double(m_rate);
    EachDue(from * rate, until * rate, m_maxCount,
            [&](int64_t number) { Emit(interval, m_startTime + (double(number) + 0.5) / rate, uint64_t(number)); });
  }
  const double metres = double(Distance(interval.m_start.m_position, interval.m_end.m_position));
  if (m_perMetre > 0 && metres > 0) {
    const double rate = double(m_perMetre);
    EachDue(m_distance * rate, (m_distance + metres) * rate, m_maxCount, [&](int64_t number) {
      const double fraction = ((double(number) + 0.5) / rate - m_distance) / metres;
      Emit(interval, interval.m_from + fraction * (interval.m_to - interval.m_from),
           uint64_t(number) | uint64_t(1) << 62);
    });
  }
  m_distance += metres;
  EmitBursts(interval);
}

void Particles::EmitBursts(const Interval& interval) {
  if (m_bursts.empty()) return;
  const double period = m_loops ? Max(double(m_duration), 0.01) : 1e18;
  const double to = interval.m_to - m_startTime;
  // Earlier ones are dead already.
  const double from = Max(interval.m_from - m_startTime, to - double(Max(m_lifetime.x, m_lifetime.y)));
  for (auto cycle = uint64_t(from / period); cycle <= uint64_t(to / period); ++cycle) {
    for (size_t i = 0; i < m_bursts.size(); ++i) {
      const auto& [after, count] = m_bursts[i];
      const double time = double(cycle) * period + double(after);
      if (time < from || time >= to || after > m_duration) continue;
      const uint64_t first = uint64_t(2) << 62 | (cycle * m_bursts.size() + i) << 24;
      for (int n = 0; n < std::min(count, m_maxCount); ++n) Emit(interval, m_startTime + time, first + uint64_t(n));
    }
  }
}

void Particles::Emit(const Interval& interval, double time, uint64_t number) {
  Random random(Mix(m_randomState ^ number));
  Particle& particle = m_all[m_end++ % m_all.size()];
  const auto choose = [&](Vec2 range) { return random.Float(range.x, range.y); };
  particle.m_birthTime = time;
  particle.m_lifetime = choose(m_lifetime);
  particle.m_width = choose(m_width);
  particle.m_rotation = choose(m_rotation);
  particle.m_spin = choose(m_spin);
  PlaceInShape(particle, random);
  particle.m_velocity *= choose(m_speed);
  m_endTime = Max(m_endTime, time + double(particle.m_lifetime));
  if (!m_staysInWorld) return;

  const auto fraction = float((time - interval.m_from) / (interval.m_to - interval.m_from));
  const Pose& pose = interval.m_end;
  const Vec3 node = Lerp(interval.m_start.m_position, pose.m_position, Clamp01(fraction));
  particle.m_from = node + pose.m_rotation * Scale(pose.m_scale, particle.m_from);
  particle.m_velocity = pose.m_rotation * Scale(pose.m_scale, particle.m_velocity);
  particle.m_width *= pose.m_scale.y;
}

/// Sets the starting position, and a velocity of length 1.
void Particles::PlaceInShape(Particle& particle, Random& random) const {
  switch (m_shape) {
    case Shape::Cone: {
      const float longitude = random.Float(0, 2 * Pi), out = std::sqrt(random.Float());
      const Vec3 side{Cos(longitude), Sin(longitude), 0};
      const float angle = m_angle * out / DegreesPerRadian;
      particle.m_from = side * (m_radius * out);
      particle.m_velocity = Vec3::Forward * Cos(angle) + side * Sin(angle);
      break;
    }
    case Shape::Sphere: {
      const Vec3 point = random.InSphere();
      particle.m_from = point * m_radius;
      particle.m_velocity = point.Normalized();
      break;
    }
    case Shape::Box: {
      const auto along = [&](float size) { return random.Float(-size / 2, size / 2); };
      const float x = along(m_size.x), y = along(m_size.y), z = along(m_size.z);
      particle.m_from = {x, y, z};
      particle.m_velocity = Vec3::Forward;
      break;
    }
  }
}

// Movement

template <class F> void Particles::EachAlive(F visit) const {
  for (uint64_t number = m_oldest; number < m_end; ++number) {
    const Particle& particle = m_all[number % m_all.size()];
    const auto age = float(m_time - particle.m_birthTime);
    if (age < particle.m_lifetime) visit(particle, age);
  }
}

Vec3 Particles::PositionOf(const Particle& particle, float age, const Pose& node) const {
  Vec3 at = particle.m_from + particle.m_velocity * (particle.m_lifetime * At(m_distances, age / particle.m_lifetime));
  if (!m_staysInWorld) at = node.TransformPoint(at);
  at.y -= m_gravity * Gravity / 2 * age * age;
  if (m_wind && m_wind->IsActive()) at += m_wind->GetNode().Forward() * (m_wind->m_strength / 2 * age * age);
  return at;
}

Colour Particles::ColourAt(float fraction) const {
  if (m_colours.empty()) return m_colour;
  const float position = Clamp01(fraction) * float(m_colours.size() - 1);
  const auto before = size_t(position);
  return m_colour *
         Lerp(m_colours[before], m_colours[std::min(before + 1, m_colours.size() - 1)], position - float(before));
}

void Particles::UpdateLights() {
  if (m_lights.empty()) return;
  size_t used = 0;
  EachAlive([&](const Particle& particle, float age) {
    if (used == m_lights.size()) return;
    const Ref<Light> light = m_lights[used++];
    if (!light) return;
    const Colour colour = ColourAt(age / particle.m_lifetime);
    light->m_colour = (colour * colour.a).WithAlpha(1);
    light->GetNode().SetPosition(PositionOf(particle, age, m_lastPose));
    light->SetEnabled(true);
  });
  for (; used < m_lights.size(); ++used) {
    if (const Ref<Light> light = m_lights[used]) light->SetEnabled(false);
  }
}

// Drawing

Bounds Particles::Measure() const {
  std::array<uint32_t, Steps + 1> colours;
  for (int i = 0; i <= Steps; ++i) colours[size_t(i)] = DrawQueue::Vertex::Pack(ColourAt(float(i) / Steps));
  const Pose node = GetNode().WorldPose();
  const float scale = m_staysInWorld ? 1 : node.m_scale.y;

  Bounds bounds = Bounds::Empty;
  float widest = 0;
  m_shown.clear();
  EachAlive([&](const Particle& particle, float age) {
    const float fraction = age / particle.m_lifetime, width = particle.m_width * scale * At(m_sizeFactors, fraction);
    const Vec3 at = PositionOf(particle, age, node);
    m_shown.push_back({&particle, at, age, width, colours[size_t(fraction * Steps + 0.5f)]});
    bounds.Add(at);
    if (m_trail > 0) bounds.Add(PositionOf(particle, Max(age - m_trail, 0), node));
    widest = Max(widest, width);
  });
  if (m_shown.empty()) return bounds;
  const float sag = Abs(m_gravity) * Gravity / 8 * m_trail * m_trail;  // maximum sag of a trail between its ends
  return bounds.Expanded(Vec3{0, sag, 0} + Vec3::One * (widest * 0.71f));
}

size_t Particles::CountShown() const {
  GetBounds();  // updates m_shown
  return m_shown.size();
}

Particles::Look Particles::ShownAt(size_t index) const {
  const auto& [particle, at, age, width, packed] = m_shown[index];
  return {at, width, (particle->m_rotation + particle->m_spin * age) / DegreesPerRadian,
          ColourAt(age / particle->m_lifetime)};
}

void Particles::Draw(DrawQueue& queue) const {
  const Vec3 centre = GetBounds().Centre();  // updates m_shown
  if (m_shown.empty() || queue.IsForShadow()) return;
  if (m_trail > 0) DrawTrails(queue);
  const Mat4& toCamera = queue.GetView().m_toCamera;
  const Vec3 right{toCamera(0, 0), toCamera(0, 1), toCamera(0, 2)}, up{toCamera(1, 0), toCamera(1, 1), toCamera(1, 2)};
  DrawQueue::Vertex* vertex = queue.AddQuads(GetMaterial().Get(), m_shown.size(), centre, Overrides()).data();
  for (const Shown& shown : m_shown) {
    Vec3 x = right * (shown.m_width / 2), y = up * (shown.m_width / 2);
    const float rotation = (shown.m_particle->m_rotation + shown.m_particle->m_spin * shown.m_age) / DegreesPerRadian;
    if (rotation != 0) {
      const float c = Cos(rotation), s = Sin(rotation);
      std::tie(x, y) = std::pair(x * c + y * s, y * c - x * s);
    }
    *vertex++ = {shown.m_position - x - y, {0, 0}, shown.m_colour};
    *vertex++ = {shown.m_position + x - y, {1, 0}, shown.m_colour};
    *vertex++ = {shown.m_position - x + y, {0, 1}, shown.m_colour};
    *vertex++ = {shown.m_position + x + y, {1, 1}, shown.m_colour};
  }
}

/// Draws the trails as bands that become transparent towards their ends. They use the vertical centre line of the
/// particle's texture, so that they need no texture of their own.
void Particles::DrawTrails(DrawQueue& queue) const {
  const Pose node = GetNode().WorldPose();
  const Vec3 eye = queue.Eye();
  DrawQueue::Vertex* vertex =
      queue.AddQuads(GetMaterial().Get(), m_shown.size() * TrailSegments, GetBounds().Centre(), Overrides()).data();
  for (const Shown& shown : m_shown) {
    Vec3 at = shown.m_position, side;
    for (int i = 0; i <= TrailSegments; ++i) {
      const float back = m_trail * float(i + 1) / TrailSegments;
      const Vec3 next = PositionOf(*shown.m_particle, Max(shown.m_age - back, 0), node);
      const Vec3 across = Cross(at - next, eye - at).Normalized() * (shown.m_width / 2);
      if (across.SquaredLength() > 0) side = across;  // otherwise the particle hasn't moved yet
      const auto alpha = uint32_t(float(shown.m_colour >> 24) * (1 - float(i) / TrailSegments));
      const uint32_t colour = (shown.m_colour & 0xFFFFFF) | alpha << 24;
      const DrawQueue::Vertex lower{at - side, {0.5f, 0}, colour}, upper{at + side, {0.5f, 1}, colour};
      // The end of a segment is the beginning of the next one.
      if (i > 0) {
        *vertex++ = lower;
        *vertex++ = upper;
      }
      if (i < TrailSegments) {
        *vertex++ = lower;
        *vertex++ = upper;
      }
      at = next;
    }
  }
}

void WindZone::Describe(Schema<WindZone>& s) { s.Fields<&WindZone::m_strength>(); }

void ParticleBurst::Describe(Schema<ParticleBurst>& s) { s.Fields<&ParticleBurst::m_time, &ParticleBurst::m_count>(); }

void Particles::Describe(Schema<Particles>& s) {
  s.Fields<&Particles::m_duration, &Particles::m_loops, &Particles::m_playsWhenEnabled, &Particles::m_rate,
           &Particles::m_perMetre, &Particles::m_bursts, &Particles::m_maxCount, &Particles::m_seed,
           &Particles::m_shape, &Particles::m_angle, &Particles::m_radius, &Particles::m_size,
           &Particles::m_staysInWorld, &Particles::m_lifetime, &Particles::m_speed, &Particles::m_width,
           &Particles::m_rotation, &Particles::m_spin, &Particles::m_gravity>();
  s.Fields<&Particles::m_colours, &Particles::m_widths, &Particles::m_speeds, &Particles::m_trail>();
  s.Optional<&Particles::m_wind>();
  s.Calls<&Particles::Play, &Particles::Stop, &Particles::Clear>();
}

void AddParticleTypes(Types& types) { types.Module("Particles").Add<Particles, WindZone>(); }

}  // namespace Engine
