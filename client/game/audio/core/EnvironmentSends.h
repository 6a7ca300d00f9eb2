#pragma once
#include "engine/sound/Sounds.h"

namespace Tessaryn::Sound {

/// Calculates the reverb of the listener's surroundings in each frame. Inside a room, only the room's reverb is used.
/// Outside, each ambient zone gets its share, and the main bus gets the rest.
class EnvironmentSends {
public:
  EnvironmentSends();

  /// Adds a zone for this frame. The amounts of zones with the same bus are added.
  void AddZone(uint32_t bus, float amount);
  void SetMain(uint32_t bus) { m_current.m_main = bus; }
  /// Returns whether the sends have changed. `roomBus` is 0 if the listener isn't in a room with a bus. Each frame is
  /// only compared with the previous one, so a very slow change has no effect.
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
