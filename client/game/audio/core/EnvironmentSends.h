#pragma once
#include "engine/sound/Sounds.h"

namespace Tessaryn::Sound {

/// Works out the reverb of the listener's surroundings, frame by frame. A room has it all. Outside of rooms, ambient
/// zones take their shares, and the main bus gets what is left.
class EnvironmentSends {
public:
  EnvironmentSends();

  /// For this frame. Zones that share a bus add up.
  void AddZone(uint32_t bus, float amount);
  void SetMain(uint32_t bus) { m_current.m_main = bus; }
  /// Returns whether the sends have changed. Each frame is compared with the one before, so an amount that creeps
  /// slowly enough changes nothing. 0: the listener is in no room with a bus.
  bool EndFrame(uint32_t roomBus);
  std::span<const Engine::SoundSend> Sends() const { return m_sends; }

private:
  struct Frame {
    uint32_t m_room = 0, m_main = 0;
    std::vector<Engine::SoundSend> m_zones;
  };
  bool HasChanged() const;
  void Build();

  Frame m_current, m_previous;
  std::vector<Engine::SoundSend> m_sends;
};

}  // namespace Tessaryn::Sound
