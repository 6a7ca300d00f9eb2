#pragma once
#include "engine/render/CommandBuffer.h"

#include <memory>

namespace Engine {
class Renderer;
}

namespace Zanter {

using namespace Engine;

/// Compresses a texture to BC7 with the compute kernels in content/Shaders/SHD_CompressBC7.glsl. The kernels try the
/// eight modes of the format for each block one after the other. Each pass keeps its own best result or the previous
/// pass's, whichever is better.
class BC7Compressor {
public:
  static constexpr int BLOCK_SIZE_X = 4, BLOCK_SIZE_Y = 4, BLOCK_SIZE = BLOCK_SIZE_X * BLOCK_SIZE_Y;

  explicit BC7Compressor(Renderer& renderer) : m_renderer(renderer) {}
  /// Throws if the shader is null or lacks one of the kernels.
  void Initialize(Ref<Shader> computeShader);
  /// Compresses a colour texture, and creates all mipmap levels if its filter is trilinear. Throws if the texture's
  /// pixels aren't in memory. Returns null if the renderer is of the kind `Nothing`.
  std::unique_ptr<Texture> CompressBC7(const Texture& input);

private:
  /// A compressed block. Between the kernels it holds the best encoding found so far.
  struct BufferBC6HBC7 {
    uint32_t color1, color2, color3, color4;
  };
  struct LevelBuffers;

  int SetupKernelInfo(const char* name) const;
  std::optional<Buffer> CompressLevel(const Picture& level);
  void RecordBatch(CommandBuffer& commands, LevelBuffers& buffers, int start, int count) const;

  Renderer& m_renderer;
  Ref<Shader> m_ComputeShader;
  int m_TryMode456CS_KernelId = -1, m_TryMode137CS_KernelId = -1, m_TryMode02CS_KernelId = -1;
  int m_EncodeBlockCS_KernelId = -1;
};

}  // namespace Zanter
