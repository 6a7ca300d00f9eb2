#pragma once
#include "engine/content/Asset.h"

namespace Zanter {
using namespace Engine;

/// One step of a game mode's script, such as starting a timer or showing a popup. The server runs the scripts and does
/// the rest of what an effect says; here each does the client's part of it.
class BaseGameModeEffect : public Asset {
public:
  virtual void LaunchEffect() const = 0;
};

}  // namespace Zanter
