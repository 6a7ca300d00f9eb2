#include "client/game/match/arena/BaseMapIngredient.h"

#include "client/game/match/arena/GameModeItemManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/type/Schema.h"

namespace Zanter {

void BaseMapIngredient::Describe(Schema<BaseMapIngredient>& schema) {
  schema.Fields<&BaseMapIngredient::m_Identifier>();
}

void BaseMapIngredient::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  if (Main::Instance) Main::Instance->GameModeItemManager().RegisterItem(*this);
}

void BaseMapIngredient::OnDestroying() {
  if (Main::Instance) Main::Instance->GameModeItemManager().UnregisterItem(*this);
}

}  // namespace Zanter
