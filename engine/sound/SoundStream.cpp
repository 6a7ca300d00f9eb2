#include "engine/sound/SoundStream.h"

#include <AL/al.h>

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>

namespace Engine {

std::shared_ptr<LongRecording> LongRecording::Open(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return nullptr;
  auto recording = std::make_shared<LongRecording>(file);
  std::array<uint8_t, 1024> head;
  const off_t size = lseek(file, 0, SEEK_END);
  if (size < off_t(MinBytes) || pread(file, head.data(), head.size(), 0) != ssize_t(head.size())) return nullptr;
  std::optional<Recording::Layout> layout = Recording::ReadLayout(head);
  if (!layout || layout->m_bits != 16) return nullptr;
  layout->m_size = std::min(layout->m_size, size_t(size) - layout->m_begin);
  recording->m_layout = *layout;
  posix_fadvise(file, 0, 0, POSIX_FADV_WILLNEED);  // reads the file in advance, so that no frame waits for the disk
  return recording;
}

LongRecording::~LongRecording() { close(m_file); }

size_t LongRecording::Read(size_t position, std::span<uint8_t> to) const {
  if (position >= m_layout.m_size) return 0;
  const ssize_t read =
      pread(m_file, to.data(), std::min(to.size(), m_layout.m_size - position), off_t(m_layout.m_begin + position));
  return read > 0 ? size_t(read) - size_t(read) % m_layout.FrameSize() : 0;
}

SoundStream::SoundStream() { alGenBuffers(ALsizei(m_buffers.size()), m_buffers.data()); }
SoundStream::~SoundStream() { alDeleteBuffers(ALsizei(m_buffers.size()), m_buffers.data()); }

void SoundStream::Begin(uint32_t source, std::shared_ptr<const LongRecording> recording, float from) {
  const Recording::Layout& layout = recording->GetLayout();
  m_position = size_t(from * float(layout.m_rate)) * layout.FrameSize();
  if (m_position > 0) {  // OpenAL fades in a sound that begins after its first sample, which avoids a click
    m_position -= layout.FrameSize();
    alSourcei(source, AL_SAMPLE_OFFSET, 1);
  }
  m_source = source;
  m_recording = std::move(recording);
  m_queued = m_played = 0;
  m_hasLooped = false;
}

void SoundStream::Feed(bool loops) {
  ALint state = AL_STOPPED, played = 0;
  // Queried first: if the source stops after this, the next call notices it.
  alGetSourcei(m_source, AL_SOURCE_STATE, &state);
  alGetSourcei(m_source, AL_BUFFERS_PROCESSED, &played);
  decltype(m_buffers) free;
  if (played > 0) alSourceUnqueueBuffers(m_source, played, free.data());
  m_played += size_t(played);
  while (m_queued - m_played < m_buffers.size() && QueuePiece(loops)) ++m_queued;
  if (state != AL_PLAYING && m_queued > m_played) alSourcePlay(m_source);
}

bool SoundStream::QueuePiece(bool loops) {
  std::array<uint8_t, 64 << 10> piece;
  size_t size = m_recording->Read(m_position, piece);
  if (size == 0 && loops) {
    m_hasLooped = true;
    size = m_recording->Read(m_position = 0, piece);
  }
  if (size == 0) return false;
  m_position += size;
  const Recording::Layout& layout = m_recording->GetLayout();
  const ALuint buffer = m_buffers[m_queued % m_buffers.size()];
  alBufferData(buffer, layout.m_channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, piece.data(), ALsizei(size),
               layout.m_rate);
  alSourceQueueBuffers(m_source, 1, &buffer);
  return true;
}

}  // namespace Engine
