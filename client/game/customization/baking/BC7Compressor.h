#pragma once
#include "engine/render/Commands.h"

#include <memory>

namespace Engine {
class Renderer;
}

namespace Zanter {

using namespace Engine;

/// Compresses a texture to BC7 with the kernels of content/Shaders/SHD_CompressBC7.glsl. For each block they try the
/// format's eight modes in turn, each pass keeping the better of its own best and that of the pass before.
class BC7Compressor {
public:
  static constexpr int BLOCK_SIZE_X = 4, BLOCK_SIZE_Y = 4, BLOCK_SIZE = BLOCK_SIZE_X * BLOCK_SIZE_Y;

  explicit BC7Compressor(Renderer& renderer) : m_renderer(renderer) {}
  /// Throws when the shader is missing or lacks a kernel.
  void Initialize(Ref<Shader> computeShader);
  /// Takes a texture of colours with pixels; one that is Smooth gets all its levels. None where nothing is drawn.
  std::unique_ptr<Texture> CompressBC7(const Texture& input);

private:
  /// A finished block; or, between the kernels, the best choice for it so far.
  struct BufferBC6HBC7 {
    uint32_t color1, color2, color3, color4;
  };
  struct LevelBuffers;

  int SetupKernelInfo(const char* name) const;
  std::optional<Buffer> CompressLevel(const Picture& level);
  void RecordBatch(Commands& commands, LevelBuffers& buffers, int start, int count) const;

  Renderer& m_renderer;
  Ref<Shader> m_ComputeShader;
  int m_TryMode456CS_KernelId = -1, m_TryMode137CS_KernelId = -1, m_TryMode02CS_KernelId = -1;
  int m_EncodeBlockCS_KernelId = -1;
};

}  // namespace Zanter
