#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "engine/event/Event.h"

#include <array>

namespace Engine {
class World;
}

namespace Tessaryn::Sound {

class SoundCookiePool;

/// Goes with one posted event until its end, and hands on what the engine tells of it.
class SoundCookie {
public:
  Ref<SoundEmitter> m_emitter;
  Ref<Object> m_caller;
  uint32_t m_flags = 0;  // the callback types that the caller has asked for
  bool m_isVoice = false;
  EventCallback m_extraCallback;

  /// Posts its event on its emitter. Returns the playing id; 0 when the engine refuses.
  uint32_t Post();

private:
  friend class SoundCookiePool;
  void Reset();
  void CallbackSoundEvent(CallbackType type, CallbackInfo info = {}) const;
  void OnEnded(uint32_t playingID);

  SoundCookiePool* m_pool = nullptr;
  uint32_t m_eventID = 0, m_playingID = 0;
};

/// The cookies of a world. There is a fixed number, so playing a sound allocates nothing, and those in use count the
/// events in flight. The one that was released first is handed out first.
class SoundCookiePool {
public:
  static constexpr int CALLBACK_POOL_SIZE = 200;

  explicit SoundCookiePool(World& world);
  SoundCookiePool(const SoundCookiePool&) = delete;
  /// Made when somebody first asks for it.
  static SoundCookiePool& Of(World& world);

  /// None, and an error, when all are in use.
  SoundCookie* GetCookie(uint32_t eventID);
  void ReleaseCookie(SoundCookie& cookie);
  int GetUsedCookieCount() const { return CALLBACK_POOL_SIZE - m_freeCount; }
  int GetRemainingCookieCount() const { return m_freeCount; }

  /// Any voice event has reached a marker, whoever played it. Subtitles come from here.
  Event<const CallbackInfo&> m_voiceMarkerReached;

private:
  const SoundCookie* Find(uint32_t playingID) const;
  void OnBegun(uint32_t playingID, float seconds);
  void OnMarker(uint32_t playingID, const std::string& label);

  std::array<SoundCookie, CALLBACK_POOL_SIZE> m_cookies;
  std::array<SoundCookie*, CALLBACK_POOL_SIZE> m_free;  // a ring
  int m_firstFree = 0, m_freeCount = 0;
};

}  // namespace Tessaryn::Sound
