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

/// Identifies one playing of a sound. Ids aren't reused; 0 means that the post was refused.
using PlayingId = uint32_t;

enum class SoundAction : uint8_t {
  Stop,
  Pause,
  Resume,
  Break,  // ends a looping sound after its current round
};

/// How much of an object's sound is sent to a bus, such as the reverb of a hall.
struct SoundSend {
  SoundId m_bus;
  float m_amount = 0;
};

/// Plays the sounds of a world: `Sounds::Of(GetWorld()).Post("Jump", feet)`. Sounds are defined in banks
/// (engine/sound/SoundBank.h).
///
/// Sounds are played on nodes that were registered with Add. Every accepted post ends exactly once and then calls its
/// `whenEnded` in `FramePhase::Effects`: when the sound is over, was stopped, or its node was destroyed. The only
/// exceptions are sounds that still play when the world is destroyed. Lengths come from the banks and time comes from
/// the world, so these calls are the same with and without a sound device. Sounds continue while the game is paused.
///
/// If more sounds play than the device has voices, only the loudest are heard. The others continue silently, and become
/// audible at their current position when a voice is free.
///
/// Fades are in milliseconds. Functions with an optional node affect all nodes if it is left out, and do nothing if it
/// was destroyed.
class Sounds {
public:
  enum class Kind : uint8_t {
    Nothing,
    CallLog,  // silent, but logs all calls, see TakeCallLog
    Device,
    Memory,  // plays into memory, see Mix
  };
  /// If the machine has no sound device, logs a warning and stays silent.
  Sounds(World& world, Kind kind);
  /// Plays on the given device.
  Sounds(World& world, std::unique_ptr<ISoundDevice> device);
  ~Sounds();
  Sounds(const Sounds&) = delete;
  /// Returns the world's Sounds. Creates a silent one if none was provided.
  static Sounds& Of(World& world);

  // Nodes

  /// Registers a node as a source of sounds. `name` appears in the call log. Returns false if the node is null or
  /// already registered.
  bool Add(Ref<Node> source, std::string_view name);
  /// Ends all sounds of a node, and forgets its parameters and switches.
  void Remove(Ref<Node> source);
  bool Has(Ref<Node> source) const { return FindSource(source) != nullptr; }
  /// Sets where a node's sounds come from. Without a call, they follow the node's position.
  void SetPose(Ref<Node> source, Vec3 at, Vec3 forward, Vec3 up);
  /// Sets the node from which sounds are heard. If it is null, all sounds are as loud as if they were near.
  void SetListener(Ref<Node> listener) { m_listener = listener; }

  // Playing

  /// Plays a sound on a node. Returns 0 if the post is refused: the node isn't registered, no bank has the sound, or
  /// its limit is reached.
  PlayingId Post(SoundId event, Ref<Node> on, Callback<void(PlayingId)> whenEnded = {});
  /// Applies an action to a sound wherever it is playing on this node, or on all nodes if `on` is null.
  void Act(SoundId event, Ref<Node> on, SoundAction action, int fadeMs = 0);
  void Stop(PlayingId playing, int fadeMs = 0);
  void StopAll(Ref<Node> on = {}, int fadeMs = 0);
  bool IsPlaying(PlayingId playing) const;
  size_t CountPlaying() const { return m_playing.size(); }
  /// Length of the sound's longest take in seconds, at its usual pitch.
  float LengthOf(SoundId event) const;
  /// Raised when a sound has reached one of its markers, with the marker's name. Runs in `FramePhase::Effects`, before
  /// `whenEnded` is called.
  Event<PlayingId, const std::string&> m_markerReached;
  /// Raised when a sound has begun, with its length in seconds. Runs before the sound's markers.
  Event<PlayingId, float> m_begun;

  // Parameters, switches and reverb

  /// Sets a parameter, gradually within `ms`. A node's own value takes precedence over the global one. Parameters that
  /// no bank uses are stored as well.
  void SetParameter(SoundId parameter, float value, int ms = 0, Ref<Node> on = {});
  /// Makes a node use the global value again. Without a node, resets the global value to the bank's default.
  void ResetParameter(SoundId parameter, int ms = 0, Ref<Node> on = {});
  float GetParameter(SoundId parameter, Ref<Node> on = {}) const;
  /// Selects which takes the node's sounds use from now on.
  void SetSwitch(Ref<Node> on, SoundId group, SoundId value);
  /// Sets a switch for all nodes that have no value of their own for it.
  void SetState(SoundId group, SoundId value);
  /// Selects the language of takes whose group is "Language". Returns false and changes nothing if no take has this
  /// language.
  bool SetLanguage(std::string_view name);
  /// Sets the reverb that depends on the listener's surroundings.
  void SetSends(Ref<Node> on, std::span<const SoundSend> sends);
  /// Sets additional reverb that depends on the node's own position. Can be called before the node is registered.
  void SetRoomSends(Ref<Node> on, std::span<const SoundSend> sends);

  // Memory

  /// Loads the recordings of the bank `Sounds/NAME` into memory, until UnloadBank was called as often. Returns false if
  /// there is no such bank.
  bool LoadBank(std::string_view name);
  /// Like LoadBank, but reads the files on another thread. `whenLoaded` is called in a later frame.
  bool LoadBankInBackground(std::string_view name, Callback<void()> whenLoaded = {});
  void UnloadBank(std::string_view name);
  /// Loads all banks of a package: a file below `Sounds/` that has the name of a bank on each line, "sound_en.pck". It
  /// may be empty. Returns false if there is no such file.
  bool LoadPackage(std::string_view file);
  /// Returns false if the package isn't loaded.
  bool UnloadPackage(std::string_view file);

