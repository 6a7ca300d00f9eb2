#pragma once
#include "engine/object/Component.h"
#include "engine/physics/CollisionWorld.h"

namespace Engine {

class Mesh;

/// A shape that other objects collide with, on the layer of its node. It follows its node's position, rotation and
/// scale. If several colliders have the same distance in a query, the one that woke first counts. This is the order in
/// the scene's file.
class Collider : public Component {
public:
  /// Returns the bounding box in world space. Works also while the collider is disabled, so that a disabled box can
  /// mark an area.
  Bounds GetBounds() const;
  /// Returns the description for a CollisionWorld. Works also if the component never woke, so that a server can read
  /// the walls of a scene that isn't running.
  virtual ColliderSettings MakeSettings() const;
  /// Returns ColliderId::None while the collider is disabled.
  ColliderId Handle() const { return m_handle; }

  bool IsTrigger() const { return m_isTrigger; }
  void SetTrigger(bool isTrigger) { Set(m_isTrigger, isTrigger); }
  Vec3 Centre() const { return m_centre; }
  void SetCentre(Vec3 centre) { Set(m_centre, centre); }

  static void Describe(Schema<Collider>& schema);

protected:
  /// Returns the shape for a node with this scale.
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

/// A capsule along the y axis of its node.
class CapsuleCollider : public Collider {
public:
  static void Describe(Schema<CapsuleCollider>& schema);

private:
  Shape MakeShape(Vec3 scale) const override;
  float m_radius = 0.5f;
  float m_height = 2;  // total length, including the round ends
};

/// The triangles of a mesh, usually of the same one that its node shows.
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
