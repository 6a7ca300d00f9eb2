#include "generator/skaters/Pen.h"

#include <algorithm>

namespace Generator {
namespace {

/// Returns a point on the unit sphere. The longitude is in degrees from the front to the right, the latitude in degrees
/// from the top.
Vec3 OnSphere(float longitude, float latitude) {
  const float around = longitude * RadiansPerDegree, down = latitude * RadiansPerDegree;
  return {Sin(down) * Sin(around), Cos(down), Sin(down) * Cos(around)};
}

float Fraction(int index, int count) { return float(index) / float(count); }

}  // namespace

Pen Pen::On(Bone bone, Side side, float toParent) const {
  Pen pen = *this;
  Pose rest = Rest(Of(side, bone));
  if (bone == Foot) rest.m_rotation = {};
  pen.m_space = rest.Matrix();
  pen.m_weights = Weights::On(Of(side, bone), toParent);
  return pen.Mirrored(side);
}

Pen Pen::At(Vec3 position, Vec3 degrees, Vec3 scale) const {
  Pen pen = *this;
  pen.m_space = m_space * Mat4::FromPose(position, Quat::FromEuler(degrees), scale);
  return pen;
}

int Pen::SidesFor(float radius) const {
  const int sides = radius < 0.02f ? 4 : radius < 0.065f ? 8 : radius < 0.2f ? 12 : 16;
  return m_detail == Detail::Close ? sides * 2 : std::max(sides, 6);
}

void Pen::Grid(int columns, int rows, bool isClosed, Paint paint, const std::function<Vec3(int, int)>& pointAt) const {
  std::vector<Surface::Loop> loops(size_t(rows) + 1);
  for (int row = 0; row <= rows; ++row) {
    Surface::Loop& loop = loops[size_t(row)];
    for (int column = 0; column < columns + (isClosed ? 0 : 1); ++column) {
      const Vec3 point = m_space.TransformPoint(pointAt(column, row));
      const bool isPole = column > 0 && point == m_surface.m_vertices[loop[0]].m_position;
      loop.push_back(isPole ? loop[0] : m_surface.Add({point, m_weights}));
    }
  }
  m_surface.Loft(loops, isClosed, paint);
}

void Pen::Blob(Vec3 centre, Vec3 radii, Paint paint, float squareness) const {
  const int sides = SidesFor(Max(radii.x, Max(radii.y, radii.z))), rows = sides / 2 + 1;
  Grid(sides, rows, true, paint, [&](int column, int row) {
    const Vec3 round = OnSphere(360 * Fraction(column, sides), 180 * Fraction(row, rows)),
               squares = Scale(round, round);
    const Vec3 square = round / std::sqrt(std::sqrt(std::sqrt(Scale(squares, squares).SquaredLength())));
    return centre + Scale(Lerp(round, square, squareness), radii);
  });
}

void Pen::Tube(std::initializer_list<Vec4> path, Paint paint, float width) const {
  const Vec4* points = path.begin();
  const int count = int(path.size()), sides = SidesFor(std::ranges::max_element(path, {}, &Vec4::w)->w * width);
  const auto at = [&](int i) { return points[std::clamp(i, 0, count - 1)]; };
  // Each ring is rotated as little as possible relative to the one before, so that the tube doesn't twist.
  std::vector<Quat> frames;
  Quat frame;
  for (int i = 0; i < count; ++i) {
    const Vec3 direction = at(i + 1).Xyz() - at(i - 1).Xyz();
    frame = i == 0 && Abs(direction.x) < 0.9f * direction.Length()
                ? Quat::LookRotation(direction, Cross(direction, Vec3::Right))
                : Quat::FromTo(frame * Vec3::Forward, direction) * frame;
    frames.push_back(frame);
  }
  Grid(sides, count + 1, true, paint, [&](int column, int row) {
    const Vec4 point = at(row - 1);
    const Quat& rotation = frames[size_t(std::clamp(row - 1, 0, count - 1))];
    if (row == 0 || row > count) return point.Xyz() + rotation * Vec3::Forward * point.w * (row == 0 ? -0.6f : 0.6f);
    const float angle = 2 * Pi * Fraction(column, sides);
    return point.Xyz() + rotation * Vec3{Cos(angle) * width, Sin(angle), 0} * point.w;
  });
}

void Pen::Lathe(std::initializer_list<Vec2> outline, Paint paint, int sides) const {
  if (sides == 0) sides = SidesFor(std::ranges::max_element(outline, {}, &Vec2::x)->x) * 3 / 2;
  Grid(sides, int(outline.size()) - 1, true, paint, [&](int column, int row) {
    const Vec2 point = outline.begin()[row];
    return OnSphere(360 * Fraction(column, sides), 90) * point.x + Vec3::Up * point.y;
  });
}

void Pen::Ring(float radius, float thickness, Paint paint) const {
  const float r = radius, t = thickness;
  Lathe({{r - t, 0}, {r, -t}, {r + t, 0}, {r, t}, {r - t, 0}}, paint);
}

void Pen::Plate(Vec3 centre, Vec3 radii, const Cutout& cutout, Paint paint) const {
  const bool isClosed = cutout.m_around >= 180;
  const int sides = SidesFor(Max(radii.x, radii.z)) * 3 / 2, border = isClosed ? 0 : 1;
  const int columns = std::max(2, RoundToInt(float(sides) * cutout.m_around / 180));
  const int rows = std::max(1, RoundToInt(float(sides) * (cutout.m_to.y - cutout.m_from.y) / 330));
  Grid(columns + 2 * border, rows + 2, isClosed, paint, [&](int column, int row) {
    const int innerColumn = std::clamp(column - border, 0, columns), innerRow = std::clamp(row - 1, 0, rows);
    const float longitude = cutout.m_around * (2 * Fraction(innerColumn, columns) - 1);
    const float front = Cos(longitude * RadiansPerDegree);
    const auto edge = [&](Vec3 latitudes) {
      return Lerp(latitudes.y, front > 0 ? latitudes.x : latitudes.z, front * front);
    };
    const float latitude = Lerp(edge(cutout.m_from), edge(cutout.m_to), Fraction(innerRow, rows));
    const bool isRim = innerColumn != column - border || (innerRow != row - 1 && latitude > 0);
    return centre + Scale(OnSphere(longitude, latitude), radii) * (isRim ? 0.82f : 1);
  });
}

}  // namespace Generator
