#pragma once
#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/text/Label.h"
#include "engine/object/Node.h"
#include "engine/world/Routine.h"
#include "shared/hud/WidgetType.h"

#include <functional>
#include <optional>
#include <vector>

namespace Zanter {

/// Base class of the HUD's widgets. It unsubscribes from all events of the hub when the widget is destroyed or the
/// match ends.
class UIHUDWidget : public UIBehaviour {
public:
  void SetVisible(bool isVisible) { GetNode().SetActive(isVisible); }

protected:
  using Gameplay = EventsContainer::Gameplay;
  using UI = EventsContainer::UI;
  static constexpr int HudPriority = 1000;

  /// Subscribes a method to an event: `Listen<&Feed::OnKill>(Gameplay::EventPlayerKilled)`
  template <auto Method, class HubEventType> void Listen(HubEventType& event) {
    ListenForMatchEnd();
    UIBehaviour::Listen<Method>(event);
  }
  /// Subscribes only to the end of the match, for widgets that override OnGameManagerDestroyed but listen to no other
  /// event.
  void ListenForMatchEnd() {
    if (!std::exchange(m_hasListened, true)) {
      UIBehaviour::Listen<&UIHUDWidget::OnMatchEnds>(Gameplay::GameManagerDestroyed);
    }
  }
  virtual void OnGameManagerDestroyed() {}

private:
  void OnMatchEnds(GameManager*) {
    StopListening();
    OnGameManagerDestroyed();
  }

  bool m_hasListened = false;
};

/// Interpolates a value over time, for bars that follow a change with a delay.
class TrailingValue {
public:
  void Start(float from, float to, float seconds) { *this = {from, to, seconds}; }
  void Stop() { m_seconds = 0; }
  /// Returns the current value, or nullopt once the target value has been reached.
  std::optional<float> Advance(float deltatime);

  TrailingValue() = default;

private:
  TrailingValue(float from, float to, float seconds) : m_from(from), m_to(to), m_seconds(seconds) {}

  float m_from = 0, m_to = 0, m_seconds = 0, m_elapsed = 0;
};

/// Shows a player's name. Markup in the name is shown literally.
void ShowName(Label& label, std::string_view name);
/// Shows `timer`, a time in seconds. In `format`, {0} stands for the minutes and {1} for the seconds.
void ShowClock(Label& label, std::string_view format, float timer);
/// Returns 0 if `max` is 0.
inline float FractionOf(float value, float max) { return max > 0 ? value / max : 0; }
/// Returns the local player's skater. Null outside a match and before the skater has spawned.
PawnProto* LocalPawn();
/// Returns the control zones of the running match in the order of their registration.
std::vector<Ref<ControlZone>> AllControlZones();
bool IsLocalPawnIn(const ControlZone& zone);

}  // namespace Zanter
