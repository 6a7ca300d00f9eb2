#include "client/game/match/show/CinematicEvents.h"

#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "client/game/match/show/CutscenePlayer.h"
#include "engine/type/Schema.h"

namespace Zanter {

void CinematicEventSender::Describe(Schema<CinematicEventSender>& schema) {
  schema.Calls<&CinematicEventSender::SendEvent>();
}

void CinematicEventSender::SendEvent(CinematicEventType eventType) {
  EventsContainer::Gameplay::FireCinematicEvent(eventType);
}

void CinematicEventReceiver::Describe(Schema<CinematicEventReceiver>& schema) {
  schema.Fields<&CinematicEventReceiver::m_deactivateEntityOnAwake, &CinematicEventReceiver::m_eventsToListen>();
}

void CinematicEventReceiver::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&CinematicEventReceiver::OnCinematicEvent>(EventsContainer::Gameplay::CinematicEvent);
  if (m_deactivateEntityOnAwake) GetNode().SetActive(false);
}

void CinematicEventReceiver::OnCinematicEvent(CinematicEventType eventType) {
  using enum CinematicEventType;
  if (std::ranges::find(m_eventsToListen, eventType) == m_eventsToListen.end()) return;
  if (ActivateEntity1 <= eventType && eventType <= ActivateEntity10) GetNode().SetActive(true);
  if (DeactivateEntity1 <= eventType && eventType <= DeactivateEntity10) GetNode().SetActive(false);
}

// Clips

void CutsceneTransitionPlayableAsset::Describe(Schema<CutsceneTransitionPlayableAsset>& schema) {
  schema.Fields<&CutsceneTransitionPlayableAsset::m_transitionPrefab>();
}

std::unique_ptr<Playable> CutsceneTransitionPlayableAsset::CreatePlayable(const TimelineContext&) const {
  struct Behaviour final : Playable {
    explicit Behaviour(const Ref<Node>& prefab) : m_TransitionPrefab(prefab) {}
    void OnPlay() override {
      if (CutscenePlayer::Instance) CutscenePlayer::Instance->PlayTransition(m_TransitionPrefab);
    }
    const Ref<Node> m_TransitionPrefab;
  };
  return std::make_unique<Behaviour>(m_transitionPrefab);
}

void CrowdEventPlayableAsset::Describe(Schema<CrowdEventPlayableAsset>& schema) {
  using T = CrowdEventPlayableAsset;
  schema.Fields<&T::m_animationTriggerPlayerTeam, &T::m_animationTriggerOppositeTeam>();
}

std::unique_ptr<Playable> DisplayPlayerCardEventPlayableAsset::CreatePlayable(const TimelineContext&) const {
  struct Behaviour final : Playable {
    void OnPlay() override { EventsContainer::UI::FireDisplayPlayerCard(); }
  };
  return std::make_unique<Behaviour>();
}

}  // namespace Zanter
