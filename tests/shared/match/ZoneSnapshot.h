#pragma once
#include "shared/match/arena/ControlZone.h"

/// Sets the state of a control zone as a snapshot from the server does.
inline void TellZone(Zanter::ControlZone& zone, Zanter::ControlZoneMessageData state, bool isHeld = false) {
  state.m_IsActive = true;
  state.m_ZoneIsCaptured = isHeld || state.m_CurrentState == Zanter::ZoneStates::Captured;
  Zanter::ZanterPacketWriter writer(10);
  state.Serialize(writer);
  Zanter::ZanterPacketReader reader(10);
  reader.Unpack(writer.Pack());
  zone.NetworkedProperties().CreateStateSerializer()->Serialize(reader, 1);
}
