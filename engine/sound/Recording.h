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

  /// The form of `.wav` files.
  Buffer Write() const;
  /// None when it isn't a plain recording of one or two channels with 8 or 16 bits.
  static std::optional<Recording> Read(Bytes bytes);
  /// By its path without ending. Any thread.
  static std::optional<Recording> Load(const Content& content, const std::string& path);
};

}  // namespace Engine
