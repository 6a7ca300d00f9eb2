#include "shared/match/arena/GameModeItemManager.h"

#include "base/logging/Logs.h"
#include "shared/match/arena/NetworkedMapIngredient.h"

#include <algorithm>

namespace Zanter {
namespace {

bool IsNamed(const IGameModeItem& item) { return item.Identifier().find_first_not_of(" \t\r\n") != std::string::npos; }

}  // namespace

GameModeItemManager::GameModeItemManager() {
  for (size_t i = 0; i < m_kinds.size(); ++i) {
    m_kinds[i].m_type = GameModeItemTypes[i];
    m_kinds[i].m_RegisteredGameModeItems.reserve(RegisteredListMinSize);
    m_kinds[i].m_IdentifiedGameModeItems.reserve(IdentifiedListMinSize);
  }
}

void GameModeItemManager::RegisterItem(IGameModeItem& item) {
  if (m_isTornDown) return;
  for (Kind& kind : m_kinds) {
    if (!HasAll(item.TargetType(), kind.m_type)) continue;
    if (std::ranges::find(kind.m_RegisteredGameModeItems, &item) != kind.m_RegisteredGameModeItems.end()) return;
    kind.m_RegisteredGameModeItems.push_back(&item);
    if (!IsNamed(item) || kind.m_IdentifiedGameModeItems.emplace(item.Identifier(), &item).second) continue;
    Logs::LogError(Logs::Cat::GAMEPLAY,
                   "A GameModeItem with the same identifier has already been registered for type {0} identifier {1}, "
                   "this one will be ignored",
                   item.TargetType(), item.Identifier());
  }
}

void GameModeItemManager::UnregisterItem(IGameModeItem& item) {
  if (m_isTornDown) return;
  for (Kind& kind : m_kinds) {
    if (!HasAll(item.TargetType(), kind.m_type)) continue;
    if (std::erase(kind.m_RegisteredGameModeItems, &item) == 0) {
      Logs::LogError(Logs::Cat::GAMEPLAY, "Trying to unregister an unregistered GameModeItem");
    }
    if (!IsNamed(item) || kind.m_IdentifiedGameModeItems.erase(item.Identifier()) > 0) continue;
    Logs::LogError(Logs::Cat::GAMEPLAY, "AI target was never registered or already removed for type {0} identifier {1}",
                   item.TargetType(), item.Identifier());
  }
}

void GameModeItemManager::RegisterNetworkItems(NetworkObjectManager& manager) const {
  for (const Kind& kind : m_kinds) {
    for (const Ref<IGameModeItem>& item : kind.m_RegisteredGameModeItems) {
      auto* networked = dynamic_cast<INetworkedGameModeItem*>(item.Get());
      // An item with several types is in several lists, but must be registered only once.
      const bool isFirst = networked && IndexOf(kind.m_type) == IndexOf(item->TargetType());
      if (isFirst) networked->RegisterNetworkedState(manager);
    }
  }
}

std::vector<Ref<BaseMapIngredient>> GameModeItemManager::SelectItems(GameModeItemType type,
                                                                     const std::string* identifier) const {
  if (!identifier) return GetAllRegisteredItemsOfType<BaseMapIngredient>(type);
  const auto named = GetIdentifiedItem<BaseMapIngredient>(type, *identifier);
  return named ? std::vector{named} : std::vector<Ref<BaseMapIngredient>>();
}

void GameModeItemManager::TearDown() {
  *this = {};
  m_isTornDown = true;
}

}  // namespace Zanter
