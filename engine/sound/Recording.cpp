#include "engine/sound/Recording.h"

#include "engine/content/Content.h"

#include <algorithm>

namespace Engine {
namespace {

uint32_t NumberAt(Bytes bytes, size_t place, int size) {
  uint32_t number = 0;
  for (int i = size; i-- > 0;) number = number << 8 | bytes[place + size_t(i)];
  return number;
}

void Add(Buffer& to, std::string_view text) {
  for (const char letter : text) to.push_back(uint8_t(letter));
}
void Add(Buffer& to, uint32_t number, int size) {
  for (int i = 0; i < size; ++i) to.push_back(uint8_t(number >> 8 * i));
}

}  // namespace

Buffer Recording::Write() const {
  const auto size = uint32_t(m_samples.size() * 2), rate = uint32_t(m_rate), channels = uint32_t(m_channels);
  Buffer file;
  file.reserve(44 + size);
  Add(file, "RIFF");
  Add(file, 36 + size, 4);
  Add(file, "WAVEfmt ");
  Add(file, 16, 4);
  Add(file, 1, 2);  // plain numbers
  Add(file, channels, 2);
  Add(file, rate, 4);
  Add(file, rate * channels * 2, 4);
  Add(file, channels * 2, 2);
  Add(file, 16, 2);
  Add(file, "data");
  Add(file, size, 4);
  for (const int16_t sample : m_samples) Add(file, uint16_t(sample), 2);
  return file;
}

std::optional<Recording> Recording::Load(const Content& content, const std::string& path) {
  const std::optional<std::string> file = content.LoadText(path + ".wav");
  return file ? Read(BytesOf(*file)) : std::nullopt;
}

std::optional<Recording> Recording::Read(Bytes bytes) {
  if (bytes.size() < 12 || TextOf(bytes.first(4)) != "RIFF" || TextOf(bytes.subspan(8, 4)) != "WAVE") return {};
  bytes = bytes.subspan(12);
  Recording recording{.m_rate = 0};
  uint32_t bits = 0;
  while (bytes.size() >= 8) {
    const std::string_view name = TextOf(bytes.first(4));
    const size_t size = NumberAt(bytes, 4, 4);
    bytes = bytes.subspan(8);
    const Bytes piece = bytes.first(std::min(size, bytes.size()));
    if (name == "fmt ") {
      if (piece.size() < 16 || NumberAt(piece, 0, 2) != 1) return {};
      recording.m_channels = int(NumberAt(piece, 2, 2));
      recording.m_rate = int(NumberAt(piece, 4, 4));
      bits = NumberAt(piece, 14, 2);
    } else if (name == "data") {
      const bool isPlain = (bits == 8 || bits == 16) && (recording.m_channels == 1 || recording.m_channels == 2) &&
                           recording.m_rate > 0 && recording.m_rate <= 192000;
      if (!isPlain) return {};
      const size_t moments = piece.size() / (bits / 8) / size_t(recording.m_channels);
      recording.m_samples.resize(moments * size_t(recording.m_channels));
      for (size_t i = 0; i < recording.m_samples.size(); ++i) {
        recording.m_samples[i] =
            bits == 8 ? int16_t((piece[i] - 128) * 256) : int16_t(uint16_t(NumberAt(piece, i * 2, 2)));
      }
      return recording;
    }
    bytes = bytes.subspan(std::min(size + size % 2, bytes.size()));
  }
  return {};
}

}  // namespace Engine
