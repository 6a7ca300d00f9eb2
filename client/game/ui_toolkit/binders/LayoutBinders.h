#pragma once
#include "client/game/ui_toolkit/binders/LibraryBindTypes.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/Rect.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// The size that the element beside it has, or asks of its row or column.
class LayoutElementBinder : public BaseBinder {
public:
  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override;
  std::string_view GetToolTip() const override { return "Set width and height on a layout element\nBoth will be set"; }

private:
  Ref<Rect> m_layoutElement;
};

class FloatToRotationBinder : public BaseBinder {
public:
  Ref<Node> m_transform;  // none: its own node

  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<float>("Angle")}; }
  std::string_view GetToolTip() const override { return "Set the z rotation of an object, in degrees"; }
  static void Describe(Schema<FloatToRotationBinder>& s) { s.Optional<&FloatToRotationBinder::m_transform>(); }
};

/// Places a node, seen from its parent's pivot.
class VectorToPositionBinder : public BaseBinder {
public:
  Ref<Node> objectTransform;  // none: its own node

  void Configure(int index) override { SetPosition(Read(&IVector2Return::GetVector2Value, index)); }
  virtual void SetPosition(Vec2 position);
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<Vec2>("Position")}; }
  std::string_view GetToolTip() const override { return "Set the local position of an object"; }
  static void Describe(Schema<VectorToPositionBinder>& s) { s.Optional<&VectorToPositionBinder::objectTransform>(); }
};

/// An indicator on the border of its parent. It fades in while the position lies beyond the border, and out otherwise.
class VectorToClampedPositionBinder : public VectorToPositionBinder {
public:
  float m_borderSize = 50;
  float m_fadeTime = 0.2f;  // seconds
  Ref<Group> m_canvasGroup;

  void SetPosition(Vec2 position) override;
  void Reset() override;
  std::string_view GetToolTip() const override { return "Set a position, clamped to the parent's rectangle"; }
  static void Describe(Schema<VectorToClampedPositionBinder>&);

private:
  /// Shortens it until it is within the border. False when it was already.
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
