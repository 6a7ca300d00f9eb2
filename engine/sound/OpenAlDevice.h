#pragma once
#include "engine/sound/ISoundDevice.h"

#include <array>
#include <map>
#include <memory>
#include <vector>

struct ALCdevice_struct;
struct ALCcontext_struct;

namespace Engine {

class Content;
class LongRecording;
class SoundStream;

/// Plays WAV files on the machine's speakers: short ones from memory, long ones from their file. A process has one
/// at a time.
class OpenAlDevice : public ISoundDevice {
public:
  /// Throws when there is no way to be heard.
  enum class Output : uint8_t { Speakers, Memory };
  explicit OpenAlDevice(const Content& content, Output output = Output::Speakers);
  ~OpenAlDevice() override;

  /// What is heard next, for a device that plays into memory: left and right by turns.
  static constexpr int Rate = 44100;
  std::vector<int16_t> Render(float seconds);

  void Start(uint32_t id, const std::string& file, const Voice& voice, float from) override;
  void Change(uint32_t id, const Voice& voice) override;
  void End(uint32_t id, bool cutsOff) override;
  void SetListener(Vec3 at, Vec3 front, Vec3 top) override;
  void Keep(const std::string& file, const Recording* read = nullptr) override;
  void Drop(const std::string& file) override;

private:
  /// A recording in OpenAL's memory.
  struct Loaded {
    uint32_t m_buffer = 0;
    explicit Loaded(uint32_t buffer) : m_buffer(buffer) {}
    Loaded(const Loaded&) = delete;
    ~Loaded();
  };
  struct File {
    // One of the two. With neither it couldn't be read, and nobody needs to hear of it again.
    std::shared_ptr<Loaded> m_loaded;
    std::shared_ptr<LongRecording> m_long;
    int m_keepers = 0;
  };
  /// One of the sounds that can be heard at once.
  struct Slot {
    uint32_t m_source = 0;
    uint32_t m_id = 0;  // 0: free, or ringing out
    std::shared_ptr<Loaded> m_playing;
    std::unique_ptr<SoundStream> m_stream;  // in its place
    std::array<Send, 4> m_sends;
  };

  File& Load(const std::string& file, const Recording* read = nullptr);
  /// Made at its first use.
  uint32_t EffectSlotOf(const SoundBus& bus);
  Slot* Find(uint32_t id);
  Slot* FindFree();
  static bool IsPlaying(const Slot& slot);
  void Silence(Slot& slot);
  std::unique_ptr<SoundStream> TakeStream();
  void Apply(Slot& slot, const Voice& voice);

  const Content& m_content;
  ALCdevice_struct* m_device = nullptr;
  ALCcontext_struct* m_context = nullptr;
  std::map<std::string, File> m_files;
  std::array<Slot, MostVoices + 8> m_slots;  // the others ring out
  std::vector<std::unique_ptr<SoundStream>> m_freeStreams;
  std::map<const SoundBus*, uint32_t> m_effectSlots;
  uint32_t m_sendFilter = 0;
  float m_momentsOwed = 0;  // by Render, less than one
};

}  // namespace Engine
