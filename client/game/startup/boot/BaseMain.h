#pragma once
#include "base/core/Singleton.h"
#include "base/core/ZanterBehaviourManagerWrapper.h"

namespace Zanter {

/// Stands in Main's place in test scenes, where only the update loop is needed.
class BaseMain : public Singleton<BaseMain> {
public:
  /// None after TearDown.
  ZanterBehaviourManager* BHVManager() const { return m_loop ? m_loop->Manager() : nullptr; }
  void TearDown() { DestroyNow(m_loop); }

private:
  void OnAwake() override { m_loop = GetNode().Add<ZanterBehaviourManagerWrapper>(); }

  Ref<ZanterBehaviourManagerWrapper> m_loop;
};

}  // namespace Zanter
