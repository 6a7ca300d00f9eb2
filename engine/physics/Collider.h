#pragma once
#include "engine/object/Component.h"
#include "engine/physics/CollisionWorld.h"

namespace Engine {

class Mesh;

/// Something to bump into, on the layer of its node. It follows its node wherever that is moved, and takes the node's
/// size. Distances that are equal are decided in the order of waking, which is that of the scene's file.
class Collider : public Component {
public:
  /// In the world. Known also while it is switched off: so a disabled box can mark out a room.
  Bounds GetBounds() const;
  /// What its collision world learns of it. Known without waking, too: so a server takes the walls of a sleeping scene.
  virtual ColliderSettings MakeSettings() const;
  /// None while it is switched off.
  ColliderId Handle() const { return m_handle; }

  bool IsTrigger() const { return m_isTrigger; }
  void SetTrigger(bool isTrigger) { Set(m_isTrigger, isTrigger); }
  Vec3 Centre() const { return m_centre; }
  void SetCentre(Vec3 centre) { Set(m_centre, centre); }

  static void Describe(Schema<Collider>& schema);

protected:
  /// For a node of that size.
  virtual Shape MakeShape(Vec3 scale) const = 0;
  template <class T> void Set(T& field, T value) {
    field = value;
    WhenMoved();
  }

  void WhenWoken() override;
  void WhenEnabled() override;
  void WhenMoved() override;
  void WhenDisabled() override;

private:
  Vec3 m_centre;
  bool m_isTrigger = false;
  ColliderId m_handle = ColliderId::None;
  int m_number = 0;
};

class BoxCollider : public Collider {
public:
  Vec3 Size() const { return m_size; }
  void SetSize(Vec3 size) { Set(m_size, size); }
  static void Describe(Schema<BoxCollider>& schema);

private:
  Shape MakeShape(Vec3 scale) const override { return Shape::OfBox(Scale(m_size, scale)); }
  Vec3 m_size = Vec3::One;
};

class SphereCollider : public Collider {
public:
  float Radius() const { return m_radius; }
  void SetRadius(float radius) { Set(m_radius, radius); }
  static void Describe(Schema<SphereCollider>& schema);

private:
  Shape MakeShape(Vec3 scale) const override;
  float m_radius = 0.5f;
};

/// Along its node's y.
class CapsuleCollider : public Collider {
public:
  static void Describe(Schema<CapsuleCollider>& schema);

private:
  Shape MakeShape(Vec3 scale) const override;
  float m_radius = 0.5f;
  float m_height = 2;  // from end to end
};

/// The triangles of a mesh, such as the one that its node shows.
class MeshCollider : public Collider {
public:
  const Ref<Mesh>& GetMesh() const { return m_mesh; }
  void SetMesh(Ref<Mesh> mesh) { Set(m_mesh, mesh); }
  static void Describe(Schema<MeshCollider>& schema);

private:
  Shape MakeShape(Vec3 scale) const override;
  Ref<Mesh> m_mesh;
};

}  // namespace Engine