  // Recording

  /// Returns the calls since the last TakeCallLog, one line for each call and each ended sound: "Post Jump on Feet =
  /// 1", "End 1". SetPose, SetListener and SetRoomSends aren't logged. If the log gets too long, the oldest lines are
  /// dropped. Unless the kind is CallLog, logging starts with the first call of TakeCallLog.
  std::string TakeCallLog();
  /// Returns everything that was played so far. Only for Kind::Memory.
  const Recording& Mix() const { return m_mix; }

private:
  /// A number that moves gradually to a target value.
  struct Glide {
    float m_value = 0, m_target = 0, m_speed = 0;  // the speed is per second
    void Go(float target, int ms);
    void Advance(float seconds);
  };
  struct Parameter {
    SoundId m_id;
    Glide m_glide;
    bool m_isLeaving = false;  // was reset, and is removed once it reaches its target
  };
  using Parameters = std::vector<Parameter>;
  using Switches = std::vector<std::pair<SoundId, SoundId>>;

  struct Bank {
    const SoundBank* m_asset;
    int m_loads = 0;
    std::vector<std::string> m_kept;  // files that the device keeps in memory for this bank
  };

  /// A registered sound, and the parameters that affect it.
  struct RegisteredSound {
    const SoundDefinition* m_event;
    const Bank* m_bank;
    std::vector<const SoundParameter*> m_parameters;
    std::vector<SoundId> m_ids;  // ids of m_parameters
  };

  struct Source {
    Ref<Node> m_node;
    std::string m_name;
    Parameters m_parameters;
    Switches m_switches;
    std::vector<SoundSend> m_sends;
    Vec3 m_at, m_forward, m_up;
    bool m_hasPose = false;  // SetPose was called
    bool m_isGone = false;
  };

  struct Playing {
    PlayingId m_id;
    SoundId m_event;
    const RegisteredSound* m_sound;
    const SoundTake* m_take;  // null: silence
    std::shared_ptr<Source> m_source;
    Callback<void(PlayingId)> m_whenEnded;
    enum : uint8_t { Sounding, Pausing, Stopping } m_state = Sounding;
    bool m_loops = false;
    bool m_hasBegun = false;
    bool m_isHeard = false;  // has a voice of the device
    Glide m_fade{1, 1};
    float m_volume = 0;    // volume at the listener
    float m_position = 0;  // playback position in the take, in seconds
  };
  struct Marked {
    PlayingId m_id;
    const SoundMarker* m_marker;  // null: the sound has begun
    float m_seconds = 0;          // length of the sound, if it has begun
  };

  void RegisterBanks();
  void Register(const SoundDefinition& event, const Bank& bank);
  SoundId Register(const std::string& name);
  bool IsAtItsLimit(const RegisteredSound& sound) const;
  /// Returns a bank and counts one more load of it. Null if there is no such bank.
  Bank* TakeBank(std::string_view name);
  /// Returns the files to load for a bank, in the current language. Empty if they are loaded or there is no device.
  std::vector<std::string> FilesOf(const Bank& bank) const;
  Routine ReadBank(std::string name, Callback<void()> whenLoaded);
  void Update();
  void UpdateSources(float seconds);
  /// Passes the listener's pose to the device. Returns its position.
  Vec3 UpdateListener();
  void UpdateVoices();
  float VolumeAt(Vec3 listener, const Playing& playing) const;
  /// Advances a sound by `seconds`. Returns false if it has ended.
  bool Advance(Playing& playing, float seconds);
  void RaiseMarkers(const Playing& playing, float from, float to);
  void UpdateVoice(Playing& playing);
  void Apply(Playing& playing, SoundAction action, int fadeMs);
  const SoundTake* ChooseTake(const SoundDefinition& event, const Source& source);
  /// Returns the factor by which the sound's parameters change its volume or pitch.
  float FactorOf(const Playing& playing, Curve SoundParameter::*curve) const;
  float ValueOf(SoundId parameter, const Source* source) const;
  Source* FindSource(const Ref<Node>& node) const;
  /// Returns the node's parameters, or the global ones if no node is given. Null if the node isn't registered.
  Parameters* ParametersOf(const Ref<Node>& on);
  template <class F> void EachBankIn(std::string_view package, F visit) const;

  template <class... A> void LogCall(std::string_view pattern, const A&... arguments);
  std::string NameFor(SoundId id) const;
  std::string NameFor(const Ref<Node>& node) const;

  World& m_world;
  bool m_isLoggingCalls;
  std::unique_ptr<ISoundDevice> m_device;
  Random m_random;  // separate from the world's, so that sounds never affect gameplay

  std::map<SoundId, RegisteredSound> m_sounds;
  std::map<SoundId, const SoundParameter*> m_knownParameters;
  std::map<SoundId, std::string> m_names;  // for TakeCallLog
  std::map<SoundId, const SoundBus*> m_buses;
  std::map<std::string, Bank, std::less<>> m_banks;
  std::map<std::string, int, std::less<>> m_packages;  // loaded packages, and how often each was loaded

  std::unordered_map<uint64_t, std::shared_ptr<Source>> m_sources;   // the key is the node's id
  std::unordered_map<uint64_t, std::vector<SoundSend>> m_roomSends;  // the key is the node's id
  Ref<Node> m_listener;
  Parameters m_parameters;
  Switches m_states;
  std::vector<Playing> m_playing, m_ended;
  std::vector<Marked> m_marked;
  PlayingId m_lastId = 0;
  std::vector<Playing*> m_audible;
  std::string m_callLog;
  Recording m_mix;
};

}  // namespace Engine
