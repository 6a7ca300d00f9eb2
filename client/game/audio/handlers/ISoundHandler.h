#pragma once
#include "base/events/HubSubscriber.h"

namespace Zanter {

/// Plays the sounds of one set as things happen. It belongs to the sound manager, and stays registered between matches.
class ISoundHandler : public HubSubscriber {
public:
  virtual ~ISoundHandler() = default;
  virtual void Register() = 0;
  virtual void OnUpdate() {}
  virtual void UnRegister() = 0;
};

}  // namespace Zanter
