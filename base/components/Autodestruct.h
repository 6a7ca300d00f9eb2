#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

/// Destroys its node after some seconds.
class Autodestruct : public ZanterBehaviour {
public:
  static void Describe(Schema<Autodestruct>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
  void OnStart() override { m_CountDown = m_lifetime; }
  void OnUpdate(float deltatime) override;

  float m_lifetime = 1;
  float m_CountDown = 0;
};

}  // namespace Zanter
