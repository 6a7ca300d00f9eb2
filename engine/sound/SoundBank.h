#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Curve.h"
#include "engine/sound/SoundId.h"

#include <vector>

namespace Engine {

/// One recording of a sound. If m_group is set, it is played only while that switch or state has the value m_value.
struct SoundTake {
  std::string m_file;  // a WAV file without its extension, "Sounds/jump"; empty: silence
  float m_length = 0;  // seconds
  std::string m_group, m_value;

  static void Describe(Schema<SoundTake>&);
};

/// A named moment within a sound. Sounds::m_markerReached is raised when it is reached.
struct SoundMarker {
  std::string m_name;
  float m_time = 0;  // seconds

  static void Describe(Schema<SoundMarker>&);
};

/// A sound that Sounds::Post can play. Each post plays one of its takes, chosen at random.
struct SoundDefinition {
  std::string m_name;
  float m_volume = 1, m_pitch = 1;
  float m_maxDistance = 0;  // distance in metres beyond which the sound is inaudible; 0: equally loud everywhere
  bool m_loops = false;
  bool m_isDry = false;  // isn't sent to any bus, as for music and menus
  // How many may play at the same time, on all nodes together. Further posts are refused. 0: no limit.
  int m_maxInstances = 0;
  // Sounds on the same node that a post of this one ends. May include the sound itself.
  std::vector<std::string> m_stops;
  int m_stopFadeMs = 100;
  std::vector<std::string> m_parameters;  // names of the parameters that affect the sound
  std::vector<SoundTake> m_takes;
  std::vector<SoundMarker> m_markers;  // sorted by time

  static void Describe(Schema<SoundDefinition>&);
};

/// A number that the game sets, and its effect on sounds. An empty curve has no effect.
struct SoundParameter {
  std::string m_name;
  float m_value = 0;  // default
  // Factors for a sound's volume, pitch and high frequencies, depending on the value of the parameter.
  Curve m_volume, m_pitch, m_brightness;

  static void Describe(Schema<SoundParameter>&);
};

/// The initial value of a switch or state, see SoundTake::m_group. Without one, takes of this group aren't played until
/// the game sets a value.
struct SoundDefault {
  std::string m_group, m_value;

  static void Describe(Schema<SoundDefault>&);
};

/// A reverb to which sounds are sent.
struct SoundBus {
  std::string m_name;
  float m_volume = 0.3f;      // 0 to 1
  float m_decay = 1.5f;       // seconds until the reverb has faded by 60 dB
  float m_brightness = 0.8f;  // decay time of high frequencies, relative to m_decay
  float m_delay = 0.02f;      // seconds until the first reflections, at most 0.3

  static void Describe(Schema<SoundBus>&);
};

/// A table of sounds. All banks below `Sounds/` are registered at the start. Loading a bank only reads its recordings
/// into memory, so that the first post doesn't wait for a file.
///
///     { "type": "SoundBank",
///       "parameters": [ { "name": "Volume_SFX", "value": 100, "volume": [[0, 0, 0, 0.01], [100, 1, 0.01, 0]] } ],
///       "sounds": [ { "name": "Jump", "maxDistance": 40, "parameters": ["Volume_SFX"],
///                     "takes": [ { "file": "Sounds/jump", "length": 0.4 } ] } ] }
class SoundBank : public Asset {
public:
  bool m_isPackaged = false;  // its sounds are silent until the bank is loaded, but last as long as usual
  std::vector<SoundParameter> m_parameters;
  std::vector<SoundDefault> m_defaults;
  std::vector<SoundBus> m_buses;
  std::vector<SoundDefinition> m_sounds;

  static void Describe(Schema<SoundBank>&);
};

class Types;
void AddSoundTypes(Types& types);

}  // namespace Engine
