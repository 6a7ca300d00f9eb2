#include "engine/geometry/Mesh.h"

#include "engine/geometry/CollisionMesh.h"
#include "engine/log/Log.h"
#include "engine/type/Schema.h"
#include "engine/world/Routine.h"

#include <algorithm>
#include <cstring>

namespace Engine {
namespace {

/// Format of `.mesh` files: these four bytes, followed by each list of MeshData as its number of entries and the
/// entries. All numbers have four bytes, in little-endian order.
constexpr uint32_t Magic = 0x3148534D;  // "MSH1"

static_assert(std::endian::native == std::endian::little, "files hold the numbers as they are in memory");

/// Calls `visit` for each list, in the order of the file.
template <class Data, class F> void EachList(Data& data, F visit) {
  visit(data.m_positions);
  visit(data.m_normals);
  visit(data.m_uvs);
  visit(data.m_colours);
  visit(data.m_weights);
  visit(data.m_bindPoses);
  visit(data.m_indices);
  visit(data.m_submeshes);
}

}  // namespace

Buffer MeshData::Write() const {
  Buffer bytes;
  const auto write = [&](const void* from, size_t size) {
    if (!size) return;
    bytes.resize(bytes.size() + size);
    std::memcpy(bytes.data() + bytes.size() - size, from, size);
  };
  write(&Magic, sizeof(Magic));
  EachList(*this, [&](const auto& list) {
    const auto count = uint32_t(list.size());
    write(&count, sizeof(count));
    write(list.data(), list.size() * sizeof(list[0]));
  });
  return bytes;
}

std::optional<MeshData> MeshData::Read(Bytes bytes) {
  bool isComplete = true;
  const auto read = [&](void* to, size_t size) {
    isComplete = isComplete && size <= bytes.size();
    if (!isComplete || !size) return;
    std::memcpy(to, bytes.data(), size);
    bytes = bytes.subspan(size);
  };
  uint32_t magic = 0;
  read(&magic, sizeof(magic));
  MeshData data;
  EachList(data, [&](auto& list) {
    uint32_t count = 0;
    read(&count, sizeof(count));
    isComplete = isComplete && count <= bytes.size() / sizeof(list[0]);  // checked before any memory is allocated
    if (isComplete) list.resize(count);
    read(list.data(), list.size() * sizeof(list[0]));
  });
  if (magic != Magic || !isComplete || !data.IsValid()) return {};
  return data;
}

bool MeshData::IsValid() const {
  const auto fits = [&](size_t count) { return !count || count == m_positions.size(); };
  const bool isComplete = fits(m_normals.size()) && fits(m_uvs.size()) && fits(m_colours.size()) &&
                          fits(m_weights.size()) && std::ranges::all_of(m_extraUvs, fits, &std::vector<Vec2>::size);
  const auto isVertex = [&](uint32_t index) { return index < m_positions.size(); };
  const auto hasBones = [&](const BoneWeights& w) {
    return std::ranges::all_of(w.m_bones, [&](uint32_t bone) { return bone < m_bindPoses.size(); });
  };
  const auto hasIndices = [&](const Submesh& submesh) {
    return submesh.m_first <= m_indices.size() && submesh.m_count <= m_indices.size() - submesh.m_first;
  };
  return isComplete && std::ranges::all_of(m_indices, isVertex) && std::ranges::all_of(m_weights, hasBones) &&
         std::ranges::all_of(m_submeshes, hasIndices);
}

void Mesh::Set(MeshData data) {
  if (!data.IsValid()) return Log(LogKind::Error, "A mesh was rejected, as its lists don't match.", this);
  if (data.m_submeshes.empty()) data.m_submeshes = {{0, uint32_t(data.m_indices.size())}};
  m_data = std::move(data);
  m_isUnread = false;
  m_bounds = m_data.m_positions.empty() ? Bounds() : Bounds::Empty;
  for (const Vec3 point : m_data.m_positions) m_bounds.Add(point);
  ++m_version;
  m_collisionMesh = nullptr;
}

std::shared_ptr<const CollisionMesh> Mesh::GetCollisionMesh() const {
  if (!m_collisionMesh) m_collisionMesh = std::make_shared<CollisionMesh>(Data().m_positions, Data().m_indices);
  return m_collisionMesh;
}

void Mesh::WhenLoaded() {
  m_isUnread = true;
  if (!m_isOnDemand) Read();
}

std::optional<MeshData> Mesh::ReadFile() const {
  const std::optional<std::string> file = LoadBeside(".mesh");
  return file ? MeshData::Read(BytesOf(*file)) : std::nullopt;
}

void Mesh::Read() { Take(ReadFile()); }

Routine Mesh::Prepare() {
  if (!m_isUnread) co_return;
  auto reading = Background([this] { return ReadFile(); });  // safe, as the content outlives the world and its workers
  auto read = co_await reading;
  if (m_isUnread) Take(std::move(read));
}

void Mesh::Take(std::optional<MeshData> read) {
  m_isUnread = false;
  if (!read) return Log(LogKind::Warning, Path() + ": the .mesh file next to this mesh is missing or damaged");
  Set(std::move(*read));
}

void Mesh::Describe(Schema<Mesh>& s) { s.Fields<&Mesh::m_isOnDemand>(); }

}  // namespace Engine
