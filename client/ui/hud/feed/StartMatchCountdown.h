#pragma once
#include "client/ui/widgets/UIBehaviour.h"

namespace Zanter {

/// Marks where a template shows the countdown to the start of the match. Bound elements of the HUD do the counting.
class StartMatchCountdown : public UIBehaviour {
public:
  void SetTeamColor() {}

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
};

}  // namespace Zanter
