#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Curve.h"
#include "engine/sound/SoundId.h"

#include <vector>

namespace Engine {

/// One recording of a sound. With a group it is played only while that switch, or else that state, has the value.
struct SoundTake {
  std::string m_file;  // a WAV file without its ending, "Sounds/jump"; none: silence
  float m_length = 0;  // seconds
  std::string m_group, m_value;

  static void Describe(Schema<SoundTake>&);
};

/// A moment within a sound that somebody waits for.
struct SoundMarker {
  std::string m_name;
  float m_time = 0;  // seconds

  static void Describe(Schema<SoundMarker>&);
};

/// What can be posted. Each time one of its takes is chosen by chance.
struct SoundDefinition {
  std::string m_name;
  float m_volume = 1, m_pitch = 1;
  float m_reach = 0;  // metres from which on it isn't heard; 0: it is the same everywhere
  bool m_loops = false;
  bool m_isDry = false;              // goes to no bus: music, menus
  int m_most = 0;                    // at once, on all nodes together; further posts are refused. 0: no limit
  std::vector<std::string> m_stops;  // sounds on the same node that it ends, perhaps its own earlier posts
  int m_stopFadeMs = 100;
  std::vector<std::string> m_parameters;  // those that change it
  std::vector<SoundTake> m_takes;
  std::vector<SoundMarker> m_markers;  // in the order of their times

  static void Describe(Schema<SoundDefinition>&);
};

/// A number that the game sets, and what it does to sounds. A curve without keys changes nothing.
struct SoundParameter {
  std::string m_name;
  float m_value = 0;        // until it is set
  Curve m_volume, m_pitch;  // factors

  static void Describe(Schema<SoundParameter>&);
};

/// A reverb to which sounds are sent.
struct SoundBus {
  std::string m_name;
  float m_volume = 0.3f;      // 0 to 1
  float m_decay = 1.5f;       // seconds until it is 60 dB down
  float m_brightness = 0.8f;  // how long high tones last, compared with that
  float m_delay = 0.02f;      // seconds until the first reflections, at most 0.3

  static void Describe(Schema<SoundBus>&);
};

/// A table of sounds. All banks below `Sounds/` are known from the start; loading one only brings its recordings into
/// memory, so that the first post needn't wait for a file.
///
///     { "type": "SoundBank",
///       "parameters": [ { "name": "Volume_SFX", "value": 100, "volume": [[0, 0, 0, 0.01], [100, 1, 0.01, 0]] } ],
///       "sounds": [ { "name": "Jump", "reach": 40, "parameters": ["Volume_SFX"],
///                     "takes": [ { "file": "Sounds/jump", "length": 0.4 } ] } ] }
class SoundBank : public Asset {
public:
  bool m_isPackaged = false;  // while it isn't loaded, its sounds take their time in silence
  std::vector<SoundParameter> m_parameters;
  std::vector<SoundBus> m_buses;
  std::vector<SoundDefinition> m_sounds;

  static void Describe(Schema<SoundBank>&);
};

class Types;
void AddSoundTypes(Types& types);

}  // namespace Engine
