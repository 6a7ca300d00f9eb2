// Assets with a single handle, for callers that can only pass a reference, such as the events of animation clips.
#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "client/game/audio/core/SoundHandles.h"
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Sound {

/// The generator writes one asset for each sound: `Sounds/Events/Sword_Swing`.
struct SoundEventData : Asset {
  SoundEvent m_Event;
  static void Describe(Schema<SoundEventData>& schema) { schema.Fields<&SoundEventData::m_Event>(); }
};

struct SoundRtpcData : Asset {
  SoundRTPC m_RTPC;
  static void Describe(Schema<SoundRtpcData>& schema) { schema.Fields<&SoundRtpcData::m_RTPC>(); }
};

struct SoundSwitchData : Asset {
  SoundSwitch m_Switch;
  static void Describe(Schema<SoundSwitchData>& schema) { schema.Fields<&SoundSwitchData::m_Switch>(); }
};

struct SoundStateData : Asset {
  SoundState m_State;
  static void Describe(Schema<SoundStateData>& schema) { schema.Fields<&SoundStateData::m_State>(); }
};

}  // namespace Tessaryn::Sound
