#pragma once
#include "engine/render/CommandBuffer.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/gl/GlBuffers.h"
#include "engine/render/gl/GlMeshes.h"
#include "engine/render/gl/GlPrograms.h"
#include "engine/render/gl/GlTextures.h"

namespace Engine {

class Renderer;
struct Layer;

/// The textures to draw on.
struct GlTargets {
  std::array<const Texture*, 4> m_colours{};
  const Texture* m_depth = nullptr;
  int m_layer = 0;  // layer of m_depth
};

/// Sets the OpenGL state and draws objects on the current targets.
class GlPainter {
public:
  explicit GlPainter(Renderer& renderer);

  void SetTargets(const GlTargets& targets);
  /// Fills the colour targets with this colour, and the depth target with the greatest depth.
  void Clear(Colour colour);
  /// Draws a stage of the queue, each material with its own shader.
  void Draw(const DrawQueue& queue, DrawQueue::Stage stage);
  /// Draws only the depth of the opaque meshes, for shadow maps.
  void DrawDepth(const DrawQueue& queue);
  /// Draws a full-screen pass of one of the engine's own shaders.
  void DrawFullscreen(const char* shader, const char* pass, const ShaderValues& values, Blend blend = Blend::Opaque);
  /// Draws `count` vertices, whose positions the shader computes.
  void DrawProcedural(const char* shader, const char* pass, const ShaderValues& values, Blend blend, int count);
  /// Draws a layer of the canvases. `toClip` converts from the plane of the canvas to clip space.
  void Draw(const Layer& layer, const Mat4& toClip);
  /// Runs commands. `picture` is used where they set no targets.
  void Run(const CommandBuffer& commands, const GlTargets& picture);

  /// Copies the first colour target to the window, scaled to this size.
  void BlitToWindow(int width, int height);

  GlTextures m_textures;
  GlBuffers m_storage;
  ShaderValues m_values;  // available to all shaders; the renderer's globals take precedence
  void FreeUnused(uint64_t frame);

private:
  struct RenderState {
    Blend m_blend = Blend::Opaque;
    bool m_isTwoSided = false, m_isMirrored = false;
  };
  /// Prepares drawing with a pass. Returns false if the pass doesn't exist or has errors.
  bool Use(const Shader& shader, int pass, const RenderState& state, std::initializer_list<const ShaderValues*> values,
           int firstBone = -1);
  void SetTargets(const CommandBuffer::Command& command, const GlTargets& picture);
  /// Prepares drawing with the command's material. `values` take precedence over the material's.
  bool Use(const CommandBuffer::Command& command, const ShaderValues* values, int firstBone = -1);
  void Draw(const CommandBuffer::Command& command, std::span<const Mat4> transforms);
  void DrawModel(const CommandBuffer::Command& command);
  void Blit(const CommandBuffer::Command& command);
  void Dispatch(const CommandBuffer::Command& command);
  const Shader& BuiltInShader(const char* name) const;

  Renderer& m_renderer;
  GlMeshes m_meshes;
  GlPrograms m_programs;
  GlObject m_framebuffer = GlObject::Framebuffer();
  ShaderValues m_commandValues, m_blitValues, m_canvasValues;
  std::vector<DrawQueue::Vertex> m_vertices;
  GlTargets m_targets;
};

}  // namespace Engine
