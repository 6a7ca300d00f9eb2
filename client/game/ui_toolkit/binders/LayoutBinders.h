#pragma once
#include "client/game/ui_toolkit/binders/LibraryBindTypes.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/RectTransform.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Sets the size of the element on the same node, or the size that it requests from its row or column.
class LayoutElementBinder : public BaseBinder {
public:
  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override;
  std::string_view GetToolTip() const override { return "Set width and height on a layout element\nBoth will be set"; }

private:
  Ref<RectTransform> m_layoutElement;
};

class FloatToRotationBinder : public BaseBinder {
public:
  Ref<Node> m_transform;  // if null, the binder's own node is used

  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<float>("Angle")}; }
  std::string_view GetToolTip() const override { return "Set the z rotation of an object, in degrees"; }
  static void Describe(Schema<FloatToRotationBinder>& s) { s.Optional<&FloatToRotationBinder::m_transform>(); }
};

/// Sets the position of a node relative to the pivot of its parent.
class VectorToPositionBinder : public BaseBinder {
public:
  Ref<Node> objectTransform;  // if null, the binder's own node is used

  void Configure(int index) override { SetPosition(Read(&IVector2Return::GetVector2Value, index)); }
  virtual void SetPosition(Vec2 position);
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<Vec2>("Position")}; }
  std::string_view GetToolTip() const override { return "Set the local position of an object"; }
  static void Describe(Schema<VectorToPositionBinder>& s) { s.Optional<&VectorToPositionBinder::objectTransform>(); }
};

/// An indicator at the border of its parent for a position that may be outside. It fades in while the position is
/// outside, and out while it is inside.
class VectorToClampedPositionBinder : public VectorToPositionBinder {
public:
  float m_borderSize = 50;
  float m_fadeTime = 0.2f;  // in seconds
  Ref<Group> m_canvasGroup;

  void SetPosition(Vec2 position) override;
  void Reset() override;
  std::string_view GetToolTip() const override { return "Set a position, clamped to the parent's rectangle"; }
  static void Describe(Schema<VectorToClampedPositionBinder>&);

private:
  /// Shortens the vector until it is within the border. Returns false if it already was.
  bool ClampToArea(Vec2& position, Vec2 size) const;
};

class VectorToRadiusPositionBinder : public VectorToPositionBinder {
public:
  float m_radius = 150;

  void SetPosition(Vec2 position) override;
  std::string_view GetToolTip() const override { return "Set a position, limited to a radius"; }
  static void Describe(Schema<VectorToRadiusPositionBinder>& s) { s.Fields<&VectorToRadiusPositionBinder::m_radius>(); }
};

}  // namespace Velk::Corvale::Orvix
