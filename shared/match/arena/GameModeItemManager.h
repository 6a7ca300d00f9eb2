#pragma once
#include "shared/match/arena/BaseMapIngredient.h"

#include <array>
#include <unordered_map>
#include <vector>

namespace Zanter {

class NetworkObjectManager;

/// The parts of the arena that game modes can use, by kind and by identifier. They register themselves as long as they
/// exist, so between matches there are none.
class GameModeItemManager {
public:
  static constexpr std::array GameModeItemTypes = {
      GameModeItemType::Waypoint,     GameModeItemType::SpawnPoint,  GameModeItemType::NPCSpawner,
      GameModeItemType::ControlZone,  GameModeItemType::TriggerZone, GameModeItemType::WarmupZone,
      GameModeItemType::HealthPickup, GameModeItemType::SpawnDoor,   GameModeItemType::CameraSpline};

  GameModeItemManager();

  /// Of two with the same kind and identifier, the first one has the name.
  void RegisterItem(IGameModeItem& item);
  void UnregisterItem(IGameModeItem& item);
  /// Hands over the states that the server tells.
  void RegisterNetworkItems(NetworkObjectManager& manager) const;
  /// No item comes any more.
  void TearDown();

  /// None when there is no such item, or when it isn't a T.
  template <class T> Ref<T> GetIdentifiedItem(GameModeItemType type, const std::string& identifier) const {
    const auto& items = m_kinds.at(IndexOf(type)).m_IdentifiedGameModeItems;
    const auto found = items.find(identifier);
    return found == items.end() ? nullptr : dynamic_cast<T*>(found->second.Get());
  }
  /// In the order of their registration.
  template <class T> std::vector<Ref<T>> GetAllRegisteredItemsOfType(GameModeItemType type) const {
    std::vector<Ref<T>> all;
    for (const Ref<IGameModeItem>& item : m_kinds.at(IndexOf(type)).m_RegisteredGameModeItems) {
      if (T* typed = dynamic_cast<T*>(item.Get())) all.push_back(typed);
    }
    return all;
  }

  /// The one with that identifier, if there is one; without an identifier all of the kind.
  std::vector<Ref<BaseMapIngredient>> SelectItems(GameModeItemType type, const std::string* identifier) const;

private:
  static constexpr size_t RegisteredListMinSize = 30, IdentifiedListMinSize = 20;

  struct Kind {
    GameModeItemType m_type{};
    std::vector<Ref<IGameModeItem>> m_RegisteredGameModeItems;
    std::unordered_map<std::string, Ref<IGameModeItem>> m_IdentifiedGameModeItems;
  };
  static size_t IndexOf(GameModeItemType type) { return size_t(std::countr_zero(uint32_t(type))); }

  std::array<Kind, GameModeItemTypes.size()> m_kinds;  // by the place of their bit
  bool m_isTornDown = false;
};

}  // namespace Zanter
