#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Engine {
class Drawable;
}

namespace Zanter {

/// Gives the floor of the warm-up zone on the same node the colour of its team.
class WarmupZoneView : public ZanterBehaviour {
public:
  static void Describe(Schema<WarmupZoneView>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnSwitched(bool isActivated);

  Ref<Drawable> m_Floor;
};

}  // namespace Zanter
