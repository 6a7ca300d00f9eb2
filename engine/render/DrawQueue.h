#pragma once
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"
#include "engine/render/Material.h"
#include "engine/render/View.h"

#include <span>
#include <vector>

namespace Engine {

class Mesh;

/// Everything that one view shows. Drawables put themselves in; what looks alike then becomes one call to the GPU. It
/// is used anew for each picture, so it soon allocates nothing.
class DrawQueue {
public:
  enum class Purpose : uint8_t { Picture, Shadow };

  /// Of a rectangle that is made anew for each picture: a piece of a line or trail, a particle.
  struct Corner {
    Vec3 m_point;  // in the world
    Vec2 m_place;  // on the texture
    uint32_t m_colour = Pack({});

    static uint32_t Pack(Colour colour);
  };

  void Begin(const View& view, Purpose purpose);
  const View& GetView() const { return m_view; }
  Vec3 Eye() const { return m_eye; }
  /// For a shadow only what is solid counts, whatever it looks like.
  bool IsForShadow() const { return m_purpose == Purpose::Shadow; }

  /// Without a material it is plain white. `own` holds values that go before the material's, and stays alive until the
  /// picture is drawn, like all the rest. With bones, one matrix for each, `place` only tells how far away it is.
  void Add(const Mesh& mesh, int part, const Material* material, const Mat4& place, const ShaderValues* own = nullptr,
           std::span<const Mat4> bones = {});
  /// Room for so many rectangles: the corners of each are at its lower left, lower right, upper left, upper right. Fill
  /// it before the next one is added.
  std::span<Corner> AddQuads(const Material* material, size_t count, Vec3 centre, const ShaderValues* own = nullptr);

  // For the back end -------------------------------------------------------------------------------------------------

  /// In this order.
  enum class Stage : uint8_t { Solid, Paint, Clear };

  struct Batch {
    const Mesh* m_mesh = nullptr;          // none: rectangles
    const Material* m_material = nullptr;  // none for shadows
    const ShaderValues* m_own = nullptr;
    int m_part = 0;
    Stage m_stage = Stage::Solid;
    bool m_isMirrored = false;          // its triangles turn the other way
    int m_firstBone = -1;               // -1: none
    uint32_t m_first = 0, m_count = 0;  // places, or corners
  };
  /// Sorts, and joins what is alike.
  void Finish();
  std::span<const Batch> Batches(Stage stage) const;
  std::span<const Mat4> Places() const { return m_sortedPlaces; }
  std::span<const Mat4> Bones() const { return m_bones; }
  std::span<const Corner> Corners() const { return m_corners; }

private:
  struct Entry {
    uint64_t m_key;
    Batch m_batch;
  };
  void AddEntry(Batch batch, const Material* material, const ShaderValues* own, Vec3 at);

  const Material m_plain{};
  View m_view;
  Vec3 m_eye;
  Purpose m_purpose = Purpose::Picture;
  std::vector<Entry> m_entries;
  std::vector<Mat4> m_places, m_sortedPlaces, m_bones;
  std::vector<Corner> m_corners;
  std::vector<Batch> m_batches;
};

}  // namespace Engine
