#pragma once
#include "engine/content/Asset.h"
#include "engine/data/Picture.h"

namespace Engine {

/// A picture on the GPU. There are three kinds:
///
/// - from a file: `Textures/floor.json` says `{ "type": "Texture" }`, and `Textures/floor.png` or `.jpg` lies beside
/// it;
/// - drawn by cameras and commands: a width and height, and no picture. Renderer::Read gives back what is on it;
/// - written by code, such as an atlas of letters: SetPixels.
///
/// Its coordinates go from (0, 0) at the lower left to (1, 1) at the upper right.
class Texture : public Asset {
public:
  enum class Format : uint8_t {
    Colours,  // red, green, blue and alpha, a byte each
    Bytes,    // one number from 0 to 1, in a byte
    Fine,     // as colours, but 16 bits each
    Light,    // the same as floats: brighter than white is possible
    Number,   // one 32-bit float
    Depth,    // of a drawn scene, from 0 (near) to 1
    Shadow,   // a stack of depths that shaders compare with (`sampler2DArrayShadow`)
    Dxt5,     // given as colours, which the driver compresses
    Bc7,      // given as blocks, in rows from below: one level after the other if it is Smooth
  };
  enum class Wrap : uint8_t { Repeat, Clamp };
  enum class Filter : uint8_t {
    Smooth,   // also from afar, with smaller copies of itself
    Linear,   // without such copies
    Nearest,  // shows its pixels
  };

  Texture() = default;
  Texture(int width, int height, Format format = Format::Colours);
  /// A block of so many layers, for compute shaders.
  Texture(int width, int height, int depth, Format format);
  explicit Texture(Picture picture);

  int Width() const { return m_width; }
  int Height() const { return m_height; }
  int Depth() const { return m_depth; }
  Format GetFormat() const { return m_format; }
  Wrap GetWrap() const { return m_wrap; }
  Filter GetFilter() const { return m_filter; }
  void SetSampling(Wrap wrap, Filter filter);

  /// What is on it is lost.
  void Resize(int width, int height, int depth = 1);
  /// In its format, in rows from the top.
  void SetPixels(Buffer pixels);
  /// For who writes some of many pixels.
  Buffer& ChangePixels() {
    ++m_version;
    return m_pixels;
  }

  /// What it begins with on the GPU: from the file or from code. Empty when it is there to be drawn on.
  Buffer Pixels() const;
  bool HasPixels() const { return m_isFile || !m_pixels.empty(); }
  /// Rises with each change from outside the GPU.
  uint32_t Version() const { return m_version; }

  static void Describe(Schema<Texture>&);

private:
  void WhenLoaded() override;
  std::optional<std::string> LoadFile() const;

  int m_width = 0, m_height = 0, m_depth = 1;
  Format m_format = Format::Colours;
  Wrap m_wrap = Wrap::Repeat;
  Filter m_filter = Filter::Smooth;
  bool m_isFile = false;
  Buffer m_pixels;
  uint32_t m_version = 0;
};

}  // namespace Engine
