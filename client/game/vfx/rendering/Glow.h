// Glowing outlines and afterimages of models. They don't require bloom.
#pragma once
#include "engine/object/Component.h"
#include "engine/render/CommandBuffer.h"
#include "engine/render/View.h"

#include <memory>
#include <vector>

namespace Zanter {

using namespace Engine;

/// Base class of both glow components. It must be on a child of the glowing node. An animator on the same node can
/// animate its fields, and restarts each time that it is enabled.
class GlowSource : public Component {
public:
  bool MayBeSeenIn(const Frustum& view) const;

  Vec3 m_CenterOffset;
  Ref<Material> m_Material;  // if null, a material with the shader "Hidden/GlowObject" is used

  static void Describe(Schema<GlowSource>& schema);

protected:
  /// These are in the order of the shader's passes.
  enum class Pass { Shell, Core, Mask };

  void WhenEnabled() override;
  void WhenDisabled() override;
  /// Returns false until the animation has set its first values.
  bool HasBegun() const;
  /// Finds the models below `root`. If it is null, uses the parent, or the component's own node if it has no parent.
  void FindRenderers(const Node* root = nullptr);
  void DrawRenderers(CommandBuffer& commands, Pass pass) const;

private:
  void RestartAnimation(bool plays);

  std::vector<Ref<const Model>> m_Renderers;
  const Material m_glowMat{"Hidden/GlowObject"};
};

/// A soft outline around models. It can be limited to a sector and a ring around the centre of each model, as seen by
/// the camera.
class GlowObject : public GlowSource {
public:
  void OnOutlineRender(CommandBuffer& commands) const;
  void OnMaskRender(CommandBuffer& commands) const;
  Colour CurrentColor() const { return m_currentColor; }

  // How far the outline extends beyond the edge of the model, and into the model, in metres.
  float m_GlowOuterScale = 0, m_GlowInnerScale = 0;
  Colour m_GlowColor, m_MaskColor;
  float m_Intensity = 1;
  float m_MaskAngleBegin = 0, m_MaskAngleEnd = 360;         // in degrees, counterclockwise from the right
  float m_MaskRadiusInner = 0, m_MaskRadiusOuter = 100000;  // in metres
  Ref<Node> m_AttackObject;                                 // if set, this node glows instead of the parent

  Vec4 m_radianParameter;    // calculated every frame: start and end of the sector, and the two radii
  bool m_isReverse = false;  // the area outside of the sector glows instead

  static void Describe(Schema<GlowObject>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachFrame() override;

  Colour m_currentColor;
};

/// Leaves fading afterimages behind a moving model.
class GlowMotionObject : public GlowSource {
public:
  /// Adds an afterimage if the time since the last one is long enough.
  void OnCommandBufferRender(CommandBuffer& commands);
  /// Draws the model at its current position, so that no afterimage covers it.
  void OnCommandBufferRenderClip(CommandBuffer& commands) const;

  Colour m_Color;
  float m_Instensity = 100;  // speed at which afterimages fade, in percent per second
  float m_FPS = 30;          // afterimages per second
  float m_OuterScale = 0;    // in metres

  static void Describe(Schema<GlowMotionObject>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachFrame() override;

  float m_timeTotal = 0;  // seconds since the last afterimage
};

/// Contains all enabled glow components. Registering one adds a GlowComposite to the game's camera if it has none.
class GlowObjectContainer {
public:
  static GlowObjectContainer& Instance();
  static void EnsureComposite(World& world);

  void RegisterObject(GlowObject& glow);
  void RegisterMotionObject(GlowMotionObject& glow);
  void UnRegisterObject(GlowObject& glow) { std::erase(m_glowableObjects, &glow); }
  void UnRegisterMotionObject(GlowMotionObject& glow) { std::erase(m_glowMotionObjects, &glow); }
  const std::vector<GlowObject*>& GlowObjects() const { return m_glowableObjects; }
  const std::vector<GlowMotionObject*>& GlowMotionObjects() const { return m_glowMotionObjects; }

private:
  std::vector<GlowObject*> m_glowableObjects;
  std::vector<GlowMotionObject*> m_glowMotionObjects;
};

/// Draws the glowing models of a camera into textures, blurs them, and adds them to the final image. If no model of a
/// type is visible, that type isn't rendered.
class GlowComposite : public Component {
public:
  // Must be higher than that of the glow components, so that they find their models first.
  static constexpr int Order = 100;

  /// Removes all afterimages.
  void OnReInitilzieCommandBuffer();
  int CountDraws() const { return m_commandBuffer.CountDraws(); }

  int m_CompsiteColorIndex = 0;   // pass of "Hidden/GlowComposite"; all except 0 show a single texture for debugging
  float m_BlurScaleSize = 1.25f;  // distance between two samples in texels
  int m_BlurCount = 4;
  bool m_ReInitilzieCommandBuffer = false;

  static void Describe(Schema<GlowComposite>& schema);

private:
  void WhenWoken() override;
  void WhenDisabled() override;
  void EachFrame() override;

  void RebuildCommandBuffer();
  void RebuildGlowCommandBuffer(const Frustum& view, Vec2 pixels);
  void RebuildGlowMotionCommandBuffer(Vec2 pixels);
  Ref<Texture> BeginPrePass(Vec2 pixels);
  /// Returns a blurred copy with half the width and height.
  Ref<Texture> Blur(Ref<Texture> sharp, float spacing, int count);

  CommandBuffer m_commandBuffer, m_imageEffect;
  Material m_blurMaterial{"Hidden/Blur"}, m_compositeMat{"Hidden/GlowComposite", Blend::Additive};
  std::unique_ptr<Texture> m_history;
  Texture m_transparent{Picture{1, 1, {0, 0, 0, 0}}};
};

}  // namespace Zanter
