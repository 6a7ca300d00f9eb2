#pragma once
#include "engine/log/ProfileScope.h"
#include "engine/render/Camera.h"
#include "engine/render/IBackEnd.h"
#include "engine/render/Light.h"
#include "engine/render/gl/GlPainter.h"
#include "engine/render/gl/OffscreenContext.h"
#include "engine/world/Clock.h"

#include <algorithm>

namespace Engine {

class Device;

/// Draws with OpenGL 4.5 by deferred shading: first colours, normals and depth of all opaque surfaces, then their
/// lighting, then transparent objects, then effects. Draw shows the sequence of these steps.
class GlBackEnd : public IBackEnd {
public:
  /// If `window` is null, draws in memory.
  GlBackEnd(Renderer& renderer, Device* window);
  ~GlBackEnd() override;

  void Draw(Camera& camera) override;
  void Finish() override;
  void Run(const CommandBuffer& commands) override;
  std::optional<Picture> Read(const Texture& texture, int level) override;
  Buffer Read(const GpuBuffer& buffer) override;
  std::optional<Picture> Capture() override;
  size_t CountObjects() const override { return GlObject::CountAll(); }
  std::span<const Renderer::Timing> Timings() const override { return m_timings; }

private:
  /// Values for all shaders. Must match the uniform block `Frame` in engine/render/shaders/common.glsl.
  struct FrameBlock {
    Mat4 m_worldToClip, m_clipToWorld, m_previousWorldToClip;
    Vec4 m_eye, m_pictureSize, m_sunDirection, m_sunLight, m_skyAbove, m_skyHorizon, m_skyBelow;
    Mat4 m_worldToShadow[4];
    Vec4 m_shadow, m_shadowPixels;
  };
  /// The textures into which a picture is rendered. Cameras with the same picture size share them.
  struct Buffers {
    Buffers(int width, int height);
    Texture m_colours, m_normals, m_depth, m_depthCopy, m_light;
    std::vector<std::unique_ptr<Texture>> m_bloom;  // textures for bloom; each has half the size of the previous one
    uint64_t m_usedIn = 0;                          // number of the last frame that used them
  };

  // The steps of a picture
  void SetUpFrame(Camera& camera, const View& view, const Buffers& buffers);
  void DrawSunShadow(const Light& sun, const View& view);
  void DrawSurfaces(Buffers& buffers);
  void DrawLight(const Camera& camera, Buffers& buffers);
  void DrawLamp(Light& lamp, Buffers& buffers);  // for spot lights and point lights
  void DrawEffects(const Camera& camera, Buffers& buffers, const Texture& to);
  void DrawCanvases(const Texture& to);
  void DrawBloom(Buffers& buffers, const PostProcessing& effects);

  /// Clears m_values and sets the picture's buffers, by the names that the engine's shaders use.
  ShaderValues& BeginValues(Buffers& buffers);
  /// Renders a shadow map. Returns the matrix that converts world positions to positions in the map.
  Mat4 DrawShadow(const View& view, Texture& map, int layer);
  /// Sets the values of m_frame that depend on the view, and copies m_frame to the GPU.
  void SetFrame(const View& view, Vec2 pixels);
  void RunAll(const CommandBufferList& commands, const GlTargets& picture);
  bool IsDrawn(const Texture& texture) const { return std::ranges::find(m_drawn, texture.Id()) != m_drawn.end(); }
  Buffers& BuffersFor(Vec2 size);
  // These measure the time of each step, for Renderer::Timings and the profiler.
  void BeginStep(const char* name);
  void EndStep();

  Renderer& m_renderer;
  Device* m_window;
  std::unique_ptr<OffscreenContext> m_context;

  GlPainter m_painter;
  GlObject m_frameOnGpu = GlObject::Buffer();
  FrameBlock m_frame{};
  std::vector<std::unique_ptr<Buffers>> m_buffers;
  Texture m_screen{1, 1}, m_sunShadow{1, 1, 1, Texture::Format::Shadow}, m_lampShadow{1, 1, 1, Texture::Format::Shadow};
  std::vector<uint64_t> m_drawn;  // ids of the textures on which cameras have drawn in this frame
  DrawQueue m_queue, m_shadowQueue;
  LayerMask m_layers;                    // layers that the current camera sees
  ShaderValues m_values, m_bloomValues;  // values of the current step
  const Sky m_defaultSky{};              // used if the world has no sky
  const PostProcessing m_defaultPostProcessing{};
  uint64_t m_frameNumber = 0;

  SystemClock m_stopwatch;
  std::vector<Renderer::Timing> m_timings;
  Renderer::Timing m_step{};  // the current step, with the times at which it began
  std::optional<ProfileScope> m_stepScope;
};

}  // namespace Engine
