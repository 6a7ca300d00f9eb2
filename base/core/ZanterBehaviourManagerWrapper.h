#pragma once
#include "base/core/ZanterBehaviourManager.h"

namespace Zanter {

/// Runs an update loop in scenes without the application root, such as test scenes and tools.
class ZanterBehaviourManagerWrapper : public Component {
public:
  ZanterBehaviourManager* Manager() const { return m_RMB.get(); }

private:
  void WhenWoken() override { CreateRBM(); }
  void EachFrame() override;
  void EachStep() override;
  void EachLateFrame() override;
  void WhenDestroyed() override;
  void CreateRBM();

  std::unique_ptr<ZanterBehaviourManager> m_RMB;
};

}  // namespace Zanter
