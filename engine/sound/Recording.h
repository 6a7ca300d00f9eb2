#pragma once
#include "engine/data/Bytes.h"

#include <optional>

namespace Engine {

class Content;

/// Recorded sound: 16-bit samples, those of one moment side by side.
struct Recording {
  int m_rate = 44100;  // moments in a second
  int m_channels = 1;
  std::vector<int16_t> m_samples;

  float Length() const { return float(m_samples.size()) / float(m_rate * m_channels); }

  /// What a `.wav` file holds, and where.
  struct Layout {
    int m_rate = 0, m_channels = 0, m_bits = 0;
    size_t m_begin = 0, m_size = 0;  // of the samples, in bytes. The file may end before they do
    size_t MomentSize() const { return size_t(m_channels * m_bits / 8); }
  };
  /// From the beginning of the file. None as for Read.
  static std::optional<Layout> Measure(Bytes bytes);

  /// The form of `.wav` files.
  Buffer Write() const;
  /// None when it isn't a plain recording of one or two channels with 8 or 16 bits.
  static std::optional<Recording> Read(Bytes bytes);
  /// By its path without ending. Any thread.
  static std::optional<Recording> Load(const Content& content, const std::string& path);
};

}  // namespace Engine
