#pragma once
#include "engine/event/Event.h"
#include "engine/math/Random.h"
#include "engine/math/Vec3.h"
#include "engine/sound/Recording.h"
#include "engine/sound/SoundId.h"

#include <map>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

namespace Engine {

class Content;
class Curve;
class ISoundDevice;
class Node;
class Routine;
class SoundBank;
class World;
struct SoundBus;
struct SoundDefinition;
struct SoundMarker;
struct SoundParameter;
struct SoundTake;

/// One sound that plays or will play. Never used twice; 0 is none.
using PlayingId = uint32_t;

enum class SoundAction : uint8_t {
  Stop,
  Pause,
  Resume,
  Break,  // the last round of what loops
};

/// A share of an object's sound that goes to a bus, such as a hall's echo.
struct SoundSend {
  SoundId m_bus;
  float m_amount = 0;
};

/// All that is heard in a world: `Sounds::Of(GetWorld()).Post("Jump", feet)`. What can be posted stands in banks
/// (engine/sound/SoundBank.h).
///
/// Sounds come from nodes that were added for it. Every post that is accepted ends exactly once, and tells so in
/// `Moment::Effects`: when it is over, when it was stopped, or when its node is gone. Only the end of the world ends
/// all without a word. Lengths come from the banks and time from the world, so a game hears of its sounds in the same
/// way whether there is a device or not. They go on while the game's time stands still.
///
/// When more sounds play than the device has voices, the loudest are heard. The others go on unheard, and come in
/// where they have got to.
///
/// Fades are milliseconds. A node that is left out means everywhere; one that is gone means nothing.
class Sounds {
public:
  enum class Kind : uint8_t {
    Nothing,
    Recording,  // of the calls, see TakeRecord
    Device,
    Memory,  // see Mix
  };
  /// A machine without a sound device gets silence, and a warning.
  Sounds(World& world, Kind kind);
  /// With a device of one's own.
  Sounds(World& world, std::unique_ptr<ISoundDevice> device);
  ~Sounds();
  Sounds(const Sounds&) = delete;
  /// One without a device is made when nobody provided another.
  static Sounds& Of(World& world);

  // Nodes ------------------------------------------------------------------------------------------------------------

  /// False when it was added before, or isn't there.
  bool Add(Ref<Node> source, std::string_view name);
  /// Ends what it plays, and forgets its parameters and switches.
  void Remove(Ref<Node> source);
  bool Has(Ref<Node> source) const { return FindSource(source) != nullptr; }
  /// A node's sounds come from where it is, until they are told another place.
  void SetPose(Ref<Node> source, Vec3 at, Vec3 front, Vec3 top);
  /// Who hears. Without one, all sounds are heard as if they were near.
  void SetListener(Ref<Node> listener) { m_listener = listener; }

  // Playing ----------------------------------------------------------------------------------------------------------

  /// 0 when it is refused: the node wasn't added, no bank has the sound, or too many of it play.
  PlayingId Post(SoundId event, Ref<Node> on, Call<void(PlayingId)> whenEnded = {});
  void Act(SoundId event, Ref<Node> on, SoundAction action, int fadeMs = 0);
  void Stop(PlayingId playing, int fadeMs = 0);
  void StopAll(Ref<Node> on = {}, int fadeMs = 0);
  bool IsPlaying(PlayingId playing) const;
  size_t CountPlaying() const { return m_playing.size(); }
  /// Of the longest take, in seconds.
  float LengthOf(SoundId event) const;
  /// A sound has reached one of its markers. Comes in `Moment::Effects`, before the ends.
  Event<PlayingId, const std::string&> m_markerReached;
  /// A sound has begun, and lasts so many seconds. Comes before its markers.
  Event<PlayingId, float> m_begun;

  // What changes sounds ----------------------------------------------------------------------------------------------

  /// A node's own value goes before the global one. Those that no bank knows are kept as well.
  void SetParameter(SoundId parameter, float value, int ms = 0, Ref<Node> on = {});
  /// A node follows the global value again; that goes back to what the bank says.
  void ResetParameter(SoundId parameter, int ms = 0, Ref<Node> on = {});
  float GetParameter(SoundId parameter, Ref<Node> on = {}) const;
  /// Which takes a node's sounds have from now on.
  void SetSwitch(Ref<Node> on, SoundId group, SoundId value);
  /// The same for all nodes that don't have such a switch.
  void SetState(SoundId group, SoundId value);
  /// Takes of the group "Language" are played in theirs only. False, and nothing changes, when no take has this one.
  bool SetLanguage(std::string_view name);
  /// The reverb of the listener's surroundings.
  void SetSends(Ref<Node> on, std::span<const SoundSend> sends);
  /// That of the node's own place, in addition. It may be told before the node is added.
  void SetOwnSends(Ref<Node> on, std::span<const SoundSend> sends);
  std::span<const SoundSend> SendsOf(Ref<Node> on) const;

  // Memory -----------------------------------------------------------------------------------------------------------

  /// Keeps the recordings of the bank `Sounds/NAME` in memory until it is unloaded as often. False when there is none.
  bool LoadBank(std::string_view name);
  /// The same, but another thread reads the files. `whenLoaded` comes in a later frame.
  bool LoadBankInBackground(std::string_view name, Call<void()> whenLoaded = {});
  void UnloadBank(std::string_view name);
  /// A package is a file below `Sounds/` that names a bank on each line: "sound_en.pck". An empty one is fine.
  bool LoadPackage(std::string_view file);
  void UnloadPackage(std::string_view file);

