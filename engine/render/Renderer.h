#pragma once
#include "engine/data/Picture.h"
#include "engine/object/LayerMask.h"
#include "engine/render/CommandBuffer.h"
#include "engine/render/RenderSettings.h"

#include <map>

namespace Engine {

class Camera;
class Drawable;
class DrawQueue;
class IBackEnd;
class Light;
class Sky;
class Types;
class World;

/// Draws a world: `Renderer::Of(GetWorld())`. In each frame, all enabled cameras draw in their order, followed by the
/// canvases.
///
/// There are three kinds: one draws in the device's window, one draws in memory with a software driver, and one draws
/// nothing. The game behaves the same with each.
class Renderer {
public:
  enum class Kind : uint8_t { Nothing, Memory, Window };
  /// Throws an exception if the machine has no suitable driver.
  Renderer(World& world, Kind kind);
  ~Renderer();
  Renderer(const Renderer&) = delete;
  /// Returns the world's renderer. If none was provided, creates one that draws nothing.
  static Renderer& Of(World& world);

  RenderSettings m_settings;
  /// Draws only when Capture is called, instead of in each frame. For programs without a spectator, such as tests.
  bool m_drawsOnDemand = false;
  /// Until this time (Time::RealTotal), the last frame stays on the screen instead of new ones, for example until a
  /// scene is complete. Has no effect on Capture if m_drawsOnDemand is set.
  double m_keepsLastFrameUntil = 0;

  /// Returns the size of the screen in pixels.
  Vec2 ScreenSize() const;
  /// Returns the enabled camera that draws last. Cameras that draw on the screen take precedence over those that draw
  /// on a texture. Null if there is no camera.
  Camera* MainCamera() const;
  /// Returns the last finished frame, or draws a new one if m_drawsOnDemand is set. Nullopt if this renderer draws
  /// nothing.
  std::optional<Picture> Capture();
  /// Reads the contents of a texture. Nullopt if this renderer draws nothing, or for depth textures and textures with
  /// several layers.
  std::optional<Picture> Read(const Texture& texture, int level = 0);
  /// Reads the contents of a buffer. Nullopt if this renderer draws nothing.
  std::optional<Buffer> Read(const GpuBuffer& buffer);

  /// Runs commands immediately, without a camera. Positions are in clip space, from -1 to 1 in x, y and z.
  void Run(const CommandBuffer& commands);
  /// Sets a value for all shaders, until it is changed again.
  void SetGlobal(NameId name, const ShaderValue& value) { m_globals.Set(name, value); }
  const ShaderValues& Globals() const { return m_globals; }
  /// Returns a texture of the current picture, for commands that run at a PicturePoint. The returned object has no size
  /// of its own: use Camera::PictureSize.
  Ref<Texture> GetBuffer(PictureBuffer buffer) const { return m_buffers[size_t(buffer)].get(); }
  /// Returns null if there is no shader of this name. The engine's own shaders take precedence over content files.
  Ref<Shader> FindShader(const std::string& name);

  /// Returns the number of objects on the GPU, such as textures, buffers and programs, to detect leaks.
  size_t CountGpuObjects() const;
  /// Time of a step of the last picture. Measured only if RenderSettings::m_timing is set.
  struct Timing {
    const char* m_step;
    double m_seconds;
    /// Processor time of all cores in seconds: the cost of a software driver, independent of other programs.
    double m_processorSeconds;
  };
  std::span<const Timing> Timings() const;

private:
  friend class Camera;
  friend class Drawable;
  friend class Light;
  friend class Sky;
  friend class GlBackEnd;
  void Add(Drawable& drawable);
  void Remove(Drawable& drawable);
  void EachDrawing();
  void DrawFrame();
  /// Returns null if no sun is enabled.
  Light* FindSun() const;
  /// Fills the queue with everything that its view may see. The distance from `eye` selects between detailed and simple
  /// models, also for shadows.
  void Collect(DrawQueue& queue, LayerMask layers, Vec3 eye) const;

  World& m_world;
  ShaderValues m_globals;
  std::map<std::string, std::unique_ptr<Shader>> m_shaders;
  std::array<std::unique_ptr<Texture>, 4> m_buffers;
  std::vector<Drawable*> m_drawables;  // enabled ones
  std::vector<Camera*> m_cameras;
  std::vector<Light*> m_lights;
  std::vector<Sky*> m_skies;
  std::unique_ptr<IBackEnd> m_backEnd;
};

/// Registers the components and assets of this folder, so that content files can use them.
void AddRenderTypes(Types& types);

}  // namespace Engine
