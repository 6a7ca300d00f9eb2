#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// The root of one match. Its node also carries the parts that a match needs, such as its announcer, and goes as a
/// whole.
class GameManager : public Engine::Component {
public:
  void InitializeGameManager() {}
  void DestroyGameManager();

  bool m_GhostActivated = false;
};

}  // namespace Zanter
