#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "engine/event/Event.h"

#include <array>

namespace Engine {
class World;
}

namespace Tessaryn::Sound {

class SoundCookiePool;

/// Accompanies one posted event until its end, and forwards the engine's notifications about it.
class SoundCookie {
public:
  Ref<SoundEmitter> m_emitter;
  Ref<Object> m_caller;
  uint32_t m_flags = 0;  // callback types that the caller has requested
  bool m_isVoice = false;
  EventCallback m_extraCallback;

  /// Posts the event on its emitter. Returns the playing id, or 0 if the engine refuses.
  uint32_t Post();

private:
  friend class SoundCookiePool;
  void Reset();
  void CallbackSoundEvent(CallbackType type, CallbackInfo info = {}) const;
  void OnEnded(uint32_t playingID);

  SoundCookiePool* m_pool = nullptr;
  uint32_t m_eventID = 0, m_playingID = 0;
};

/// The cookies of a world. Their number is fixed, so playing a sound allocates nothing, and the number of those in use
/// is the number of events in progress. The cookie that was released first is reused first.
class SoundCookiePool {
public:
  static constexpr int CALLBACK_POOL_SIZE = 200;

  explicit SoundCookiePool(World& world);
  SoundCookiePool(const SoundCookiePool&) = delete;
  /// Returns the pool of a world, and creates it at the first call.
  static SoundCookiePool& Of(World& world);

  /// Takes a free cookie. Returns null and logs an error if all are in use.
  SoundCookie* GetCookie(uint32_t eventID);
  void ReleaseCookie(SoundCookie& cookie);
  int GetUsedCookieCount() const { return CALLBACK_POOL_SIZE - m_freeCount; }
  int GetRemainingCookieCount() const { return m_freeCount; }

  /// Raised when any voice event reaches a marker, whichever code started it. Subtitles use it.
  Event<const CallbackInfo&> m_voiceMarkerReached;

private:
  const SoundCookie* Find(uint32_t playingID) const;
  void OnBegun(uint32_t playingID, float seconds);
  void OnMarker(uint32_t playingID, const std::string& label);

  std::array<SoundCookie, CALLBACK_POOL_SIZE> m_cookies;
  std::array<SoundCookie*, CALLBACK_POOL_SIZE> m_free;  // a ring buffer
  int m_firstFree = 0, m_freeCount = 0;
};

}  // namespace Tessaryn::Sound
