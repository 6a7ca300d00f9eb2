#pragma once
#include "engine/data/Bytes.h"

#include <optional>

namespace Engine {

/// An image with 8 bits each for red, green, blue and alpha, in rows from the top.
struct Picture {
  int m_width = 0, m_height = 0;
  Buffer m_pixels;
};

/// Reads a PNG or JPEG file. Returns nullopt if the file is damaged or has more than `maxPixels` pixels. In the latter
/// case no memory is allocated for them.
std::optional<Picture> ReadPicture(Bytes file, size_t maxPixels = 1 << 26);
/// Reads only the size. The returned picture has no pixels.
std::optional<Picture> ReadPictureSize(Bytes file);

/// These return the contents of a file, or an empty buffer if m_pixels doesn't match the size.
Buffer WritePng(const Picture&);
/// `quality` is from 1 to 100. JPEG has no alpha.
Buffer WriteJpeg(const Picture&, int quality = 75);

}  // namespace Engine
