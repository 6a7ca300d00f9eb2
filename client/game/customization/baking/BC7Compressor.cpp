#include "client/game/customization/baking/BC7Compressor.h"

#include "engine/log/Log.h"
#include "engine/render/GpuBuffer.h"
#include "engine/render/Renderer.h"
#include "engine/text/Format.h"
#include "engine/world/Clock.h"

#include <algorithm>
#include <stdexcept>

namespace Zanter {
namespace {

/// Maximum number of blocks per dispatch, which limits the time that it takes.
constexpr int BlocksInBatch = 64;

const uint8_t* PixelAt(const Picture& picture, int x, int y) {
  const size_t row = size_t(std::min(y, picture.m_height - 1)), column = size_t(std::min(x, picture.m_width - 1));
  return &picture.m_pixels[4 * (row * size_t(picture.m_width) + column)];
}

Picture NextLevel(const Picture& level) {
  Picture next{std::max(level.m_width / 2, 1), std::max(level.m_height / 2, 1), {}};
  for (int y = 0; y < next.m_height; ++y) {
    for (int x = 0; x < next.m_width; ++x) {
      for (int channel = 0; channel < 4; ++channel) {
        int sum = 2;
        for (int i = 0; i < 4; ++i) sum += PixelAt(level, 2 * x + i % 2, 2 * y + i / 2)[channel];
        next.m_pixels.push_back(uint8_t(sum / 4));
      }
    }
  }
  return next;
}

/// Returns the picture with rows from bottom to top, as on the GPU, and extended to whole blocks. Decoders show the
/// first pixels of a block, so the pixels keep their positions and those at the edge are repeated.
Picture PadToBlocks(const Picture& level) {
  Picture padded{(level.m_width + 3) / 4 * 4, (level.m_height + 3) / 4 * 4, {}};
  for (int y = 0; y < padded.m_height; ++y) {
    for (int x = 0; x < padded.m_width; ++x) {
      std::copy_n(PixelAt(level, x, std::max(level.m_height - 1 - y, 0)), 4, std::back_inserter(padded.m_pixels));
    }
  }
  return padded;
}

}  // namespace

struct BC7Compressor::LevelBuffers {
  GpuBuffer m_output, m_best[2];
};

void BC7Compressor::Initialize(Ref<Shader> computeShader) {
  m_ComputeShader = computeShader;
  m_TryMode456CS_KernelId = SetupKernelInfo("TryMode456CS");
  m_TryMode137CS_KernelId = SetupKernelInfo("TryMode137CS");
  m_TryMode02CS_KernelId = SetupKernelInfo("TryMode02CS");
  m_EncodeBlockCS_KernelId = SetupKernelInfo("EncodeBlockCS");
}

int BC7Compressor::SetupKernelInfo(const char* name) const {
  const int kernel = m_ComputeShader ? m_ComputeShader->FindKernel(name) : -1;
  if (kernel < 0) throw std::runtime_error(Format("The BC7 compressor has no kernel {0}.", name));
  return kernel;
}

std::unique_ptr<Texture> BC7Compressor::CompressBC7(const Texture& input) {
  SystemClock stopwatch;
  const double begin = stopwatch.Now();
  Picture level{input.Width(), input.Height(), input.Pixels()};
  if (level.m_pixels.empty() || level.m_pixels.size() != 4 * size_t(level.m_width) * size_t(level.m_height)) {
    throw std::invalid_argument("Only a texture of colours with pixels can be compressed.");
  }
  Buffer blocks;
  for (;; level = NextLevel(level)) {
    const std::optional<Buffer> compressed = CompressLevel(PadToBlocks(level));
    if (!compressed) return nullptr;
    blocks.insert(blocks.end(), compressed->begin(), compressed->end());
    if (input.GetFilter() != Texture::Filter::Trilinear || level.m_width * level.m_height == 1) break;
  }
  auto output = std::make_unique<Texture>(input.Width(), input.Height(), Texture::Format::Bc7);
  output->SetSampling(input.GetWrap(), input.GetFilter());
  output->SetPixels(std::move(blocks));
  Log(LogKind::Message, Format("BC7 Compression took {0} secs.", float(stopwatch.Now() - begin)));
  return output;
}

std::optional<Buffer> BC7Compressor::CompressLevel(const Picture& level) {
  const int total = level.m_width * level.m_height / BLOCK_SIZE;
  const size_t bytes = size_t(total) * sizeof(BufferBC6HBC7);
  GpuBuffer pixels{Bytes(level.m_pixels)};
  LevelBuffers buffers{GpuBuffer(bytes), {GpuBuffer(bytes), GpuBuffer(bytes)}};
  CommandBuffer commands;
  commands.SetGlobal("g_textureInput", Ref<GpuBuffer>(&pixels));
  commands.SetGlobal("g_tex_width", level.m_width);
  commands.SetGlobal("g_num_block_x", level.m_width / BLOCK_SIZE_X);
  commands.SetGlobal("g_num_total_blocks", total);
  commands.SetGlobal("g_alpha_weight", 1.0f);
  for (int start = 0; start < total; start += BlocksInBatch) {
    RecordBatch(commands, buffers, start, std::min(total - start, BlocksInBatch));
  }
  m_renderer.Run(commands);
  return m_renderer.Read(buffers.m_output);
}

void BC7Compressor::RecordBatch(CommandBuffer& commands, LevelBuffers& buffers, int start, int count) const {
  GpuBuffer *written = &buffers.m_best[1], *next = &buffers.m_best[0];
  const auto dispatch = [&](int kernel, int mode, int groups) {
    commands.SetGlobal("g_mode_id", mode);
    commands.SetGlobal("g_InBuff", Ref<GpuBuffer>(written));
    commands.SetGlobal("g_OutBuff", Ref<GpuBuffer>(next));
    commands.Dispatch(*m_ComputeShader, kernel, groups, 1, 1);
    std::swap(written, next);
  };
  commands.SetGlobal("g_start_block_id", start);
  dispatch(m_TryMode456CS_KernelId, 0, (count + 3) / 4);  // four blocks per group
  for (const int mode : {1, 3, 7}) dispatch(m_TryMode137CS_KernelId, mode, count);
  for (const int mode : {0, 2}) dispatch(m_TryMode02CS_KernelId, mode, count);
  next = &buffers.m_output;
  dispatch(m_EncodeBlockCS_KernelId, 0, count);
}

}  // namespace Zanter
