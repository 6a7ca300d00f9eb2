#include "engine/canvas/layout/Arrangement.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Engine {
namespace {

/// The total size of the members along a row or column, and how free space is divided among them.
struct Sharing {
  float m_preferred = 0, m_shares = 0;

  template <class F> Sharing(const std::vector<RectTransform*>& members, float spacing, F sizeOf) {
    for (RectTransform* member : members) {
      m_preferred += sizeOf(*member);
      m_shares += member->m_share;
    }
    m_preferred += spacing * float(std::max<size_t>(members.size(), 1) - 1);
  }
  float Left(float room) const { return Max(room - m_preferred, 0); }
  float ShareOf(const RectTransform& member, float room) const {
    return m_shares > 0 ? Left(room) * member.m_share / m_shares : 0;
  }
  /// Returns the space that no member takes, so that alignment applies.
  float Free(float room) const { return m_shares > 0 ? 0 : Left(room); }
};

float WidthOf(RectTransform& member) { return member.PreferredWidth(); }

}  // namespace

const std::vector<RectTransform*>& Arrangement::Members() {
  m_members.clear();
  for (const auto& child : GetNode().Children()) {
    RectTransform* transform = child->IsSwitchedOn() ? RectTransform::Of(*child) : nullptr;
    if (transform && !transform->m_floats) m_members.push_back(transform);
  }
  return m_members;
}

// Row

float Row::PreferredWidth() { return Sharing(Members(), m_spacing, WidthOf).m_preferred + PaddingX(); }

float Row::PreferredHeight(float width) {
  const auto& members = Members();
  const Sharing sharing(members, m_spacing, WidthOf);
  float highest = 0;
  for (RectTransform* member : members) {
    const float share = sharing.ShareOf(*member, width - PaddingX());
    highest = Max(highest, member->PreferredHeight(member->PreferredWidth() + share));
  }
  return highest + PaddingY();
}

void Row::Arrange(const Rect& inside) {
  const auto& members = Members();
  const Vec2 room = inside.Size();
  const Sharing sharing(members, m_spacing, WidthOf);
  float x = inside.m_min.x + sharing.Free(room.x) * FractionBefore(m_alignX);
  for (RectTransform* member : members) {
    const float width = member->PreferredWidth() + sharing.ShareOf(*member, room.x);
    const float height = m_stretch ? room.y : member->PreferredHeight(width);
    const float y = inside.m_min.y + (room.y - height) * FractionBelow(m_alignY);
    member->SetLayoutRect({{x, y}, {x + width, y + height}});
    x += width + m_spacing;
  }
}

// Column

float Column::WidthOf(RectTransform& member, float inside) const {
  return m_stretch ? inside : member.PreferredWidth();
}

float Column::PreferredWidth() {
  float widest = 0;
  for (RectTransform* member : Members()) widest = Max(widest, member->PreferredWidth());
  return widest + PaddingX();
}

float Column::PreferredHeight(float width) {
  const auto heightOf = [&](RectTransform& member) {
    return member.PreferredHeight(WidthOf(member, width - PaddingX()));
  };
  return Sharing(Members(), m_spacing, heightOf).m_preferred + PaddingY();
}

void Column::Arrange(const Rect& inside) {
  const auto& members = Members();
  const Vec2 room = inside.Size();
  const auto heightOf = [&](RectTransform& member) { return member.PreferredHeight(WidthOf(member, room.x)); };
  const Sharing sharing(members, m_spacing, heightOf);
  float y = inside.m_max.y - sharing.Free(room.y) * (1 - FractionBelow(m_alignY));
  for (RectTransform* member : members) {
    const float width = WidthOf(*member, room.x);
    const float height = heightOf(*member) + sharing.ShareOf(*member, room.y);
    const float x = inside.m_min.x + (room.x - width) * FractionBefore(m_alignX);
    member->SetLayoutRect({{x, y - height}, {x + width, y}});
    y -= height + m_spacing;
  }
}

// Grid

int Grid::ColumnsIn(float width) const {
  if (m_columns > 0) return m_columns;
  const float step = m_cell.x + m_spacing;
  return step > 0 ? std::max(FloorToInt((width + m_spacing) / step + 0.001f), 1) : 1;
}

float Grid::PreferredWidth() {
  const int columns = m_columns > 0 ? m_columns : int(std::max<size_t>(Members().size(), 1));
  return float(columns) * (m_cell.x + m_spacing) - m_spacing + PaddingX();
}

float Grid::PreferredHeight(float width) {
  const int count = int(Members().size()), columns = ColumnsIn(width - PaddingX());
  const int lines = (count + columns - 1) / columns;
  return Max(float(lines) * (m_cell.y + m_spacing) - m_spacing, 0) + PaddingY();
}

void Grid::Arrange(const Rect& inside) {
  const auto& members = Members();
  const int columns = ColumnsIn(inside.Size().x), used = std::min(columns, int(members.size()));
  const Vec2 step = m_cell + Vec2{m_spacing, m_spacing};
  const Vec2 size{float(used) * step.x - m_spacing, PreferredHeight(inside.Size().x + PaddingX()) - PaddingY()};
  const Vec2 free = inside.Size() - size;
  const Vec2 upperLeft{inside.m_min.x + free.x * FractionBefore(m_alignX),
                       inside.m_max.y - free.y * (1 - FractionBelow(m_alignY))};
  for (int i = 0; i < int(members.size()); ++i) {
    const Vec2 corner = upperLeft + Vec2{float(i % columns) * step.x, float(i / columns) * -step.y};
    members[size_t(i)]->SetLayoutRect({corner - Vec2{0, m_cell.y}, corner + Vec2{m_cell.x, 0}});
  }
}

void Arrangement::Describe(Schema<Arrangement>& s) {
  s.Fields<&Arrangement::m_padding, &Arrangement::m_spacing, &Arrangement::m_alignX, &Arrangement::m_alignY>();
}
void Row::Describe(Schema<Row>& s) { s.Fields<&Row::m_stretch>(); }
void Column::Describe(Schema<Column>& s) { s.Fields<&Column::m_stretch>(); }
void Grid::Describe(Schema<Grid>& s) { s.Fields<&Grid::m_cell, &Grid::m_columns>(); }

}  // namespace Engine
