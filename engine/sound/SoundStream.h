#pragma once
#include "engine/sound/Recording.h"

#include <array>
#include <memory>
#include <string>

namespace Engine {

/// An open WAV file that is too long to be kept in memory: music, ambience, the crowd.
class LongRecording {
public:
  static constexpr size_t LeastBytes = 256 << 10;
  /// None when the file is shorter, or isn't a plain recording with 16 bits.
  static std::shared_ptr<LongRecording> Open(const std::string& path);

  explicit LongRecording(int file) : m_file(file) {}
  LongRecording(const LongRecording&) = delete;
  ~LongRecording();

  const Recording::Layout& GetLayout() const { return m_layout; }
  /// Samples from a place on, both counted in bytes. Gives how many there were: 0 at the end.
  size_t Read(size_t place, std::span<uint8_t> to) const;

private:
  const int m_file;
  Recording::Layout m_layout;
};

/// Hands a long recording to one of OpenAL's sources piece by piece, a good second ahead of what is heard. It serves
/// one sound after the other.
class SoundStream {
public:
  SoundStream();
  SoundStream(const SoundStream&) = delete;
  ~SoundStream();

  /// The source must be stopped and empty. It plays with the first Feed.
  void Begin(uint32_t source, std::shared_ptr<const LongRecording> recording, float from);
  /// Replaces the pieces that have been heard. A source that ran dry while a frame was held up plays on.
  void Feed(bool loops);
  /// Whether the source may have been given more than the sound's last round.
  bool HasLooped() const { return m_hasLooped; }

private:
  bool QueuePiece(bool loops);

  std::array<uint32_t, 4> m_buffers;  // used in turns
  size_t m_queued = 0, m_heard = 0;   // pieces since Begin
  uint32_t m_source = 0;
  std::shared_ptr<const LongRecording> m_recording;
  size_t m_place = 0;  // of the next piece, in bytes
  bool m_hasLooped = false;
};

}  // namespace Engine
