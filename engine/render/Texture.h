#pragma once
#include "engine/content/Asset.h"
#include "engine/data/Picture.h"

namespace Engine {

/// An image on the GPU. There are three ways to fill it:
///
/// - From a file: `Textures/floor.json` contains `{ "type": "Texture" }`, and `Textures/floor.png` or `.jpg` is next to
///   it.
/// - Drawn by cameras and commands: the texture has a width and height, but no image file. Renderer::Read returns its
///   contents.
/// - Written by code, such as a glyph atlas: SetPixels.
///
/// Texture coordinates go from (0, 0) at the lower left to (1, 1) at the upper right.
class Texture : public Asset {
public:
  enum class Format : uint8_t {
    Rgba8,    // 8 bits for each channel
    R8,       // one channel
    Rgba16,   // 16 bits for each channel
    Rgba16F,  // floating point numbers, which can exceed 1
    R32F,     // one 32-bit floating point number
    Depth,    // depth of a scene, from 0 (near) to 1
    Shadow,   // layers of depth that shaders compare with (`sampler2DArrayShadow`)
    Dxt5,     // pixels are set in the format Rgba8, and the driver compresses them
    Bc7,      // set as compressed blocks, in rows from the bottom; if the filter is Trilinear, with all mipmap levels
  };
  enum class Wrap : uint8_t { Repeat, Clamp };
  enum class Filter : uint8_t {
    Trilinear,  // with mipmaps
    Bilinear,   // without mipmaps
    Nearest,    // no interpolation
  };

  Texture() = default;
  Texture(int width, int height, Format format = Format::Rgba8);
  /// Creates a 3D texture with this number of layers, for compute shaders.
  Texture(int width, int height, int depth, Format format);
  explicit Texture(Picture picture);

  int Width() const { return m_width; }
  int Height() const { return m_height; }
  int Depth() const { return m_depth; }
  Format GetFormat() const { return m_format; }
  Wrap GetWrap() const { return m_wrap; }
  Filter GetFilter() const { return m_filter; }
  void SetSampling(Wrap wrap, Filter filter);

  /// Changes the size. The previous contents are lost.
  void Resize(int width, int height, int depth = 1);
  /// Sets the pixels, in the texture's format and in rows from the top.
  void SetPixels(Buffer pixels);
  /// Returns the pixels for modification, which avoids copying all of them.
  Buffer& ChangePixels() {
    ++m_version;
    return m_pixels;
  }

  /// Returns the initial contents on the GPU, read from the file or set by code. Empty if the texture is only drawn on.
  Buffer Pixels() const;
  bool HasPixels() const { return m_isFile || !m_pixels.empty(); }
  /// Increases with each change made by the CPU.
  uint32_t Version() const { return m_version; }

  static void Describe(Schema<Texture>&);

private:
  void WhenLoaded() override;
  std::optional<std::string> LoadFile() const;

  int m_width = 0, m_height = 0, m_depth = 1;
  Format m_format = Format::Rgba8;
  Wrap m_wrap = Wrap::Repeat;
  Filter m_filter = Filter::Trilinear;
  bool m_isFile = false;
  Buffer m_pixels;
  uint32_t m_version = 0;
};

}  // namespace Engine
