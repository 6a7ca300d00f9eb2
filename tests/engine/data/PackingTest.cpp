#include "engine/data/Crc32.h"
#include "engine/data/Gzip.h"
#include "engine/data/Picture.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Engine {
namespace {

TEST(PackingTest, GzipRoundTripAndSizeLimit) {
  Buffer plain(100'000);
  for (size_t i = 0; i < plain.size(); ++i) plain[i] = uint8_t(i * i >> 7);
  for (const size_t size : {size_t(0), size_t(1), plain.size()}) {
    const Buffer content(plain.begin(), plain.begin() + ptrdiff_t(size));
    const Buffer packed = Gzip(content);
    EXPECT_EQ(Gunzip(packed, size), content) << "the limit itself is allowed";
    if (size) { EXPECT_FALSE(Gunzip(packed, size - 1)); }
    EXPECT_FALSE(Gunzip(Bytes(packed).first(packed.size() - 1), size)) << "cut off";
  }
  Buffer two = Gzip(Buffer{1, 2});
  const Buffer second = Gzip(Buffer{3});
  two.insert(two.end(), second.begin(), second.end());
  EXPECT_EQ(Gunzip(two, 10), (Buffer{1, 2, 3}));
  EXPECT_FALSE(Gunzip(BytesOf("nothing packed"), 100));
  EXPECT_FALSE(Gunzip({}, 100));

  const Buffer bomb = Gzip(Buffer(100 << 20));
  EXPECT_LT(bomb.size(), 200'000u);
  EXPECT_FALSE(Gunzip(bomb, 1 << 20));
}

Picture Stripes(int width, int height) {
  Picture picture{width, height, Buffer(size_t(width * height * 4))};
  for (size_t i = 0; i < picture.m_pixels.size(); i += 4) {
    const uint8_t light = i / 64 % 2 ? 240 : 10;
    const uint8_t pixel[] = {light, 128, 20, uint8_t(i)};
    std::ranges::copy(pixel, picture.m_pixels.begin() + ptrdiff_t(i));
  }
  return picture;
}

TEST(PackingTest, PicturesRoundTripAndRejectFalseSizes) {
  const Picture picture = Stripes(64, 24);
  const Buffer png = WritePng(picture), jpeg = WriteJpeg(picture, 95);

  const auto samePng = ReadPicture(png);
  ASSERT_TRUE(samePng);
  EXPECT_EQ(samePng->m_width, 64);
  EXPECT_EQ(samePng->m_height, 24);
  EXPECT_EQ(samePng->m_pixels, picture.m_pixels);

  const auto sameJpeg = ReadPicture(jpeg);
  ASSERT_TRUE(sameJpeg);
  ASSERT_EQ(sameJpeg->m_pixels.size(), picture.m_pixels.size());
  for (size_t i = 0; i < picture.m_pixels.size(); i += 4) {
    ASSERT_NEAR(sameJpeg->m_pixels[i], picture.m_pixels[i], 60) << i;
    ASSERT_EQ(sameJpeg->m_pixels[i + 3], 255);
  }

  for (Buffer file : {png, jpeg}) {
    EXPECT_TRUE(ReadPicture(file, 64 * 24));
    EXPECT_FALSE(ReadPicture(file, 64 * 24 - 1));
    EXPECT_FALSE(ReadPicture(Bytes(file).first(file.size() / 2)));
    // Changes the header, so that the picture has 65,000 × 65,000 pixels, which would need 17 GB of memory.
    const Buffer claim = {0xFD, 0xE8}, wideClaim = {0, 0, 0xFD, 0xE8};
    if (file[0] == 0x89) {
      std::ranges::copy(wideClaim, file.begin() + 16);
      std::ranges::copy(wideClaim, file.begin() + 20);
      const uint32_t sum = Crc32::Get(TextOf(Bytes(file).subspan(12, 17)));
      for (int i = 0; i < 4; ++i) file[29 + size_t(i)] = uint8_t(sum >> (24 - 8 * i));
    } else {
      const auto frame = std::ranges::search(file, Buffer{0xFF, 0xC0}).begin();
      std::ranges::copy(claim, frame + 5);
      std::ranges::copy(claim, frame + 7);
    }
    EXPECT_FALSE(ReadPicture(file));
  }
  EXPECT_FALSE(ReadPicture({}));
  EXPECT_TRUE(WritePng({}).empty());
  EXPECT_TRUE(WriteJpeg({4, 4, Buffer(3)}).empty());
}

}  // namespace
}  // namespace Engine
