#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// Lets the viewers of a stream take part in the match.
class TwitchManager : public Engine::Component {
public:
  void Initialize() {}
  void TearDown() {}
};

}  // namespace Zanter
