#pragma once
#include "base/events/HubEvent.h"

#include <tuple>

namespace Zanter {

class PlayerBHV;

enum class HealthState : int32_t { Down, Stagger, Normal };

struct EventArgs {};

struct ActivateEventArgs : EventArgs {
  bool activate = false;
  void Set(bool value) { activate = value; }
};
struct PlayerWheelsEventArgs : ActivateEventArgs {};
struct PlayerGrabEventArgs : ActivateEventArgs {};

struct PlayerHealthStateChangedArgs : EventArgs {
  HealthState healthState = HealthState::Normal;
  float duration = 0;  // seconds

  void Set(HealthState state, float seconds) {
    healthState = state;
    duration = seconds;
  }
};

/// Hub events about a single player. Each type of argument has one record, which is overwritten whenever an event
/// fires, so handlers must copy what they want to keep. Fire from the main thread only.
class PlayerEventContainer {
public:
  // The first argument of a handler is the container that fired the event.
  template <class Args> using PlayerEvent = HubEvent<PlayerEventContainer&, const Args&>;

  explicit PlayerEventContainer(Zanter::PlayerBHV* pbhv) : m_pbhv(pbhv) {}
  PlayerEventContainer(const PlayerEventContainer&) = delete;

  /// The player that the events are about.
  Zanter::PlayerBHV* PlayerBHV() const { return m_pbhv; }
  template <class T> T& GetEventArgs() { return std::get<T>(m_eventArgsCache); }

  PlayerEvent<PlayerWheelsEventArgs> PlayerWheels;
  PlayerEvent<PlayerGrabEventArgs> PlayerGrab;  // the player has grabbed or released the ball
  PlayerEvent<PlayerHealthStateChangedArgs> PlayerHealthStateChanged;
  PlayerEvent<ActivateEventArgs> PlayerThrowInit;
  PlayerEvent<EventArgs> PlayerOutOfArenaEntrance;

  void FirePlayerWheels(bool active) { Fire(PlayerWheels, active); }
  void FirePlayerGrab(bool active) { Fire(PlayerGrab, active); }
  void FirePlayerHealthStateChanged(HealthState healthState, float duration) {
    Fire(PlayerHealthStateChanged, healthState, duration);
  }
  void FirePlayerThrowInit(bool init) { Fire(PlayerThrowInit, init); }
  void FirePlayerOutOfArenaEntrance() { PlayerOutOfArenaEntrance.Fire(*this, GetEventArgs<EventArgs>()); }

private:
  template <class Args, class... Values> void Fire(const PlayerEvent<Args>& event, Values... values) {
    GetEventArgs<Args>().Set(values...);
    event.Fire(*this, GetEventArgs<Args>());
  }

  Zanter::PlayerBHV* const m_pbhv;
  std::tuple<EventArgs, PlayerWheelsEventArgs, PlayerGrabEventArgs, PlayerHealthStateChangedArgs, ActivateEventArgs>
      m_eventArgsCache;
};

}  // namespace Zanter
