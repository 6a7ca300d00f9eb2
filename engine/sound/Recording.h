#pragma once
#include "engine/data/Bytes.h"

#include <optional>

namespace Engine {

class Content;

/// Recorded sound: 16-bit samples, interleaved by channel.
struct Recording {
  int m_rate = 44100;  // sample frames per second
  int m_channels = 1;
  std::vector<int16_t> m_samples;

  /// Returns the length in seconds.
  float Length() const { return float(m_samples.size()) / float(m_rate * m_channels); }

  /// The format of a `.wav` file, and where its samples are.
  struct Layout {
    int m_rate = 0, m_channels = 0, m_bits = 0;
    size_t m_begin = 0, m_size = 0;  // position and size of the samples in bytes; a truncated file ends earlier
    size_t FrameSize() const { return size_t(m_channels * m_bits / 8); }
  };
  /// Reads the layout from the beginning of a file. Returns nullopt for the same files as Read.
  static std::optional<Layout> ReadLayout(Bytes bytes);

  /// Returns the recording as the content of a `.wav` file.
  Buffer Write() const;
  /// Returns nullopt unless the file is an uncompressed recording with one or two channels of 8 or 16 bits.
  static std::optional<Recording> Read(Bytes bytes);
  /// Loads a content file. `path` has no extension. Thread-safe.
  static std::optional<Recording> Load(const Content& content, const std::string& path);
};

}  // namespace Engine
