#pragma once
#include "engine/render/Commands.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/gl/GlBuffers.h"
#include "engine/render/gl/GlMeshes.h"
#include "engine/render/gl/GlPrograms.h"
#include "engine/render/gl/GlTextures.h"

namespace Engine {

class Renderer;
struct Layer;

/// Where drawing goes.
struct GlTargets {
  std::array<const Texture*, 4> m_colours{};
  const Texture* m_depth = nullptr;
  int m_slice = 0;  // of a stack of depths
};

/// Sets up the GPU for whatever is to be drawn next, on the targets that were set.
class GlPainter {
public:
  explicit GlPainter(Renderer& renderer);

  void SetTargets(const GlTargets& targets);
  /// The greatest depth, too, where there is one.
  void Fill(Colour colour);
  /// With each material's own shader.
  void Draw(const DrawQueue& queue, DrawQueue::Stage stage);
  /// All that is solid, for its depth alone.
  void DrawDepth(const DrawQueue& queue);
  /// Covers the targets with a pass of one of the engine's own shaders.
  void Cover(const char* shader, const char* pass, const ShaderValues& values, Blend blend = Blend::Solid);
  /// So many points that the pass makes by itself.
  void DrawPoints(const char* shader, const char* pass, const ShaderValues& values, Blend blend, int count);
  /// `toClip` leads from the plane of the canvas to what the GPU shows.
  void Draw(const Layer& layer, const Mat4& toClip);
  /// `picture` is what stands for no target at all.
  void Run(const Commands& commands, const GlTargets& picture);

  /// Copies the first target to the window.
  void ShowIn(int width, int height);

  GlTextures m_textures;
  GlBuffers m_storage;
  ShaderValues m_values;  // for all shaders, after the renderer's own
  void Tidy(uint64_t frame);

private:
  struct Look {
    Blend m_blend = Blend::Solid;
    bool m_isTwoSided = false, m_isMirrored = false;
  };
  /// False when it can't be used.
  bool Use(const Shader& shader, int pass, const Look& look, std::initializer_list<const ShaderValues*> values,
           int firstBone = -1);
  void SetTargets(const Commands::Command& command, const GlTargets& picture);
  /// With its material, after the given values.
  bool Use(const Commands::Command& command, const ShaderValues* values, int firstBone = -1);
  void Draw(const Commands::Command& command, std::span<const Mat4> places);
  void DrawModel(const Commands::Command& command);
  void Blit(const Commands::Command& command);
  void Dispatch(const Commands::Command& command);
  const Shader& OwnShader(const char* name) const;

  Renderer& m_renderer;
  GlMeshes m_meshes;
  GlPrograms m_programs;
  GlObject m_framebuffer = GlObject::Framebuffer();
  ShaderValues m_commandValues, m_blitValues, m_canvasValues;
  std::vector<DrawQueue::Corner> m_corners;
  GlTargets m_targets;
};

}  // namespace Engine
