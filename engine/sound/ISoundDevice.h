#pragma once
#include "engine/math/Vec3.h"

#include <array>
#include <cstdint>
#include <string>

namespace Engine {

struct Recording;
struct SoundBus;

/// Makes sounds heard. It decides nothing: `Sounds` tells what plays, how loud and until when, and goes on in the same
/// way without any device.
class ISoundDevice {
public:
  virtual ~ISoundDevice() = default;

  /// How many sounds can be heard at once.
  static constexpr size_t MostVoices = 56;

  struct Send {
    const SoundBus* m_bus = nullptr;
    float m_amount = 0;
    bool operator==(const Send&) const = default;
  };
  struct Voice {
    Vec3 m_at;
    bool m_isPlaced = false;          // else it is the same everywhere
    float m_volume = 1, m_pitch = 1;  // distance included
    bool m_loops = false;
    std::array<Send, 4> m_sends;
  };
  /// From so many seconds into the file.
  virtual void Start(uint32_t id, const std::string& file, const Voice& voice, float from) = 0;
  virtual void Change(uint32_t id, const Voice& voice) = 0;
  /// Lets it ring out, or cuts it off.
  virtual void End(uint32_t id, bool cutsOff) = 0;
  virtual void SetListener(Vec3 at, Vec3 front, Vec3 top) = 0;

  /// Keeps a file in memory until it is dropped as often. Whoever has read it already hands it in.
  virtual void Keep(const std::string& file, const Recording* read = nullptr) = 0;
  virtual void Drop(const std::string& file) = 0;
};

}  // namespace Engine
