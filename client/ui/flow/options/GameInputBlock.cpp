#include "client/ui/flow/options/GameInputBlock.h"

#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/input/Input.h"
#include "engine/world/World.h"
#include "shared/input/InputActionIds.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

bool CanLeaveMatch(World& world) {
  if (!ScreenManager::Get()->IsScreenOpen(ScreenType::Hud)) return false;
  return world.Get<DataManager>()->m_lastServerArenaStartConfig.m_gameMode != GameModeType::Tutorial ||
         UIControllerProgression::Get()->IsOnboardingFinished() ||
         Main::Instance->NetworkManager().IsServerUnresponsive();
}

void GameInputBlock::Set(Input& input, bool blocks) {
  s_count += int(blocks) - int(std::exchange(m_blocks, blocks));
  input.EnableCategory(InputActionIds::Default, s_count == 0);
}

}  // namespace Zanter
