#pragma once
#include "engine/math/Vec3.h"

#include <array>
#include <cstdint>
#include <string>

namespace Engine {

struct Recording;
struct SoundBus;

/// Makes sounds audible. `Sounds` decides what plays, how loud and for how long, and works in the same way without a
/// device.
class ISoundDevice {
public:
  virtual ~ISoundDevice() = default;

  /// Number of sounds that can be heard at the same time.
  static constexpr size_t MaxVoices = 56;

  struct Send {
    const SoundBus* m_bus = nullptr;
    float m_amount = 0;
    bool operator==(const Send&) const = default;
  };
  struct Voice {
    Vec3 m_at;
    bool m_isSpatial = false;         // false: equally loud everywhere
    float m_volume = 1, m_pitch = 1;  // the volume already includes the distance
    float m_brightness = 1;           // share of the high frequencies that is left; reverb keeps them
    bool m_loops = false;
    std::array<Send, 4> m_sends;
  };
  /// Plays a file from `from` seconds on. `id` is the PlayingId of the sound.
  virtual void Start(uint32_t id, const std::string& file, const Voice& voice, float from) = 0;
  virtual void Change(uint32_t id, const Voice& voice) = 0;
  /// Ends a sound immediately if `cutsOff` is true. Otherwise the rest of the recording still plays.
  virtual void End(uint32_t id, bool cutsOff) = 0;
  virtual void SetListener(Vec3 at, Vec3 forward, Vec3 up) = 0;

  /// Keeps a file in memory until Release has been called as often as Retain. `read` is its content if the caller has
  /// already read it, else null.
  virtual void Retain(const std::string& file, const Recording* read = nullptr) = 0;
  virtual void Release(const std::string& file) = 0;
};

}  // namespace Engine
