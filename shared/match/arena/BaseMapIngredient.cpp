#include "shared/match/arena/BaseMapIngredient.h"

#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/match/arena/GameModeItemManager.h"

namespace Zanter {

void BaseMapIngredient::Describe(Schema<BaseMapIngredient>& schema) {
  schema.Fields<&BaseMapIngredient::m_Identifier>();
}

void BaseMapIngredient::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  if (auto* items = GetWorld().Get<GameModeItemManager>()) items->RegisterItem(*this);
}

void BaseMapIngredient::OnDestroying() {
  if (auto* items = GetWorld().Get<GameModeItemManager>()) items->UnregisterItem(*this);
}

void BaseMapIngredient::Switch(bool isActivated) {
  m_IsActivated = isActivated;
  OnSwitched(isActivated);
  m_switched.Raise(isActivated);
}

}  // namespace Zanter
