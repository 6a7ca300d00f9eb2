#include "engine/render/Line.h"

#include "engine/object/Node.h"
#include "engine/render/DrawQueue.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {
namespace {

Colour ColourAt(std::span<const Colour> colours, float fraction) {
  if (colours.empty()) return {};
  const float position = Clamp01(fraction) * float(colours.size() - 1);
  const auto before = size_t(position);
  return Lerp(colours[before], colours[std::min(before + 1, colours.size() - 1)], position - float(before));
}

}  // namespace

void Ribbon::DrawAlong(std::span<const Vec3> points, DrawQueue& queue) const {
  if (points.size() < 2 || queue.IsForShadow()) return;
  float length = 0;
  for (size_t i = 1; i < points.size(); ++i) length += Distance(points[i - 1], points[i]);
  if (length <= 0) return;

  const auto vertices = queue.AddQuads(GetMaterial().Get(), points.size() - 1, GetBounds().Centre(), Overrides());
  float distance = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    const Vec3 at = points[i], before = points[i ? i - 1 : 0], after = points[std::min(i + 1, points.size() - 1)];
    distance += Distance(before, at);
    const float fraction = distance / length, width = m_width * (m_widths.Keys().empty() ? 1 : m_widths.At(fraction));
    const Vec3 side = Cross(after - before, queue.Eye() - at).Normalized() * (width / 2);
    const uint32_t colour = DrawQueue::Vertex::Pack(ColourAt(m_colours, fraction));
    const float u = m_tileLength > 0 ? distance / m_tileLength : fraction;
    // The end of a rectangle is the beginning of the next one.
    for (const size_t first : {4 * i, 4 * i - 2}) {
      if (first + 1 >= vertices.size()) continue;
      vertices[first] = {at - side, {u, 0}, colour};
      vertices[first + 1] = {at + side, {u, 1}, colour};
    }
  }
}

Bounds Ribbon::MeasureAlong(std::span<const Vec3> points) const {
  Bounds bounds = Bounds::Empty;
  for (const Vec3 point : points) bounds.Add(point);
  return points.empty() ? bounds : bounds.Expanded(m_width);
}

void Line::SetPoints(std::vector<Vec3> points) {
  m_points = std::move(points);
  InvalidateBounds();
}

Bounds Line::Measure() const {
  m_worldPoints = m_points;
  const Pose pose = GetNode().WorldPose();
  for (Vec3& point : m_worldPoints) point = m_isInWorld ? point : pose.TransformPoint(point);
  return MeasureAlong(m_worldPoints);
}

void Trail::Clear() {
  m_points.clear();
  m_times.clear();
  InvalidateBounds();
}

void Trail::WhenEnabled() {
  constexpr size_t ReservedPoints = 64;  // enough for a second at 64 frames per second
  m_points.reserve(ReservedPoints);
  m_times.reserve(ReservedPoints);
  Clear();
  Ribbon::WhenEnabled();
}

void Trail::EachLateFrame() {
  const double now = GetWorld().GetTime().Total();
  while (!m_times.empty() && m_times.back() + m_lifetime <= now) {
    m_times.pop_back();
    m_points.pop_back();
  }
  if (m_isEmitting) {
    const Vec3 at = GetNode().Position();
    // The first point follows the node until it is far enough from the second one. Then a new point is added.
    if (m_points.size() < 2 || Distance(at, m_points[1]) >= m_step) {
      m_points.insert(m_points.begin(), at);
      m_times.insert(m_times.begin(), now);
    }
    m_points.front() = at;
    m_times.front() = now;
  }
  InvalidateBounds();
}

void Trail::Draw(DrawQueue& queue) const {
  constexpr int PiecesPerStep = 4;
  m_curve.clear();
  for (size_t i = 0; i + 1 < m_points.size(); ++i) {
    const Vec3 from = m_points[i], to = m_points[i + 1];
    const Vec3 before = m_points[i ? i - 1 : 0], after = m_points[std::min(i + 2, m_points.size() - 1)];
    for (int piece = 0; piece < PiecesPerStep; ++piece) {
      const float t = float(piece) / PiecesPerStep, weight = t * (1 - t) / 2;
      m_curve.push_back(Lerp(from, to, t) +
                        ((from - before) * (1 - t) + (to - from) * (2 * t - 1) - (after - to) * t) * weight);
    }
  }
  if (!m_points.empty()) m_curve.push_back(m_points.back());
  DrawAlong(m_curve, queue);
}

void Ribbon::Describe(Schema<Ribbon>& s) {
  s.Fields<&Ribbon::m_width, &Ribbon::m_widths, &Ribbon::m_colours, &Ribbon::m_tileLength>();
}
void Line::Describe(Schema<Line>& s) { s.Fields<&Line::m_points, &Line::m_isInWorld>(); }
void Trail::Describe(Schema<Trail>& s) { s.Fields<&Trail::m_lifetime, &Trail::m_step, &Trail::m_isEmitting>(); }

}  // namespace Engine
