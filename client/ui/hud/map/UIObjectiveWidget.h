#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"

namespace Zanter {

struct SpawnInfoMessageData;

/// Marker above a pawn, visible while the server says so, or above a way point, visible as long as its indicator
/// exists.
class UIObjectiveWidget : public UIHUDWidget {
public:
  uint32_t m_NetworkID = 0xFFFFFFFF;

  void Initialize(const SpawnInfoMessageData& spawnInfo);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnGameManagerDestroyed() override;
};

}  // namespace Zanter
