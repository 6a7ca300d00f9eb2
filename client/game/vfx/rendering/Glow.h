// Glowing outlines and after-images of models. They need no bloom.
#pragma once
#include "engine/object/Component.h"
#include "engine/render/Commands.h"
#include "engine/render/View.h"

#include <memory>
#include <vector>

namespace Zanter {

using namespace Engine;

/// What the two kinds share. It stands on a child of what glows; an animator beside it, which may drive its fields,
/// begins anew each time it is enabled.
class GlowSource : public Component {
public:
  bool MayBeSeenIn(const Frustum& view) const;

  Vec3 m_CenterOffset;
  Ref<Material> m_Material;  // none: one of the shader "Hidden/GlowObject"

  static void Describe(Schema<GlowSource>& schema);

protected:
  /// In the order of the shader's passes.
  enum class Pass { Shell, Core, Mask };

  void WhenEnabled() override;
  void WhenDisabled() override;
  /// False until its animation has moved, whose first values it doesn't have yet.
  bool HasBegun() const;
  /// None: the parent, or without one its own node.
  void FindRenderers(const Node* root = nullptr);
  void DrawRenderers(Commands& commands, Pass pass) const;

private:
  void RestartAnimation(bool plays);

  std::vector<Ref<const Model>> m_Renderers;
  const Material m_glowMat{"Hidden/GlowObject"};
};

/// A soft outline, perhaps only within a sector and a ring around the middle of each model, as the camera sees it.
class GlowObject : public GlowSource {
public:
  void OnOutlineRender(Commands& commands) const;
  void OnMaskRender(Commands& commands) const;
  Colour CurrentColor() const { return m_currentColor; }

  float m_GlowOuterScale = 0,
        m_GlowInnerScale = 0;  // metres by which the outline reaches out of the model, and into it
  Colour m_GlowColor, m_MaskColor;
  float m_Intensity = 1;
  float m_MaskAngleBegin = 0, m_MaskAngleEnd = 360;         // degrees, counterclockwise from the right
  float m_MaskRadiusInner = 0, m_MaskRadiusOuter = 100000;  // metres
  Ref<Node> m_AttackObject;                                 // glows in the place of the parent

  Vec4 m_radianParameter;    // worked out in each frame: the sector's start and end, and the two radii
  bool m_isReverse = false;  // what lies outside of that sector glows

  static void Describe(Schema<GlowObject>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachFrame() override;

  Colour m_currentColor;
};

/// Leaves fading images of a model behind it.
class GlowMotionObject : public GlowSource {
public:
  /// Adds an image, if it is time for one.
  void OnCommandBufferRender(Commands& commands);
  /// Draws the model as it stands now, which no image covers.
  void OnCommandBufferRenderClip(Commands& commands) const;

  Colour m_Color;
  float m_Instensity = 100;  // how fast images fade: percent in a second
  float m_FPS = 30;          // images in a second
  float m_OuterScale = 0;    // metres

  static void Describe(Schema<GlowMotionObject>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachFrame() override;

  float m_timeTotal = 0;  // seconds since the last image
};

/// Those of both kinds that are enabled. Registering gives the game's camera a GlowComposite, if it has none.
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

/// On a camera: draws what glows into textures, blurs them, and adds them to the finished picture. A kind of which
/// nothing is in view costs nothing.
class GlowComposite : public Component {
public:
  static constexpr int Order = 100;  // after the objects have found their models

  /// Forgets the after-images.
  void OnReInitilzieCommandBuffer();
  int CountDraws() const { return m_commandBuffer.CountDraws(); }

  int m_CompsiteColorIndex = 0;   // a pass of "Hidden/GlowComposite": the others show single textures
  float m_BlurScaleSize = 1.25f;  // texels between two samples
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
  /// Returns a copy of half the size.
  Ref<Texture> Blur(Ref<Texture> sharp, float spacing, int count);

  Commands m_commandBuffer, m_imageEffect;
  Material m_blurMaterial{"Hidden/Blur"}, m_compositeMat{"Hidden/GlowComposite", Blend::Glow};
  std::unique_ptr<Texture> m_history;
  Texture m_nothing{Picture{1, 1, {0, 0, 0, 0}}};
};

}  // namespace Zanter
