#pragma once
#include "shared/match/arena/BaseMapIngredient.h"

#include <array>
#include <unordered_map>
#include <vector>

namespace Zanter {

class NetworkObjectManager;

/// Registry of the arena's parts that game modes can use, by type and identifier. Parts are registered as long as they
/// exist, so the registry is empty between matches.
class GameModeItemManager {
public:
  static constexpr std::array GameModeItemTypes = {
      GameModeItemType::Waypoint,     GameModeItemType::SpawnPoint,  GameModeItemType::NPCSpawner,
      GameModeItemType::ControlZone,  GameModeItemType::TriggerZone, GameModeItemType::WarmupZone,
      GameModeItemType::HealthPickup, GameModeItemType::SpawnDoor,   GameModeItemType::CameraSpline};

  GameModeItemManager();

  /// If two items share type and identifier, lookups by identifier find the first one.
  void RegisterItem(IGameModeItem& item);
  void UnregisterItem(IGameModeItem& item);
  /// Registers the states that the server replicates.
  void RegisterNetworkItems(NetworkObjectManager& manager) const;
  /// Removes all items. Later registrations are ignored.
  void TearDown();

  /// Returns null if no item is found, or if it isn't a T.
  template <class T> Ref<T> GetIdentifiedItem(GameModeItemType type, const std::string& identifier) const {
    const auto& items = m_kinds.at(IndexOf(type)).m_IdentifiedGameModeItems;
    const auto found = items.find(identifier);
    return found == items.end() ? nullptr : dynamic_cast<T*>(found->second.Get());
  }
  /// Returns the items in the order of their registration.
  template <class T> std::vector<Ref<T>> GetAllRegisteredItemsOfType(GameModeItemType type) const {
    std::vector<Ref<T>> all;
    for (const Ref<IGameModeItem>& item : m_kinds.at(IndexOf(type)).m_RegisteredGameModeItems) {
      if (T* typed = dynamic_cast<T*>(item.Get())) all.push_back(typed);
    }
    return all;
  }

  /// Returns the item with this identifier, or all items of the type if `identifier` is null. Empty if nothing is
  /// found.
  std::vector<Ref<BaseMapIngredient>> SelectItems(GameModeItemType type, const std::string* identifier) const;

private:
  static constexpr size_t RegisteredListMinSize = 30, IdentifiedListMinSize = 20;

  struct Kind {
    GameModeItemType m_type{};
    std::vector<Ref<IGameModeItem>> m_RegisteredGameModeItems;
    std::unordered_map<std::string, Ref<IGameModeItem>> m_IdentifiedGameModeItems;
  };
  static size_t IndexOf(GameModeItemType type) { return size_t(std::countr_zero(uint32_t(type))); }

  std::array<Kind, GameModeItemTypes.size()> m_kinds;  // the index is the position of the type's bit
  bool m_isTornDown = false;
};

}  // namespace Zanter
