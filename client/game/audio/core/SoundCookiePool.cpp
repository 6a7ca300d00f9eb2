#include "client/game/audio/core/SoundCookiePool.h"

#include "client/game/audio/core/SoundEmitter.h"
#include "engine/sound/Sounds.h"
#include "engine/world/World.h"

namespace Tessaryn::Sound {

uint32_t SoundCookie::Post() {
  return m_playingID = m_emitter->SoundEngine().Post(SoundId::Of(m_eventID), &m_emitter->GetNode(),
                                                     Bind<&SoundCookie::OnEnded>(this));
}

void SoundCookie::Reset() {
  SoundCookiePool* pool = m_pool;
  *this = {};
  m_pool = pool;
}

void SoundCookie::CallbackSoundEvent(CallbackType type, CallbackInfo info) const {
  if (!(type & m_flags)) return;
  info.m_eventID = m_eventID;
  info.m_playingID = m_playingID;
  try {
    m_extraCallback(*this, type, info);
  } catch (...) { LogCurrentException(); }  // the cookie must be released in any case
}

void SoundCookie::OnEnded(uint32_t playingID) {
  CallbackSoundEvent(EndOfEvent);
  if (m_emitter) m_emitter->NotifyEventFinished(m_eventID, playingID);
  m_pool->ReleaseCookie(*this);
}

SoundCookiePool::SoundCookiePool(World& world) {
  for (SoundCookie& cookie : m_cookies) {
    cookie.m_pool = this;
    ReleaseCookie(cookie);
  }
  // No need to unsubscribe: both objects belong to the world, and are destroyed together after its last frame.
  Sounds& sounds = Sounds::Of(world);
  sounds.m_begun.Add(Bind<&SoundCookiePool::OnBegun>(this));
  sounds.m_markerReached.Add(Bind<&SoundCookiePool::OnMarker>(this));
}

SoundCookiePool& SoundCookiePool::Of(World& world) {
  if (SoundCookiePool* pool = world.Get<SoundCookiePool>()) return *pool;
  return world.Provide(std::make_shared<SoundCookiePool>(world));
}

SoundCookie* SoundCookiePool::GetCookie(uint32_t eventID) {
  if (m_freeCount == 0) {
    Log(LogKind::Error,
        "CallbackManager: No more SoundCookies left!  This WILL cause issues.  Consider reducing the number of active "
        "sounds");
    return nullptr;
  }
  SoundCookie* cookie = m_free[size_t(m_firstFree)];
  m_firstFree = (m_firstFree + 1) % CALLBACK_POOL_SIZE;
  --m_freeCount;
  cookie->m_eventID = eventID;
  return cookie;
}

void SoundCookiePool::ReleaseCookie(SoundCookie& cookie) {
  cookie.Reset();
  m_free[size_t((m_firstFree + m_freeCount++) % CALLBACK_POOL_SIZE)] = &cookie;
}

const SoundCookie* SoundCookiePool::Find(uint32_t playingID) const {
  const auto found = std::ranges::find(m_cookies, playingID, &SoundCookie::m_playingID);
  return found == m_cookies.end() ? nullptr : &*found;
}

void SoundCookiePool::OnBegun(uint32_t playingID, float seconds) {
  if (const SoundCookie* cookie = Find(playingID)) cookie->CallbackSoundEvent(Duration, {.m_duration = seconds});
}

void SoundCookiePool::OnMarker(uint32_t playingID, const std::string& label) {
  const SoundCookie* cookie = Find(playingID);
  if (!cookie) return;
  cookie->CallbackSoundEvent(Marker, {.m_label = label});
  if (cookie->m_isVoice) m_voiceMarkerReached.Raise({cookie->m_eventID, playingID, label});
}

}  // namespace Tessaryn::Sound
