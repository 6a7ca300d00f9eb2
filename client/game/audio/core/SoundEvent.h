#pragma once
#include "client/game/audio/core/SoundBaseType.h"
#include "engine/event/Call.h"

namespace Engine {
enum class SoundAction : uint8_t;
}

namespace Tessaryn::Sound {

class SoundCookie;

/// Only `IsVoice` changes anything; the others are notes of the designers.
enum class SoundEventFlags : uint32_t { IsVoice = 1, IsMusic = 2, IsLooping = 4, IsStreamed = 8 };
/// Only heavy polyphony is minded.
enum class SoundEventIgnoreFlags : uint32_t {
  IgnoreDuringHeavyPolyphony = 1,
  IgnoreDuringTransitions = 2,
  IgnoreDuringBoot = 4
};

/// What a caller can be told of a sound that he plays. These are bits, so that he can ask for several.
enum CallbackType : uint32_t { EndOfEvent = 1, Marker = 4, Duration = 8 };
struct CallbackInfo {
  uint32_t m_eventID = 0, m_playingID = 0;
  std::string_view m_label;  // of a marker
  float m_duration = 0;      // seconds, for Duration
};
/// Comes late in the frame, on the main thread.
using EventCallback = Call<void(const SoundCookie&, CallbackType, const CallbackInfo&)>;

/// A sound as content names it: `{ "ID": "Sword_Swing" }`. Playing it returns the playing id, or 0 when nothing plays.
/// The operations without an emitter use the default one, which is at the listener. Durations are milliseconds.
struct SoundEvent : SoundBaseType {
  /// With more events than this in flight, polyphony is heavy.
  static constexpr int COOKIE_COUNT_THRESHOLD = 100;

  SoundEventFlags m_EventFlags{};
  float m_MaxDistance = 0;  // metres
  SoundEventIgnoreFlags m_IgnoreFlags{};

  /// The callback finds `caller` in its cookie.
  uint32_t Play(const Ref<SoundEmitter>& emitter, uint32_t callbackFlags = 0, const EventCallback& callback = {},
                Ref<Object> caller = {}) const;
  uint32_t Play() const;
  uint32_t Play(uint32_t callbackFlags, const EventCallback& callback, Ref<Object> caller = {}) const;
  static uint32_t Play(std::string_view soundEventName, const Ref<SoundEmitter>& emitter);
  static uint32_t Play(std::string_view soundEventName);
  static uint32_t Play(uint32_t eventID, const Ref<SoundEmitter>& emitter);
  static uint32_t Play(uint32_t eventID);

  // These act on every instance of the event on that emitter.
  void Stop(const Ref<SoundEmitter>& emitter, int transitionDuration = 0) const;
  void Stop(int transitionDuration = 0) const;
  void Pause(const Ref<SoundEmitter>& emitter) const;
  void Pause() const;
  void Resume(const Ref<SoundEmitter>& emitter) const;
  void Resume() const;
  /// A loop plays its last round.
  void Break(const Ref<SoundEmitter>& emitter) const;
  void Break() const;
  /// One instance.
  static void Stop(uint32_t playingID, int transitionDuration);

  bool IsVoice() const { return uint32_t(m_EventFlags) & uint32_t(SoundEventFlags::IsVoice); }
  float GetMaxDistance() const { return m_MaxDistance; }

  static void Describe(Schema<SoundEvent>& schema);

private:
  /// With this handle's flags.
  uint32_t PlayInternal(uint32_t eventID, const Ref<SoundEmitter>& emitter, uint32_t callbackFlags = 0,
                        const EventCallback& callback = {}, Ref<Object> caller = {}) const;
  bool ShouldIgnore(int usedCookies) const;
  void Act(const Ref<SoundEmitter>& emitter, SoundAction action, int transitionDuration = 0) const;
};

}  // namespace Tessaryn::Sound
