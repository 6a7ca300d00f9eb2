#pragma once
#include "engine/render/Renderer.h"

namespace Engine {

/// The part of a Renderer that draws with a graphics API. A renderer that draws nothing has no back end.
class IBackEnd {
public:
  virtual ~IBackEnd() = default;
  virtual void Draw(Camera& camera) = 0;
  /// Draws the canvases on top of the cameras' pictures and presents the frame.
  virtual void Finish() = 0;
  virtual void Run(const CommandBuffer& commands) = 0;
  virtual std::optional<Picture> Read(const Texture& texture, int level) = 0;
  virtual Buffer Read(const GpuBuffer& buffer) = 0;
  virtual std::optional<Picture> Capture() = 0;
  virtual size_t CountObjects() const = 0;
  virtual std::span<const Renderer::Timing> Timings() const = 0;
};

/// Creates a back end that draws with OpenGL, in the device's window or in memory.
std::unique_ptr<IBackEnd> MakeGlBackEnd(Renderer& renderer, World& world, Renderer::Kind kind);

}  // namespace Engine
