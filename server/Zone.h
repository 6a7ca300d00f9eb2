#pragma once
#include "shared/match/arena/ControlZone.h"

namespace Zanter {
struct SpawnInfoMessageData;
}

namespace Zanter::Server {

/// A control zone during a match. The skaters inside it decide which team captures it. Its progress is stored in the
/// state that is sent to clients.
class Zone {
public:
  static constexpr uint8_t Nobody = 255;

  explicit Zone(ControlZone& zone);

  void Tick(float seconds);
  /// Returns true every few seconds, when the zone earns something for its owner.
  bool IsScoreTickDue(float seconds);

  const ControlZone& Rules() const { return m_rules; }
  ControlZoneMessageData& State() { return m_state; }
  const ControlZoneMessageData& State() const { return m_state; }
  uint8_t Owner() const { return m_state.m_TeamOwner; }

  std::vector<const SpawnInfoMessageData*> m_inside;  // the skaters in the zone

private:
  ZoneStates NextState(uint8_t team, bool isShared) const;
  void Advance(uint8_t team, float share);

  const ControlZone& m_rules;
  ControlZoneMessageData& m_state;
  float m_abandoned = 0;  // seconds since the last skater left during a capture
};

}  // namespace Zanter::Server
