#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

class ZanterButton;

class ScreenCareer : public BaseScreen {
public:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1); }
  static void Describe(Schema<ScreenCareer>& schema);

private:
  bool BackInternal() override { return false; }
  void RegisterEvents() override;
  void UnregisterEvents() override;

  Ref<ZanterButton> m_btnProfile, m_btnLeaderboard;
};

}  // namespace Zanter
