#pragma once
#include "base/core/Singleton.h"
#include "base/core/ZanterBehaviourManagerWrapper.h"

namespace Zanter {

/// Replaces Main in test scenes that only need the update loop.
class BaseMain : public Singleton<BaseMain> {
public:
  /// The update loop. Null after TearDown.
  ZanterBehaviourManager* BHVManager() const { return m_loop ? m_loop->Manager() : nullptr; }
  void TearDown() { DestroyNow(m_loop); }

private:
  void OnAwake() override { m_loop = GetNode().Add<ZanterBehaviourManagerWrapper>(); }

  Ref<ZanterBehaviourManagerWrapper> m_loop;
};

}  // namespace Zanter
