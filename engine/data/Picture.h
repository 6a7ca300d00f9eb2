#pragma once
#include "engine/data/Bytes.h"

#include <optional>

namespace Engine {

/// Pixels of red, green, blue and alpha, a byte each, in rows from the top.
struct Picture {
  int m_width = 0, m_height = 0;
  Buffer m_pixels;
};

/// Reads PNG and JPEG. None when the file is broken, or claims more than `most` pixels: then no memory is taken for it.
std::optional<Picture> ReadPicture(Bytes file, size_t most = 1 << 26);
/// Reads the size alone: a picture without pixels.
std::optional<Picture> MeasurePicture(Bytes file);

/// Empty when the picture has no pixels.
Buffer WritePng(const Picture&);
/// Quality from 1 to 100. There is no alpha in it.
Buffer WriteJpeg(const Picture&, int quality = 75);

}  // namespace Engine
