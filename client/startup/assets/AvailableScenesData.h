#pragma once
#include "client/match/data/GameModeType.h"
#include "engine/content/Asset.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {
class Content;
class Scenes;
}  // namespace Engine

namespace Zanter {

using namespace Engine;

/// An arena, as the catalogue lists it.
struct ArenaSceneData {
  enum class SceneType { Production, Gym, OfflineGym };

  /// A further scene that is loaded with the arena, such as its surroundings.
  struct SubSceneData {
    std::string m_path;
    std::string_view Name() const;
    static void Describe(Schema<SubSceneData>& schema);
  };

  std::string m_path;
  SceneType m_type = SceneType::Production;
  std::vector<SubSceneData> m_subSceneData;                                    // in the order of loading
  std::vector<GameModeType> m_gameModeBluePrintDatas = {GameModeType::Empty};  // what can be played there

  /// The scene's name is the last part of its path.
  std::string_view Name() const;
  bool CanBeLoaded(const Scenes& scenes) const;
  static void Describe(Schema<ArenaSceneData>& schema);
};

/// The catalogue of all scenes between which the game moves.
class AvailableScenesData : public Asset {
public:
  /// None when this build has no catalogue.
  static Ref<AvailableScenesData> GetOrLoadAsset(Content& content);

  const std::string& MenuSceneName() const { return m_menuSceneName; }
  const std::string& HudSceneName() const { return m_hudSceneName; }
  const std::string& EndMatchSceneName() const { return m_endMatchSceneName; }
  const std::vector<ArenaSceneData>& ArenaScenesDatas() const { return m_arenaScenesDatas; }

  /// None when there is no such arena.
  const ArenaSceneData* FindArena(std::string_view name) const;
  /// Menu, HUD and end of match, in capitals or not.
  bool IsMenuScene(std::string_view name) const;

  static void Describe(Schema<AvailableScenesData>& schema);

private:
  std::string m_menuSceneName = "Menu", m_hudSceneName = "Hud", m_endMatchSceneName = "EndMatch";
  std::vector<ArenaSceneData> m_arenaScenesDatas;
};

}  // namespace Zanter
