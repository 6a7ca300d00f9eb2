#pragma once
#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/text/Label.h"
#include "engine/world/Routine.h"
#include "shared/hud/WidgetType.h"

#include <functional>
#include <optional>
#include <vector>

namespace Zanter {

/// Something on the HUD. It listens to the hub until it or the match ends.
class UIHUDWidget : public UIBehaviour {
public:
  void SetVisible(bool isVisible) { GetNode().SetActive(isVisible); }

protected:
  using Gameplay = EventsContainer::Gameplay;
  using UI = EventsContainer::UI;
  static constexpr int HudPriority = 1000;

  /// `Listen<&Feed::OnKill>(Gameplay::EventPlayerKilled)`
  template <auto Method, class HubEventType> void Listen(HubEventType& event) {
    ListenForTheEnd();
    UIBehaviour::Listen<Method>(event);
  }
  /// For one that needs nothing else of the hub.
  void ListenForTheEnd() {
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

/// Eases a value from one to the other, for the bars that trail behind a change.
class TrailingValue {
public:
  void Start(float from, float to, float seconds) { *this = {from, to, seconds}; }
  void Stop() { m_seconds = 0; }
  /// None once it has arrived.
  std::optional<float> Advance(float deltatime);

  TrailingValue() = default;

private:
  TrailingValue(float from, float to, float seconds) : m_from(from), m_to(to), m_seconds(seconds) {}

  float m_from = 0, m_to = 0, m_seconds = 0, m_elapsed = 0;
};

/// Shows a name from outside as it is, whatever markup it holds.
void ShowName(Label& label, std::string_view name);
/// 0 when there is no whole.
inline float FractionOf(float value, float whole) { return whole > 0 ? value / whole : 0; }
/// The player's skater; none before he has it, and outside a match.
PawnProto* OwnPawn();
/// Those of the running match, in the order of their registration.
std::vector<Ref<ControlZone>> AllControlZones();
bool OwnPawnStandsIn(const ControlZone& zone);

}  // namespace Zanter
