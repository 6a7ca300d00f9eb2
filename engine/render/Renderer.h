#pragma once
#include "engine/data/Picture.h"
#include "engine/object/LayerMask.h"
#include "engine/render/Commands.h"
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

/// Draws a world: `Renderer::Of(GetWorld())`. In each frame all cameras draw, in their order, and then the canvases.
///
/// There are three kinds. One draws in the device's window, one into memory with a driver that needs no GPU, and one
/// draws nothing: a game runs on any of them and notices no difference.
class Renderer {
public:
  enum class Kind : uint8_t { Nothing, Memory, Window };
  /// Throws when the machine can't draw.
  Renderer(World& world, Kind kind);
  ~Renderer();
  Renderer(const Renderer&) = delete;
  /// One that draws nothing is made when nobody provided another.
  static Renderer& Of(World& world);

  RenderSettings m_settings;
  /// Draws when a picture is captured, instead of in each frame. For programs that nobody watches.
  bool m_drawsOnDemand = false;

  /// Of the screen, in pixels.
  Vec2 ScreenSize() const;
  /// Of the cameras that are on, the one that draws on the screen last. None without one.
  Camera* MainCamera() const;
  /// The last finished picture. None when nothing is drawn.
  std::optional<Picture> Capture();
  /// What is on a texture now. None when nothing is drawn, or when its format is no picture's.
  std::optional<Picture> Read(const Texture& texture, int level = 0);
  /// None when nothing is drawn.
  std::optional<Buffer> Read(const GpuBuffer& buffer);

  /// Now, and without a camera: what they draw lies between -1 and 1, in x, y and z.
  void Run(const Commands& commands);
  /// For all shaders, until it is set anew.
  void SetGlobal(NameId name, const ShaderValue& value) { m_globals.Set(name, value); }
  const ShaderValues& Globals() const { return m_globals; }
  /// For commands at a camera's points. They are as large as Camera::PictureSize tells.
  Ref<Texture> GetBuffer(PictureBuffer buffer) const { return m_buffers[size_t(buffer)].get(); }
  /// None when there is no such file. The engine's own come first.
  Ref<Shader> FindShader(const std::string& name);

  /// Everything that lives on the GPU at present: textures, meshes, programs and all the rest.
  size_t CountGpuObjects() const;
  /// How long each step of the last picture took. Measured only when the settings ask for it.
  struct Timing {
    const char* m_step;
    double m_seconds;
    double m_work;  // seconds of all cores together: what a software driver costs, however busy the machine is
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
  /// None when it's night.
  Light* FindSun() const;
  /// All that the queue's view may see. How detailed it is depends on its distance from the eye, for shadows as well.
  void Collect(DrawQueue& queue, LayerMask layers, Vec3 eye) const;

  World& m_world;
  ShaderValues m_globals;
  std::map<std::string, std::unique_ptr<Shader>> m_shaders;
  std::array<std::unique_ptr<Texture>, 4> m_buffers;
  std::vector<Drawable*> m_drawables;  // those that are on
  std::vector<Camera*> m_cameras;
  std::vector<Light*> m_lights;
  std::vector<Sky*> m_skies;
  std::unique_ptr<IBackEnd> m_backEnd;
};

/// All classes of this folder that files may name.
void AddRenderTypes(Types& types);

}  // namespace Engine
