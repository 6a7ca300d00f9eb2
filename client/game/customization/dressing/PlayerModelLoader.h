#pragma once
#include "client/game/customization/dressing/CustomizationManager.h"
#include "engine/world/Routine.h"

#include <list>

namespace Zanter {

struct SpawnInfoMessageData;

struct PlayerModelData {
  Ref<Node> m_playerModel;
};

struct MatchPlayerModelData : PlayerModelData, CustomizationManager::Tones {
  std::shared_ptr<const SpawnInfoMessageData> m_playerSpawnInfo;
};

/// Keeps models of the players of the last match, in their own clothes, for the podium and the lobby. Main owns the
/// only instance.
class PlayerModelLoader {
public:
  static constexpr std::string_view ModelTemplate = "Templates/Wardrobe/PlayerModel";

  explicit PlayerModelLoader(World& world) : m_world(world) {}
  ~PlayerModelLoader() { m_creating.Stop(); }

  /// Replaces all models by one inactive model for each player, except for spectators. The models outlive the arena.
  /// They are created one after the other in the following frames.
  void CreateMatchPlayerModels(std::vector<std::shared_ptr<SpawnInfoMessageData>> players);
  bool IsCreatingModels() const { return bool(m_creating); }
  /// The assets of the player's clothing must already be loaded.
  MatchPlayerModelData& CreateMatchPlayerModel(Ref<Node> modelTemplate, Vec3 position, Quat rotation,
                                               std::shared_ptr<const SpawnInfoMessageData> spawnInfo);

  const std::list<MatchPlayerModelData>& PlayerModels() const { return m_PlayerModels; }
  /// These return the first matching model, or null if there is none. Bots have no profile id, so find them by their
  /// spawn info. It must be the same object with which the model was created, not a copy.
  const MatchPlayerModelData* GetPlayerModel(std::string_view profileId) const;
  const MatchPlayerModelData* GetPlayerModel(const SpawnInfoMessageData& spawnInfo) const;

  void DestroyAllModels();
  /// Does nothing if the model of the entry has already been destroyed.
  void DestroyModel(const MatchPlayerModelData& entry);

private:
  Routine CreateOneByOne(std::vector<std::shared_ptr<SpawnInfoMessageData>> players);
  template <class F> const MatchPlayerModelData* FindModel(F isWanted) const;

  World& m_world;
  std::list<MatchPlayerModelData> m_PlayerModels;
  RoutineHandle m_creating;
};

}  // namespace Zanter
