#include "engine/sound/Recording.h"

#include "engine/content/Content.h"

#include <algorithm>

namespace Engine {
namespace {

uint32_t NumberAt(Bytes bytes, size_t position, int size) {
  uint32_t number = 0;
  for (int i = size; i-- > 0;) number = number << 8 | bytes[position + size_t(i)];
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
  Add(file, 1, 2);  // PCM format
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

std::optional<Recording::Layout> Recording::ReadLayout(Bytes file) {
  if (file.size() < 12 || TextOf(file.first(4)) != "RIFF" || TextOf(file.subspan(8, 4)) != "WAVE") return {};
  Bytes bytes = file.subspan(12);
  Layout layout;
  while (bytes.size() >= 8) {
    const std::string_view name = TextOf(bytes.first(4));
    const size_t size = NumberAt(bytes, 4, 4);
    bytes = bytes.subspan(8);
    if (name == "fmt ") {
      if (std::min(size, bytes.size()) < 16 || NumberAt(bytes, 0, 2) != 1) return {};
      layout = {int(NumberAt(bytes, 4, 4)), int(NumberAt(bytes, 2, 2)), int(NumberAt(bytes, 14, 2))};
    } else if (name == "data") {
      layout.m_begin = file.size() - bytes.size();
      layout.m_size = size;
      const bool isPlain = (layout.m_bits == 8 || layout.m_bits == 16) &&
                           (layout.m_channels == 1 || layout.m_channels == 2) && layout.m_rate > 0 &&
                           layout.m_rate <= 192000;
      return isPlain ? std::optional(layout) : std::nullopt;
    }
    bytes = bytes.subspan(std::min(size + size % 2, bytes.size()));
  }
  return {};
}

std::optional<Recording> Recording::Read(Bytes bytes) {
  const std::optional<Layout> layout = ReadLayout(bytes);
  if (!layout) return {};
  const Bytes samples = bytes.subspan(layout->m_begin);
  const size_t frames = std::min(layout->m_size, samples.size()) / layout->FrameSize();
  Recording recording{layout->m_rate, layout->m_channels, std::vector<int16_t>(frames * size_t(layout->m_channels))};
  for (size_t i = 0; i < recording.m_samples.size(); ++i) {
    recording.m_samples[i] =
        layout->m_bits == 8 ? int16_t((samples[i] - 128) * 256) : int16_t(uint16_t(NumberAt(samples, i * 2, 2)));
  }
  return recording;
}

}  // namespace Engine
