#pragma once
#include "engine/canvas/core/Canvas.h"
#include "engine/object/LayerMask.h"
#include "engine/render/CommandBuffer.h"
#include "engine/render/View.h"

#include <array>
#include <optional>

namespace Engine {

class PostProcessing;

/// Points during the rendering of a picture (render stages) at which command buffers run, see Camera::At. The comments
/// say what is finished by then.
enum class PicturePoint : uint8_t {
  BeforeLighting,    // colours, normals and depth; used by decals
  AfterLighting,     // the lit surfaces and the sky
  AfterTransparent,  // transparent objects and particles
  BeforeEffects,     // also what the commands at AfterTransparent have drawn; post-processing follows
  AfterEffects,      // bloom, motion blur and tone mapping; canvases are drawn afterwards
};

/// Renders what is in front of its node, to the screen or to a texture.
class Camera : public Component, public ICanvasCamera {
public:
  enum class Background : uint8_t {
    Sky,
    Colour,
    Nothing,  // keeps what cameras with a lower order have drawn
  };
  int m_order = 0;  // cameras with lower values draw first
  LayerMask m_layers = AllLayers;
  Ref<Texture> m_target;  // null: the screen
  Background m_background = Background::Sky;
  Colour m_colour = Colour::Black;  // for Background::Colour, including its alpha
  Ref<PostProcessing> m_postProcessing;

  float m_fieldOfView = 60;        // vertical, in degrees
  float m_orthographicHeight = 0;  // visible height in metres for an orthographic projection; 0: perspective projection
  float m_near = 0.1f, m_far = 300;
  std::optional<Mat4> m_projection;  // if set, replaces the four values above

  /// Returns the view at the current position of the node.
  View GetView() const;
  Ray RayThrough(Vec2 pixel) const override { return GetView().RayThrough(pixel); }
  Vec3 ToScreen(Vec3 point) const override { return GetView().ToScreen(point); }
  /// Returns the size of the rendered picture in pixels. It differs from the target's size if the target is as large as
  /// the screen and RenderSettings::m_renderScale isn't 1.
  Vec2 PictureSize() const;

  /// Renders one picture immediately, even if the camera is disabled.
  void Draw();

  CommandBufferList& At(PicturePoint point) { return m_points[size_t(point)]; }

  static void Describe(Schema<Camera>&);

private:
  friend class GlBackEnd;
  void WhenEnabled() override;
  void WhenDisabled() override;

  std::array<CommandBufferList, 5> m_points;
  std::optional<Mat4> m_lastWorldToClip;  // matrix of the previous frame, for motion blur
};

/// Settings of the post-processing effects, which are applied to a camera's finished picture.
class PostProcessing : public Asset {
public:
  float m_exposure = 1;
  float m_bloom = 0;           // strength of the glow around bright areas
  float m_bloomThreshold = 1;  // minimum brightness of areas that glow
  float m_motionBlur = 0;      // fraction of the frame for which the shutter is open

  static void Describe(Schema<PostProcessing>&);
};

}  // namespace Engine
