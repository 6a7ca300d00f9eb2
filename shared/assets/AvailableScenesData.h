#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Enum.h"
#include "shared/match/data/GameModeType.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {
class Content;
class Scenes;
}  // namespace Engine

namespace Zanter {

using namespace Engine;

/// An entry of the catalogue of arenas.
struct ArenaSceneData {
  enum class SceneType { Production, Gym, OfflineGym };

  /// An additional scene that is loaded together with the arena, such as its surroundings.
  struct SubSceneData {
    std::string m_path;
    std::string_view Name() const;
    static void Describe(Schema<SubSceneData>& schema);
  };

  /// A game mode that can be played in the arena.
  struct GameModeBluePrintData {
    GameModeType m_type = GameModeType::Empty;
    std::string_view Name() const { return NameOf(m_type); }
    static void Describe(Schema<GameModeBluePrintData>& schema);
  };

  ArenaSceneData() = default;
  explicit ArenaSceneData(std::string path, SceneType type = SceneType::Production)
      : m_path(std::move(path)), m_type(type) {}
  /// Takes the game modes from the blueprints in the arena's scene.
  template <class Blueprints>
  ArenaSceneData(std::string path, SceneType type, const Blueprints& blueprints)
      : m_path(std::move(path)), m_type(type), m_gameModeBluePrintDatas() {
    for (const auto& blueprint : blueprints) m_gameModeBluePrintDatas.push_back({blueprint->GetGameModeType()});
  }

  std::string m_path;
  SceneType m_type = SceneType::Production;
  std::vector<SubSceneData> m_subSceneData;  // in the order in which they are loaded
  std::vector<GameModeBluePrintData> m_gameModeBluePrintDatas = {{GameModeType::Empty}};

  /// Returns the last part of the scene's path.
  std::string_view Name() const;
  bool CanBeLoaded(const Scenes& scenes) const;
  static void Describe(Schema<ArenaSceneData>& schema);
};

/// The catalogue of all scenes that the game can switch to.
class AvailableScenesData : public Asset {
public:
  enum class NonArenaSceneId { Menu, Hud, EndMatch };

  /// Returns null if this build has no catalogue.
  static Ref<AvailableScenesData> GetOrLoadAsset(Content& content);

  const std::string& MenuSceneName() const { return m_menuSceneName; }
  const std::string& HudSceneName() const { return m_hudSceneName; }
  const std::string& EndMatchSceneName() const { return m_endMatchSceneName; }
  const std::vector<ArenaSceneData>& ArenaScenesDatas() const { return m_arenaScenesDatas; }

  /// Returns null if there is no such arena.
  const ArenaSceneData* FindArena(std::string_view name) const;
  /// Returns whether it is the scene of the menu, the HUD or the end of a match. Ignores upper and lower case.
  bool IsMenuScene(std::string_view name) const;

  static void Describe(Schema<AvailableScenesData>& schema);

private:
  std::string m_menuSceneName{NameOf(NonArenaSceneId::Menu)}, m_hudSceneName{NameOf(NonArenaSceneId::Hud)},
      m_endMatchSceneName{NameOf(NonArenaSceneId::EndMatch)};
  std::vector<ArenaSceneData> m_arenaScenesDatas;
};

}  // namespace Zanter