  // Recording --------------------------------------------------------------------------------------------------------

  /// What was called since the last time, one line for each call and each end: "Post Jump on Feet = 1", "End 1". Poses
  /// are left out, as they come in every frame. Very old lines go. Other kinds than Recording begin with the first
  /// call.
  std::string TakeRecord();
  /// Of the kind Memory: all that was heard so far.
  const Recording& Mix() const { return m_mix; }

private:
  /// A number on its way to another.
  struct Glide {
    float m_value = 0, m_target = 0, m_speed = 0;  // for each second
    void Go(float target, int ms);
    void Advance(float seconds);
  };
  struct Parameter {
    SoundId m_id;
    Glide m_glide;
    bool m_isLeaving = false;  // it was reset, and goes when it has arrived
  };
  using Parameters = std::vector<Parameter>;
  using Switches = std::vector<std::pair<SoundId, SoundId>>;

  struct Bank {
    const SoundBank* m_asset;
    int m_loads = 0;
    std::vector<std::string> m_kept;  // files that the device keeps for it
  };

  /// A sound that a bank has, and the parameters that change it.
  struct Known {
    const SoundDefinition* m_event;
    const Bank* m_bank;
    std::vector<const SoundParameter*> m_parameters;
    std::vector<SoundId> m_ids;  // theirs
  };

  struct Source {
    Ref<Node> m_node;
    std::string m_name;
    Parameters m_parameters;
    Switches m_switches;
    std::vector<SoundSend> m_sends;
    Vec3 m_at, m_front, m_top;
    bool m_isPlaced = false;  // by SetPose
    bool m_isGone = false;
  };

  struct Playing {
    PlayingId m_id;
    SoundId m_event;
    const Known* m_sound;
    const SoundTake* m_take;  // none: silence
    std::shared_ptr<Source> m_source;
    Call<void(PlayingId)> m_whenEnded;
    enum : uint8_t { Sounding, Pausing, Stopping } m_state = Sounding;
    bool m_loops = false;
    bool m_hasBegun = false;
    bool m_isHeard = false;  // the device has it
    Glide m_fade{1, 1};
    float m_volume = 0;  // at the listener
    float m_place = 0;   // seconds of the take that have been played
  };
  struct Marked {
    PlayingId m_id;
    const SoundMarker* m_marker;  // none: the beginning
    float m_seconds = 0;          // that it lasts from there
  };

  void LearnBanks();
  void Learn(const SoundDefinition& event, const Bank& bank);
  SoundId Learn(const std::string& name);
  bool IsAtItsLimit(const Known& sound) const;
  /// Counts a load. None when there is no such bank.
  Bank* TakeBank(std::string_view name);
  /// In the current language.
  std::vector<std::string> FilesOf(const Bank& bank) const;
  Routine ReadBank(std::string name, Call<void()> whenLoaded);
  void Update();
  void UpdateSources(float seconds);
  /// Returns where it is.
  Vec3 UpdateListener();
  void UpdateVoices();
  float VolumeAt(Vec3 listener, const Playing& playing) const;
  /// False when it has ended.
  bool Advance(Playing& playing, float seconds);
  void RaiseMarkers(const Playing& playing, float from, float to);
  void MakeHeard(Playing& playing);
  void Do(Playing& playing, SoundAction action, int fadeMs);
  const SoundTake* ChooseTake(const SoundDefinition& event, const Source& source);
  /// What its parameters make of the volume or the pitch.
  float FactorOf(const Playing& playing, Curve SoundParameter::*curve) const;
  float ValueOf(SoundId parameter, const Source* source) const;
  Source* FindSource(const Ref<Node>& node) const;
  /// None when the node has none.
  Parameters* ParametersOf(const Ref<Node>& on);
  template <class F> void EachBankIn(std::string_view package, F visit) const;

  template <class... A> void Record(std::string_view pattern, const A&... arguments);
  std::string NameFor(SoundId id) const;
  std::string NameFor(const Ref<Node>& node) const;

  World& m_world;
  bool m_isRecording;
  std::unique_ptr<ISoundDevice> m_device;
  Random m_random;  // of its own, so that it never changes play

  std::map<SoundId, Known> m_sounds;
  std::map<SoundId, const SoundParameter*> m_knownParameters;
  std::map<SoundId, std::string> m_names;  // for the record
  std::map<SoundId, const SoundBus*> m_buses;
  std::map<std::string, Bank, std::less<>> m_banks;
  std::map<std::string, int, std::less<>> m_packages;  // those that are loaded, and how often

  std::unordered_map<uint64_t, std::shared_ptr<Source>> m_sources;  // by the node's id
  std::unordered_map<uint64_t, std::vector<SoundSend>> m_ownSends;  // likewise
  Ref<Node> m_listener;
  Parameters m_parameters;
  Switches m_states;
  std::vector<Playing> m_playing, m_ended;
  std::vector<Marked> m_marked;
  PlayingId m_lastId = 0;
  std::vector<Playing*> m_audible;
  std::string m_record;
  Recording m_mix;
};

}  // namespace Engine
