#pragma once
#include "base/events/HubSubscriber.h"
#include "base/events/HubSubscriptions.h"

namespace Engine {
class World;
}

namespace Zanter {
using namespace Engine;

/// Plays the sounds of one set as things happen. The sound manager owns the handlers, which stay registered between
/// matches.
class ISoundHandler : public HubSubscriber {
public:
  virtual ~ISoundHandler() = default;
  /// Subscribes to what the handler follows in that world.
  virtual void Register(World& world) = 0;
  virtual void OnUpdate() {}
  virtual void UnRegister() { m_hub.Clear(); }

protected:
  HubSubscriptions m_hub;
};

}  // namespace Zanter
