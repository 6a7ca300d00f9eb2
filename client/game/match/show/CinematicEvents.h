#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/shots/Timeline.h"
#include "engine/type/Enum.h"

namespace Zanter {

// clang-format off
enum class CinematicEventType : int32_t {
  None,
  ActivateEntity1, ActivateEntity2, ActivateEntity3, ActivateEntity4, ActivateEntity5,
  ActivateEntity6, ActivateEntity7, ActivateEntity8, ActivateEntity9, ActivateEntity10,
  DeactivateEntity1 = 1000, DeactivateEntity2, DeactivateEntity3, DeactivateEntity4, DeactivateEntity5,
  DeactivateEntity6, DeactivateEntity7, DeactivateEntity8, DeactivateEntity9, DeactivateEntity10,
};
// clang-format on
constexpr EnumSpan SpanOf(CinematicEventType) { return {0, 1009}; }

/// Lets timelines and animations switch objects in other scenes on and off.
class CinematicEventSender : public Component {
public:
  void SendEvent(CinematicEventType eventType);
  static void Describe(Schema<CinematicEventSender>& schema);
};

/// Activates or deactivates its node when one of the listed events is sent.
class CinematicEventReceiver : public ZanterBehaviour {
public:
  static void Describe(Schema<CinematicEventReceiver>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnCinematicEvent(CinematicEventType eventType);

  bool m_deactivateEntityOnAwake = false;
  std::vector<CinematicEventType> m_eventsToListen;
};

/// A timeline clip that shows a transition on top of the current cutscene.
class CutsceneTransitionPlayableAsset : public TimelineClip {
public:
  Ref<Node> m_transitionPrefab;

  std::unique_ptr<Playable> CreatePlayable(const TimelineContext&) const override;
  static void Describe(Schema<CutsceneTransitionPlayableAsset>& schema);
};

/// A timeline clip that names the crowd's reactions. It has no effect, because there is no crowd that reacts.
class CrowdEventPlayableAsset : public TimelineClip {
public:
  std::string m_animationTriggerPlayerTeam, m_animationTriggerOppositeTeam;

  static void Describe(Schema<CrowdEventPlayableAsset>& schema);
};

/// A timeline clip that fires DisplayPlayerCard.
class DisplayPlayerCardEventPlayableAsset : public TimelineClip {
public:
  std::unique_ptr<Playable> CreatePlayable(const TimelineContext&) const override;
};

}  // namespace Zanter
