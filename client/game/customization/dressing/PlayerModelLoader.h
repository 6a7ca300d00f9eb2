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

/// Keeps the players of the last match as they dress off the rink, for the podium and the lobby. Main has the only one.
class PlayerModelLoader {
public:
  static constexpr std::string_view ModelTemplate = "Templates/Wardrobe/PlayerModel";

  explicit PlayerModelLoader(World& world) : m_world(world) {}
  ~PlayerModelLoader() { m_creating.Stop(); }

  /// Takes the place of all models: a switched-off one for each, which outlasts the arena. They come one after the
  /// other, in the next frames.
  void CreateMatchPlayerModels(std::vector<std::shared_ptr<SpawnInfoMessageData>> players);
  bool IsCreatingModels() const { return bool(m_creating); }
  /// What the player wears must have been loaded.
  MatchPlayerModelData& CreateMatchPlayerModel(Ref<Node> modelTemplate, Vec3 position, Quat rotation,
                                               std::shared_ptr<const SpawnInfoMessageData> spawnInfo);

  const std::list<MatchPlayerModelData>& PlayerModels() const { return m_PlayerModels; }
  /// The first with that id; none when there is none. Bots have no id, so find those by their spawn record.
  const MatchPlayerModelData* GetPlayerModel(std::string_view profileId) const;
  const MatchPlayerModelData* GetPlayerModel(const SpawnInfoMessageData& spawnInfo) const;

  void DestroyAllModels();
  /// An entry whose model is gone already stays.
  void DestroyModel(const MatchPlayerModelData& entry);

private:
  Routine CreateOneByOne(std::vector<std::shared_ptr<SpawnInfoMessageData>> players);
  template <class F> const MatchPlayerModelData* FindModel(F isWanted) const;

  World& m_world;
  std::list<MatchPlayerModelData> m_PlayerModels;
  Running m_creating;
};

}  // namespace Zanter
