#include "generator/skaters/Surface.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <set>

namespace Generator {
namespace {

using Edge = std::pair<uint32_t, uint32_t>;
Edge EdgeOf(const Surface::Quad& quad, size_t corner) {
  return std::minmax(quad.m_vertices[corner % 4], quad.m_vertices[(corner + 1) % 4]);
}

/// Returns the quads at each edge.
std::map<Edge, std::vector<size_t>> EdgesOf(const std::vector<Surface::Quad>& quads) {
  std::map<Edge, std::vector<size_t>> edges;
  for (size_t i = 0; i < quads.size(); ++i) {
    for (size_t corner = 0; corner < 4; ++corner) edges[EdgeOf(quads[i], corner)].push_back(i);
  }
  return edges;
}

/// A weighted mean of vertices.
class Mean {
public:
  void Add(const Surface::Vertex& vertex, float weight = 1) {
    m_sum.m_position += vertex.m_position * weight;
    for (size_t i = 0; i < BoneCount; ++i) m_sum.m_weights[i] += vertex.m_weights[i] * weight;
    m_weight += weight;
  }
  float Weight() const { return m_weight; }
  Surface::Vertex Get() const {
    Mean scaled;
    scaled.Add(m_sum, 1 / m_weight);
    return scaled.m_sum;
  }

private:
  Surface::Vertex m_sum{};
  float m_weight = 0;
};

Vec2 MeanOf(const std::array<Vec2, 4>& uvs) { return (uvs[0] + uvs[1] + uvs[2] + uvs[3]) / 4; }

Colour ColourOf(uint32_t rgb) {
  return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255};
}

/// Returns the weights of the four strongest bones. Bones that aren't in the list yet are added to it.
BoneWeights Strongest(const Weights& weights, std::vector<Bone>& bones) {
  std::array<size_t, BoneCount> order;
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, std::greater(), [&](size_t bone) { return weights[bone]; });
  const float sum = weights[order[0]] + weights[order[1]] + weights[order[2]] + weights[order[3]];
  BoneWeights strongest;
  for (size_t i = 0; i < 4 && weights[order[i]] > 0; ++i) {
    strongest.m_bones[i] = uint32_t(std::ranges::find(bones, order[i]) - bones.begin());
    if (strongest.m_bones[i] == bones.size()) bones.push_back(Bone(order[i]));
    strongest.m_weights[i] = weights[order[i]] / sum;
  }
  return strongest;
}

}  // namespace

Weights Weights::On(Bone bone, float toParent) {
  Weights weights{};
  weights[bone] = 1 - toParent;
  if (toParent > 0) weights[ParentOf(bone)] = toParent;
  return weights;
}

// Building

uint32_t Surface::Add(const Vertex& vertex) {
  m_vertices.push_back(vertex);
  return uint32_t(m_vertices.size() - 1);
}

void Surface::Loft(std::span<const Loop> loops, bool isClosed, Paint paint, Limb limb) {
  const size_t count = loops[0].size(), columns = count - (isClosed ? 0 : 1), rows = loops.size() - 1;
  const size_t first = m_quads.size();
  Vec3 middle;
  for (const Loop& loop : loops) {
    for (const uint32_t vertex : loop) middle += m_vertices[vertex].m_position / float(count * loops.size());
  }
  float volume = 0;
  for (size_t cell = 0; cell < rows * columns; ++cell) {
    Quad& quad = m_quads.emplace_back(Quad{{}, {}, m_charts.size(), paint});
    for (size_t corner = 0; corner < 4; ++corner) {
      const size_t row = cell / columns + corner / 2, column = cell % columns + (corner == 1 || corner == 2);
      quad.m_vertices[corner] = loops[row][column % count];
      quad.m_uvs[corner] = {float(column) / float(columns), float(row) / float(rows)};
    }
    volume += Dot(NormalOf(quad), m_vertices[quad.m_vertices[0]].m_position - middle);
  }
  for (size_t i = first; volume < 0 && i < m_quads.size(); ++i) {
    std::ranges::reverse(m_quads[i].m_vertices);
    std::ranges::reverse(m_quads[i].m_uvs);
  }
  m_charts.push_back({limb, rows});
}

