#pragma once
#include "engine/object/Object.h"

namespace Zanter {
using namespace Engine;

/// The effects of one match, made before they are needed. There are none yet.
class GameFXPooler {
public:
  /// Where effects rest while nobody shows them.
  void Initialize(Ref<Node> owner) { m_owner = owner; }
  Ref<Node> Owner() const { return m_owner; }

private:
  Ref<Node> m_owner;
};

}  // namespace Zanter
