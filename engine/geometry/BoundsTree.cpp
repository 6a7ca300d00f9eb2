#include "engine/geometry/BoundsTree.h"

#include <algorithm>
#include <numeric>

namespace Engine {
namespace {

float Longest(const Bounds& box) {
  const Vec3 size = box.Size();
  return Max(size.x, Max(size.y, size.z));
}

}  // namespace

void BoundsTree::Build(std::span<const Bounds> boxes) {
  m_nodes.clear();
  if (boxes.empty()) return;
  m_nodes.reserve(boxes.size() * 2 - 1);
  std::vector<uint32_t> order(boxes.size());
  std::iota(order.begin(), order.end(), 0);
  Add(order, boxes);
}

void BoundsTree::Add(std::span<uint32_t> order, std::span<const Bounds> boxes) {
  Bounds bounds = Bounds::Empty, centres = Bounds::Empty;
  for (uint32_t box : order) {
    bounds.Add(boxes[box]);
    centres.Add(boxes[box].Centre());
  }
  const size_t index = m_nodes.size();
  // Slightly enlarged, so that rounding errors don't exclude boxes on the edge.
  const Vec3 half = bounds.Extents() + (Abs(bounds.Centre()) + bounds.Extents()) * 1e-6f;
  m_nodes.push_back(
      {bounds.Centre(), uint32_t(index + order.size() * 2 - 1), half, order.size() == 1 ? order[0] : Inner});
  if (order.size() == 1) return;

  // Splits off boxes that are nearly as large as the common bounds, such as a floor. In a group with others, they would
  // make the group's bounds just as large.
  const float large = Longest(bounds) / 2;
  auto middle = std::partition(order.begin(), order.end(), [&](uint32_t i) { return Longest(boxes[i]) > large; });
  if (middle == order.begin() || middle == order.end()) {
    const Vec3 size = centres.Size();
    const int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
    middle = order.begin() + ptrdiff_t(order.size() / 2);
    std::nth_element(order.begin(), middle, order.end(), [&](uint32_t a, uint32_t b) {
      return boxes[a].m_min[axis] + boxes[a].m_max[axis] < boxes[b].m_min[axis] + boxes[b].m_max[axis];
    });
  }
  Add({order.begin(), middle}, boxes);
  Add({middle, order.end()}, boxes);
}

}  // namespace Engine