void Surface::Join(const Surface& other) {
  for (Quad quad : other.m_quads) {
    for (uint32_t& vertex : quad.m_vertices) vertex += uint32_t(m_vertices.size());
    quad.m_chart += m_charts.size();
    m_quads.push_back(quad);
  }
  m_vertices.insert(m_vertices.end(), other.m_vertices.begin(), other.m_vertices.end());
  m_charts.insert(m_charts.end(), other.m_charts.begin(), other.m_charts.end());
}

BodyPoint Surface::BodyPointOf(const Quad& quad) const {
  const Chart& chart = m_charts[quad.m_chart];
  const Vec2 uv = MeanOf(quad.m_uvs);
  return {chart.m_limb, uv.y * float(chart.m_rows), uv.x * 360};
}

Vec3 Surface::NormalOf(const Quad& quad) const {
  const auto at = [&](size_t corner) { return m_vertices[quad.m_vertices[corner]].m_position; };
  return Cross(at(2) - at(0), at(3) - at(1));
}

std::vector<Vec3> Surface::Normals() const {
  constexpr float perSquareMetre = 1e6f;  // large enough that very small faces have a normal too
  std::vector<Vec3> normals(m_vertices.size());
  for (const Quad& quad : m_quads) {
    for (const uint32_t vertex : quad.m_vertices) normals[vertex] += NormalOf(quad) * perSquareMetre;
  }
  for (Vec3& normal : normals) normal = normal.Normalized();
  return normals;
}

// Changing

Surface Surface::Subdivided() const {
  Surface fine = *this;
  fine.m_quads.clear();
  std::vector<uint32_t> centres;
  for (const Quad& quad : m_quads) {
    Mean centre;
    for (const uint32_t vertex : quad.m_vertices) centre.Add(m_vertices[vertex]);
    centres.push_back(fine.Add(centre.Get()));
  }

  // Adds the far end of each edge, and half of each face next to it, to the averages of both its ends.
  std::map<Edge, uint32_t> middles;
  std::vector<Mean> rings(m_vertices.size());
  std::set<uint32_t> border;
  for (const auto& [edge, quads] : EdgesOf(m_quads)) {
    Mean middle;
    for (const auto& [near, far] : {edge, Edge{edge.second, edge.first}}) {
      middle.Add(m_vertices[near]);
      rings[near].Add(m_vertices[far]);
      for (const size_t quad : quads) rings[near].Add(fine.m_vertices[centres[quad]], 0.5f);
      if (quads.size() == 1) border.insert(near);
    }
    for (size_t i = 0; quads.size() == 2 && i < 2; ++i) middle.Add(fine.m_vertices[centres[quads[i]]]);
    middles[edge] = fine.Add(middle.Get());
  }
  for (uint32_t i = 0; i < m_vertices.size(); ++i) {
    const float valence = rings[i].Weight() / 2;
    if (valence == 0 || border.contains(i)) continue;
    rings[i].Add(m_vertices[i], valence * (valence - 2));
    fine.m_vertices[i] = rings[i].Get();
  }

  for (size_t i = 0; i < m_quads.size(); ++i) {
    const Quad& quad = m_quads[i];
    const auto halfway = [&](size_t from) { return (quad.m_uvs[from % 4] + quad.m_uvs[(from + 1) % 4]) / 2; };
    for (size_t c = 0; c < 4; ++c) {
      fine.m_quads.push_back({{quad.m_vertices[c], middles[EdgeOf(quad, c)], centres[i], middles[EdgeOf(quad, c + 3)]},
                              {quad.m_uvs[c], halfway(c), MeanOf(quad.m_uvs), halfway(c + 3)},
                              quad.m_chart,
                              quad.m_paint});
    }
  }
  return fine;
}

