#pragma once
#include "engine/sound/Recording.h"

#include <array>
#include <memory>
#include <string>

namespace Engine {

/// An open WAV file that is too long to be kept in memory, such as music or ambience.
class LongRecording {
public:
  static constexpr size_t MinBytes = 256 << 10;
  /// Returns null if the file is missing, shorter than MinBytes, or not an uncompressed recording with 16 bits.
  static std::shared_ptr<LongRecording> Open(const std::string& path);

  explicit LongRecording(int file) : m_file(file) {}
  LongRecording(const LongRecording&) = delete;
  ~LongRecording();

  const Recording::Layout& GetLayout() const { return m_layout; }
  /// Reads samples from this position, in bytes. Returns the number of bytes read, 0 at the end.
  size_t Read(size_t position, std::span<uint8_t> to) const;

private:
  const int m_file;
  Recording::Layout m_layout;
};

/// Feeds a long recording to an OpenAL source in pieces, more than a second ahead of playback. Can be reused for other
/// sounds.
class SoundStream {
public:
  SoundStream();
  SoundStream(const SoundStream&) = delete;
  ~SoundStream();

  /// Prepares a recording to play from `from` seconds on. The source must be stopped and empty. Playback starts with
  /// the first Feed.
  void Begin(uint32_t source, std::shared_ptr<const LongRecording> recording, float from);
  /// Refills the pieces that have been played. Restarts a source that ran out of data during a long frame.
  void Feed(bool loops);
  /// True if the source may hold data from beyond the end of the current round of a loop.
  bool HasLooped() const { return m_hasLooped; }

private:
  bool QueuePiece(bool loops);

  std::array<uint32_t, 4> m_buffers;  // used in rotation
  size_t m_queued = 0, m_played = 0;  // number of pieces since Begin
  uint32_t m_source = 0;
  std::shared_ptr<const LongRecording> m_recording;
  size_t m_position = 0;  // position of the next piece, in bytes
  bool m_hasLooped = false;
};

}  // namespace Engine
