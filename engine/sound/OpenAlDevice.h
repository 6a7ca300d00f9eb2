#pragma once
#include "engine/sound/ISoundDevice.h"

#include <array>
#include <map>
#include <memory>
#include <vector>

namespace Engine {

class Content;
class LongRecording;
class SoundStream;

/// Plays WAV files on the machine's speakers: short ones from memory, long ones streamed from their file. Create only
/// one at a time in a process.
class OpenAlDevice : public ISoundDevice {
public:
  /// Where the sound goes. The constructor throws if there is no usable sound device.
  enum class Output : uint8_t { Speakers, Memory };
  explicit OpenAlDevice(const Content& content, Output output = Output::Speakers);
  ~OpenAlDevice() override;

  /// Returns the next `seconds` of sound, with left and right samples alternating. Only for Output::Memory.
  static constexpr int Rate = 44100;
  std::vector<int16_t> Render(float seconds);

  void Start(uint32_t id, const std::string& file, const Voice& voice, float from) override;
  void Change(uint32_t id, const Voice& voice) override;
  void End(uint32_t id, bool cutsOff) override;
  void SetListener(Vec3 at, Vec3 forward, Vec3 up) override;
  void Retain(const std::string& file, const Recording* read = nullptr) override;
  void Release(const std::string& file) override;

private:
  /// OpenAL's device and context. The names of their types differ between versions of its header.
  struct Connection;
  /// A recording in an OpenAL buffer.
  struct Loaded {
    uint32_t m_buffer = 0;
    explicit Loaded(uint32_t buffer) : m_buffer(buffer) {}
    Loaded(const Loaded&) = delete;
    ~Loaded();
  };
  struct File {
    // Only one of these is set. If both are null, the file couldn't be read, which has already been logged.
    std::shared_ptr<Loaded> m_loaded;
    std::shared_ptr<LongRecording> m_long;
    int m_users = 0;
  };
  /// An OpenAL source, which plays one sound at a time.
  struct Slot {
    uint32_t m_source = 0;
    uint32_t m_id = 0;  // 0: free, or playing the rest of an ended sound
    std::shared_ptr<Loaded> m_playing;
    std::unique_ptr<SoundStream> m_stream;  // set instead of m_playing for a long recording
    std::array<Send, 4> m_sends;
    float m_brightness = 1;
  };

  File& Load(const std::string& file, const Recording* read = nullptr);
  /// Returns the OpenAL effect slot for a bus, which is created at its first use.
  uint32_t EffectSlotOf(const SoundBus& bus);
  Slot* Find(uint32_t id);
  Slot* FindFree();
  static bool IsPlaying(const Slot& slot);
  void Stop(Slot& slot);
  std::unique_ptr<SoundStream> TakeStream();
  void Apply(Slot& slot, const Voice& voice);

  const Content& m_content;
  const std::unique_ptr<Connection> m_connection;  // closed last, after everything that was created in its context
  std::map<std::string, File> m_files;
  std::array<Slot, MaxVoices + 8> m_slots;  // the 8 extra ones play the rest of ended sounds
  std::vector<std::unique_ptr<SoundStream>> m_freeStreams;
  std::map<const SoundBus*, uint32_t> m_effectSlots;
  uint32_t m_sendFilter = 0, m_directFilter = 0;
  float m_framesOwed = 0;  // fraction of a sample frame that Render hasn't returned yet
};

}  // namespace Engine
