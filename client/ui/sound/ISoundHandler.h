#pragma once
#include "base/events/HubSubscriber.h"
#include "base/events/HubSubscriptions.h"

namespace Engine {
class World;
}

namespace Zanter {
using namespace Engine;

/// Base of the classes that play the sounds of one sound set when something happens in the game. The SoundManager owns
/// them. They stay registered between matches.
class ISoundHandler : public HubSubscriber {
public:
  virtual ~ISoundHandler() = default;
  /// Subscribes to the events of that world which the handler needs.
  virtual void Register(World& world) = 0;
  virtual void OnUpdate() {}
  virtual void UnRegister() { m_hub.Clear(); }

protected:
  HubSubscriptions m_hub;
};

}  // namespace Zanter
