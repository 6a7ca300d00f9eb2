#pragma once
#include "engine/render/Renderer.h"

namespace Engine {

/// What draws for a Renderer. One that draws nothing has none.
class IBackEnd {
public:
  virtual ~IBackEnd() = default;
  virtual void Draw(Camera& camera) = 0;
  /// Puts canvases on top of what the cameras have drawn, and shows it all.
  virtual void Finish() = 0;
  virtual void Run(const Commands& commands) = 0;
  virtual std::optional<Picture> Read(const Texture& texture, int level) = 0;
  virtual Buffer Read(const GpuBuffer& buffer) = 0;
  virtual std::optional<Picture> Capture() = 0;
  virtual size_t CountObjects() const = 0;
  virtual std::span<const Renderer::Timing> Timings() const = 0;
};

/// Draws with OpenGL, in the device's window or into memory.
std::unique_ptr<IBackEnd> MakeGlBackEnd(Renderer& renderer, World& world, Renderer::Kind kind);

}  // namespace Engine
