#pragma once
#include "client/game/audio/core/SoundBaseType.h"
#include "engine/event/Callback.h"

namespace Engine {
enum class SoundAction : uint8_t;
}

namespace Tessaryn::Sound {

class SoundCookie;

/// Only `IsVoice` has an effect; the other flags are information for sound designers.
enum class SoundEventFlags : uint32_t { IsVoice = 1, IsMusic = 2, IsLooping = 4, IsStreamed = 8 };
/// Only IgnoreDuringHeavyPolyphony has an effect.
enum class SoundEventIgnoreFlags : uint32_t {
  IgnoreDuringHeavyPolyphony = 1,
  IgnoreDuringTransitions = 2,
  IgnoreDuringBoot = 4
};

/// Notifications that a caller can request for a sound. The values are bits, so that several can be combined.
enum CallbackType : uint32_t { EndOfEvent = 1, Marker = 4, Duration = 8 };
struct CallbackInfo {
  uint32_t m_eventID = 0, m_playingID = 0;
  std::string_view m_label;  // text of the marker
  float m_duration = 0;      // in seconds; only set for Duration
};
/// Called late in the frame, on the main thread. The cookie (SoundCookiePool.h) belongs to this event until its end.
using EventCallback = Callback<void(const SoundCookie&, CallbackType, const CallbackInfo&)>;

/// A sound as content refers to it: `{ "ID": "Sword_Swing" }`. The functions that play it return the playing id, or 0
/// if nothing is played. Functions without an emitter use the default one, which is at the listener. Durations are in
/// milliseconds.
struct SoundEvent : SoundBaseType {
  /// Number of events in progress above which polyphony is heavy.
  static constexpr int COOKIE_COUNT_THRESHOLD = 100;

  SoundEventFlags m_EventFlags{};
  float m_MaxDistance = 0;  // metres
  SoundEventIgnoreFlags m_IgnoreFlags{};

  /// Plays the event on an emitter. `callbackFlags` combines the CallbackTypes for which the callback is called. The
  /// callback can read `caller` from the cookie.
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
  /// Ends a loop after its current round.
  void Break(const Ref<SoundEmitter>& emitter) const;
  void Break() const;
  /// Stops a single instance.
  static void Stop(uint32_t playingID, int transitionDuration);

  bool IsVoice() const { return uint32_t(m_EventFlags) & uint32_t(SoundEventFlags::IsVoice); }
  float GetMaxDistance() const { return m_MaxDistance; }

  static void Describe(Schema<SoundEvent>& schema);

private:
  /// Plays an event with the flags of this handle.
  uint32_t PlayInternal(uint32_t eventID, const Ref<SoundEmitter>& emitter, uint32_t callbackFlags = 0,
                        const EventCallback& callback = {}, Ref<Object> caller = {}) const;
  bool ShouldIgnore(int usedCookies) const;
  void Act(const Ref<SoundEmitter>& emitter, SoundAction action, int transitionDuration = 0) const;
};

}  // namespace Tessaryn::Sound
