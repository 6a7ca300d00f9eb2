#pragma once
#include "engine/math/Vec3.h"

#include <cstdint>
#include <string>

namespace Engine {

/// Makes sounds heard. It decides nothing: `Sounds` tells what plays, how loud and until when, and goes on in the same
/// way without any device.
class ISoundDevice {
public:
  virtual ~ISoundDevice() = default;

  struct Voice {
    Vec3 m_at;
    float m_reach = 0;  // 0: the same everywhere
    float m_volume = 1, m_pitch = 1;
    bool m_loops = false, m_isPaused = false;
  };
  virtual void Start(uint32_t id, const std::string& file, const Voice& voice) = 0;
  virtual void Change(uint32_t id, const Voice& voice) = 0;
  /// Lets it ring out, or cuts it off.
  virtual void End(uint32_t id, bool cutsOff) = 0;
  virtual void SetListener(Vec3 at, Vec3 front, Vec3 top) = 0;

  /// Keeps a file in memory until it is dropped as often.
  virtual void Keep(const std::string& file) = 0;
  virtual void Drop(const std::string& file) = 0;
};

}  // namespace Engine
