#include "engine/data/Picture.h"

#include <png.h>
#include <turbojpeg.h>
#include <algorithm>
#include <memory>

namespace Engine {

namespace {

constexpr size_t PixelSize = 4;

/// Value for the maximum number of pixels if only the size is to be read.
constexpr size_t OnlySize = 0;

/// Allocates the pixels. Nullopt if the picture is empty or too large.
std::optional<Picture> Prepare(size_t width, size_t height, size_t maxPixels) {
  if (maxPixels == OnlySize && width && height) return Picture{int(width), int(height), {}};
  if (!width || !height || width > maxPixels / height) return {};
  return Picture{int(width), int(height), Buffer(width * height * PixelSize)};
}

std::optional<Picture> ReadPng(Bytes file, size_t maxPixels) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  const std::unique_ptr<png_image, decltype(&png_image_free)> free(&png, png_image_free);
  if (!png_image_begin_read_from_memory(&png, file.data(), file.size())) return {};
  png.format = PNG_FORMAT_RGBA;
  std::optional<Picture> picture = Prepare(png.width, png.height, maxPixels);
  if (maxPixels == OnlySize) return picture;
  if (!picture || !png_image_finish_read(&png, nullptr, picture->m_pixels.data(), 0, nullptr)) return {};
  return picture;
}

using Jpeg = std::unique_ptr<void, decltype(&tjDestroy)>;

std::optional<Picture> ReadJpeg(Bytes file, size_t maxPixels) {
  const Jpeg jpeg(tjInitDecompress(), tjDestroy);
  int width = 0, height = 0, sampling = 0, colours = 0;
  if (tjDecompressHeader3(jpeg.get(), file.data(), file.size(), &width, &height, &sampling, &colours)) return {};
  std::optional<Picture> picture = Prepare(size_t(width), size_t(height), maxPixels);
  if (maxPixels == OnlySize) return picture;
  // The flags also reject small files that require thousands of passes over a large picture.
  constexpr int flags = TJFLAG_STOPONWARNING | TJFLAG_LIMITSCANS;
  if (!picture || tjDecompress2(jpeg.get(), file.data(), file.size(), picture->m_pixels.data(), width, 0, height,
                                TJPF_RGBA, flags)) {
    return {};
  }
  return picture;
}

bool IsValid(const Picture& p) {
  return p.m_width > 0 && p.m_height > 0 && p.m_pixels.size() == size_t(p.m_width) * size_t(p.m_height) * PixelSize;
}

std::optional<Picture> ReadEither(Bytes file, size_t maxPixels) {
  constexpr uint8_t png[] = {0x89, 'P', 'N', 'G'};
  return file.size() > 4 && std::ranges::equal(file.first(4), png) ? ReadPng(file, maxPixels)
                                                                   : ReadJpeg(file, maxPixels);
}

}  // namespace

std::optional<Picture> ReadPicture(Bytes file, size_t maxPixels) {
  return ReadEither(file, std::max<size_t>(maxPixels, 1));
}
std::optional<Picture> ReadPictureSize(Bytes file) { return ReadEither(file, OnlySize); }

Buffer WritePng(const Picture& picture) {
  if (!IsValid(picture)) return {};
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = png_uint_32(picture.m_width);
  png.height = png_uint_32(picture.m_height);
  png.format = PNG_FORMAT_RGBA;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  Buffer file(size);
  if (!png_image_write_to_memory(&png, file.data(), &size, 0, picture.m_pixels.data(), 0, nullptr)) return {};
  file.resize(size);
  return file;
}

Buffer WriteJpeg(const Picture& picture, int quality) {
  if (!IsValid(picture)) return {};
  const Jpeg jpeg(tjInitCompress(), tjDestroy);
  unsigned long size = tjBufSize(picture.m_width, picture.m_height, TJSAMP_420);
  Buffer file(size);
  uint8_t* to = file.data();
  if (tjCompress2(jpeg.get(), picture.m_pixels.data(), picture.m_width, 0, picture.m_height, TJPF_RGBA, &to, &size,
                  TJSAMP_420, std::clamp(quality, 1, 100), TJFLAG_NOREALLOC)) {
    return {};
  }
  file.resize(size);
  return file;
}

}  // namespace Engine
