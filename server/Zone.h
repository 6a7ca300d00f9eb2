#pragma once
#include "shared/match/arena/ControlZone.h"

namespace Zanter {
struct SpawnInfoMessageData;
}

namespace Zanter::Server {

/// A control zone in play. Who stands in it decides who gets it; how far that has come lies in its state, as clients
/// hear of it.
class Zone {
public:
  static constexpr uint8_t Nobody = 255;

  explicit Zone(ControlZone& zone);

  void Play(float seconds);
  /// True when it is worth something to its owner: every few seconds.
  bool IsScoreTickDue(float seconds);

  const ControlZone& Rules() const { return m_rules; }
  ControlZoneMessageData& State() { return m_state; }
  const ControlZoneMessageData& State() const { return m_state; }
  uint8_t Owner() const { return m_state.m_TeamOwner; }

  std::vector<const SpawnInfoMessageData*> m_inside;  // who stands in it

private:
  ZoneStates NextState(uint8_t team, bool isShared) const;
  void Advance(uint8_t team, float share);

  const ControlZone& m_rules;
  ControlZoneMessageData& m_state;
  float m_abandoned = 0;  // seconds since somebody was about to capture it
};

}  // namespace Zanter::Server
