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

/// For timelines and animations, which reach the objects of other scenes through it.
class CinematicEventSender : public Component {
public:
  void SendEvent(CinematicEventType eventType);
  static void Describe(Schema<CinematicEventSender>& schema);
};

/// Switches its node on or off when one of its events is sent.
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

/// A clip that shows a transition over the current cutscene.
class CutsceneTransitionPlayableAsset : public TimelineClip {
public:
  Ref<Node> m_transitionPrefab;

  std::unique_ptr<Playable> CreatePlayable(const TimelineContext&) const override;
  static void Describe(Schema<CutsceneTransitionPlayableAsset>& schema);
};

/// A clip that names how the crowd would react. No crowd answers it.
class CrowdEventPlayableAsset : public TimelineClip {
public:
  std::string m_animationTriggerPlayerTeam, m_animationTriggerOppositeTeam;

  static void Describe(Schema<CrowdEventPlayableAsset>& schema);
};

/// A clip that fires DisplayPlayerCard.
class DisplayPlayerCardEventPlayableAsset : public TimelineClip {
public:
  std::unique_ptr<Playable> CreatePlayable(const TimelineContext&) const override;
};

}  // namespace Zanter
