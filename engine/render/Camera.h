#pragma once
#include "engine/canvas/core/Canvas.h"
#include "engine/object/LayerMask.h"
#include "engine/render/Commands.h"
#include "engine/render/View.h"

#include <array>
#include <optional>

namespace Engine {

class EffectVolume;

/// Where effects join the making of a picture. Each point tells what is ready then.
enum class PicturePoint : uint8_t {
  BeforeLighting,    // colours, normals and depth: decals
  AfterLighting,     // the lit picture, with its sky
  AfterTransparent,  // glass, particles
  BeforeEffects,     // the whole scene
  AfterEffects,      // bloom and blur; the colours are those of the screen now, and canvases follow
};

/// Shows what lies before its node, on the screen or on a texture.
class Camera : public Component, public ICanvasCamera {
public:
  enum class Background : uint8_t {
    Sky,
    Colour,
    Nothing,  // draws on top of the cameras before it
  };
  int m_order = 0;  // lower ones draw first
  LayerMask m_layers = AllLayers;
  Ref<Texture> m_target;  // none: the screen
  Background m_background = Background::Sky;
  Colour m_colour = Colour::Black;  // of the background, alpha included
  Ref<EffectVolume> m_effects;

  float m_fieldOfView = 60;  // from top to bottom, in degrees
  float m_height = 0;        // metres, for a picture without perspective; 0: with it
  float m_near = 0.1f, m_far = 300;
  std::optional<Mat4> m_projection;  // goes before these four

  /// As it stands now.
  View GetView() const;
  Ray RayThrough(Vec2 pixel) const override { return GetView().RayThrough(pixel); }
  Vec3 ToScreen(Vec3 point) const override { return GetView().ToScreen(point); }
  /// In pixels. With a render scale it isn't the target's.
  Vec2 PictureSize() const;

  /// Draws once, now, whether the camera is switched on or not.
  void Draw();

  CommandList& At(PicturePoint point) { return m_points[size_t(point)]; }

  static void Describe(Schema<Camera>&);

private:
  friend class GlBackEnd;
  void WhenEnabled() override;
  void WhenDisabled() override;

  std::array<CommandList, 5> m_points;
  std::optional<Mat4> m_lastWorldToClip;  // of the picture before
};

/// What happens to a picture once it is drawn.
class EffectVolume : public Asset {
public:
  float m_exposure = 1;
  float m_bloom = 0;           // how much of the light spreads
  float m_bloomThreshold = 1;  // from this brightness on
  float m_motionBlur = 0;      // for which part of a frame the shutter is open

  static void Describe(Schema<EffectVolume>&);
};

}  // namespace Engine
