#include "engine/shots/Spline.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Engine {

void Spline::SetPoints(std::vector<Point> points, bool loops) {
  m_points = std::move(points);
  m_loops = loops;
  Measure();
}

void Spline::Measure() {
  m_lengths.clear();
  if (m_points.empty()) return;
  const size_t samples = (m_points.size() - (m_loops ? 0 : 1)) * SamplesPerSegment;
  const auto sample = [this](size_t i) { return Evaluate(float(i) / SamplesPerSegment).m_position; };
  m_lengths.push_back(0);
  for (size_t i = 1; i <= samples; ++i) m_lengths.push_back(m_lengths.back() + Distance(sample(i - 1), sample(i)));
}

Pose Spline::At(float ratio) const {
  if (m_lengths.empty()) return GetNode().WorldPose();
  const float length = m_lengths.back() * (m_loops ? Repeat(ratio, 1) : Clamp01(ratio));
  const auto after = std::min(std::ranges::lower_bound(m_lengths, length), m_lengths.end() - 1);
  const auto before = after == m_lengths.begin() ? after : after - 1;
  const float sample = float(before - m_lengths.begin()) + InverseLerp(*before, *after, length);
  return GetNode().WorldPose() * Evaluate(sample / SamplesPerSegment);
}

const Spline::Point& Spline::PointAt(ptrdiff_t index) const {
  const ptrdiff_t count = std::ssize(m_points);
  return m_points[size_t(m_loops ? (index + count) % count : std::clamp<ptrdiff_t>(index, 0, count - 1))];
}

/// The default handle results in a Catmull-Rom spline.
Vec3 Spline::Handle(ptrdiff_t index) const {
  return PointAt(index).m_handle.value_or((PointAt(index + 1).m_position - PointAt(index - 1).m_position) / 6);
}

Pose Spline::Evaluate(float parameter) const {
  const ptrdiff_t index = FloorToInt(parameter);
  const float t = parameter - float(index), u = 1 - t;
  const Point &from = PointAt(index), &to = PointAt(index + 1);
  const Vec3 position = from.m_position * (u * u * u) + (from.m_position + Handle(index)) * (3 * u * u * t) +
                        (to.m_position - Handle(index + 1)) * (3 * u * t * t) + to.m_position * (t * t * t);
  return {position, Slerp(from.m_rotation, to.m_rotation, t)};
}

void Spline::Point::Describe(Schema<Point>& s) { s.Fields<&Point::m_position, &Point::m_rotation, &Point::m_handle>(); }
void Spline::Describe(Schema<Spline>& s) { s.Fields<&Spline::m_points, &Spline::m_loops>(); }

}  // namespace Engine