Surface Surface::Inflated(const std::function<float(const BodyPoint&)>& thickness) const {
  std::vector<float> sums(m_vertices.size()), counts(m_vertices.size());
  for (const Quad& quad : m_quads) {
    for (const uint32_t vertex : quad.m_vertices) {
      sums[vertex] += thickness(BodyPointOf(quad));
      ++counts[vertex];
    }
  }
  Surface outer = *this;
  const std::vector<Vec3> normals = Normals();
  for (size_t i = 0; i < sums.size(); ++i) outer.m_vertices[i].m_position += normals[i] * (sums[i] / Max(counts[i], 1));

  // The faces of a hem use no space of their own on the texture.
  const auto edges = EdgesOf(m_quads);
  for (const Quad& quad : m_quads) {
    for (size_t from = 0; from < 4; ++from) {
      if (edges.at(EdgeOf(quad, from)).size() > 1) continue;
      const size_t to = (from + 1) % 4;
      const uint32_t a = quad.m_vertices[from], b = quad.m_vertices[to];
      outer.m_quads.push_back({{b, a, outer.Add(m_vertices[a]), outer.Add(m_vertices[b])},
                               {quad.m_uvs[to], quad.m_uvs[from], quad.m_uvs[from], quad.m_uvs[to]},
                               quad.m_chart,
                               quad.m_paint});
    }
  }
  return outer;
}

// Meshes

std::vector<MaterialSlot> Surface::MaterialSlots() const {
  std::set<MaterialSlot> slots;
  for (const Quad& quad : m_quads) slots.insert(quad.m_paint.m_slot);
  return {slots.begin(), slots.end()};
}

MeshData Surface::ToMesh(std::span<const MaterialSlot> slots, std::vector<Bone>* bones) const {
  std::map<size_t, int> cells;  // index of the texture's cell for each chart
  for (const Quad& quad : m_quads) {
    if (std::ranges::count(slots, quad.m_paint.m_slot)) cells.try_emplace(quad.m_chart, int(cells.size()));
  }
  const int across = CeilToInt(std::sqrt(float(cells.size())));
  const std::vector<Vec3> normals = Normals();

  MeshData mesh;
  std::map<std::tuple<uint32_t, float, float, uint32_t, const Quad*>, uint32_t> known;
  const auto vertexOf = [&](const Quad& quad, size_t corner) {
    const int cell = cells.at(quad.m_chart);
    const Vec2 inCell = quad.m_uvs[corner] * 0.94f + Vec2{0.03f, 0.03f};
    const Vec2 uv = (Vec2{float(cell % across), float(cell / across)} + inCell) / float(across);
    const uint32_t vertex = quad.m_vertices[corner];
    const Paint& paint = quad.m_paint;
    const auto [index, isNew] = known.try_emplace(
        {vertex, uv.x, uv.y, paint.m_tint, paint.m_isFaceted ? &quad : nullptr}, uint32_t(mesh.m_positions.size()));
    if (!isNew) return index->second;
    mesh.m_positions.push_back(m_vertices[vertex].m_position);
    mesh.m_normals.push_back(paint.m_isFaceted ? (NormalOf(quad) * 1e6f).Normalized() : normals[vertex]);
    mesh.m_uvs.push_back(uv);
    mesh.m_colours.push_back(ColourOf(paint.m_tint));
    if (bones) mesh.m_weights.push_back(Strongest(m_vertices[vertex].m_weights, *bones));
    return index->second;
  };

  for (const MaterialSlot slot : slots) {
    const auto first = uint32_t(mesh.m_indices.size());
    for (const Quad& quad : m_quads) {
      for (size_t half = 1; quad.m_paint.m_slot == slot && half <= 2; ++half) {
        const std::array<size_t, 3> corners{0, half, half + 1};
        const std::set<uint32_t> distinct{quad.m_vertices[0], quad.m_vertices[half], quad.m_vertices[half + 1]};
        for (size_t i = 0; distinct.size() == 3 && i < 3; ++i) mesh.m_indices.push_back(vertexOf(quad, corners[i]));
      }
    }
    mesh.m_submeshes.push_back({first, uint32_t(mesh.m_indices.size()) - first});
  }
  for (size_t i = 0; bones && i < bones->size(); ++i) mesh.m_bindPoses.push_back(Rest((*bones)[i]).Matrix().Inverse());
  return mesh;
}

}  // namespace Generator
