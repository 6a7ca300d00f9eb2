#include "client/game/audio/core/SoundEvent.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundCookiePool.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/sound/Sounds.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Sound {

using Zanter::Logs;
using Zanter::SoundController;

void SoundEvent::Describe(Schema<SoundEvent>& schema) {
  using T = SoundEvent;
  schema.Fields<&T::m_ID, &T::m_EventFlags, &T::m_MaxDistance, &T::m_IgnoreFlags>();
}

uint32_t SoundEvent::Play(const Ref<SoundEmitter>& emitter, uint32_t callbackFlags, const EventCallback& callback,
                          Ref<Object> caller) const {
  return PlayInternal(GetID(), emitter, callbackFlags, callback, caller);
}
uint32_t SoundEvent::Play() const { return Play(SoundController::DefaultEmitter()); }
uint32_t SoundEvent::Play(uint32_t callbackFlags, const EventCallback& callback, Ref<Object> caller) const {
  return Play(SoundController::DefaultEmitter(), callbackFlags, callback, caller);
}
uint32_t SoundEvent::Play(std::string_view name, const Ref<SoundEmitter>& emitter) { return Play(IdOf(name), emitter); }
uint32_t SoundEvent::Play(std::string_view name) { return Play(IdOf(name)); }
uint32_t SoundEvent::Play(uint32_t eventID, const Ref<SoundEmitter>& emitter) {
  return SoundEvent().PlayInternal(eventID, emitter);
}
uint32_t SoundEvent::Play(uint32_t eventID) { return Play(eventID, SoundController::DefaultEmitter()); }

uint32_t SoundEvent::PlayInternal(uint32_t eventID, const Ref<SoundEmitter>& emitter, uint32_t callbackFlags,
                                  const EventCallback& callback, Ref<Object> caller) const {
  if (!eventID || !SoundController::IsSoundEngineInitialized()) return 0;
  if (!emitter) {
    Logs::LogError(Logs::Cat::SOUND, "Tried to play a sound but no emitter was provided to play it on.  SoundID: {0}",
                   eventID);
    return 0;
  }
  if (!emitter->IsRegistered()) {
    Logs::LogError(Logs::Cat::SOUND,
                   "Tried to play a sound on an emitter that was not registered. Make sure to init your emitter before "
                   "using it. Emitter: {0}  SoundID: {1}",
                   emitter->GetNode().Name(), eventID);
    return 0;
  }
  SoundCookiePool& cookies = SoundCookiePool::Of(emitter->GetWorld());
  SoundCookie* cookie = ShouldIgnore(cookies.GetUsedCookieCount()) ? nullptr : cookies.GetCookie(eventID);
  if (!cookie) return 0;
  cookie->m_flags = callbackFlags;
  cookie->m_extraCallback = callback;
  cookie->m_emitter = emitter;
  cookie->m_caller = caller;
  cookie->m_isVoice = IsVoice();

  if (!emitter->IsPlaying()) emitter->RefreshBeforePlay();
  const uint32_t playingID = cookie->Post();
  if (playingID) {
    emitter->NotifyEventPlayed(eventID, playingID);
  } else {
    emitter->NotifyFailedToPlayEvent();
    cookies.ReleaseCookie(*cookie);
  }
  return playingID;
}

bool SoundEvent::ShouldIgnore(int usedCookies) const {
  return uint32_t(m_IgnoreFlags) & uint32_t(SoundEventIgnoreFlags::IgnoreDuringHeavyPolyphony) &&
         usedCookies > COOKIE_COUNT_THRESHOLD;
}

void SoundEvent::Act(const Ref<SoundEmitter>& emitter, SoundAction action, int transitionDuration) const {
  if (!IsValid() || !emitter || !emitter->IsRegistered()) return;
  emitter->SoundEngine().Act(m_ID, &emitter->GetNode(), action, transitionDuration);
}

void SoundEvent::Stop(const Ref<SoundEmitter>& emitter, int transitionDuration) const {
  Act(emitter, SoundAction::Stop, transitionDuration);
}
void SoundEvent::Stop(int transitionDuration) const { Stop(SoundController::DefaultEmitter(), transitionDuration); }
void SoundEvent::Pause(const Ref<SoundEmitter>& emitter) const { Act(emitter, SoundAction::Pause); }
void SoundEvent::Pause() const { Pause(SoundController::DefaultEmitter()); }
void SoundEvent::Resume(const Ref<SoundEmitter>& emitter) const { Act(emitter, SoundAction::Resume); }
void SoundEvent::Resume() const { Resume(SoundController::DefaultEmitter()); }
void SoundEvent::Break(const Ref<SoundEmitter>& emitter) const { Act(emitter, SoundAction::Break); }
void SoundEvent::Break() const { Break(SoundController::DefaultEmitter()); }

void SoundEvent::Stop(uint32_t playingID, int transitionDuration) {
  Sounds* sounds = SoundController::SoundEngine();
  if (playingID && sounds) sounds->Stop(playingID, transitionDuration);
}

}  // namespace Tessaryn::Sound
