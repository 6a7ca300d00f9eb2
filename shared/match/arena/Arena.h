#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Bounds.h"
#include "shared/match/data/GameModeType.h"

#include <optional>
#include <string>
#include <vector>

namespace Zanter {

class GameModeBlueprintBase;

/// The root of an arena's scene. It announces when the arena is ready, limits how far pawns can move, and lists the
/// game modes that can be played here.
class Arena : public ZanterBehaviour {
public:
  const std::string& FriendlyName() const { return m_friendlyName; }
  bool IsEditorOnly() const { return m_IsEditorOnly; }
  void SetIsEditorOnly(bool isEditorOnly) { m_IsEditorOnly = isEditorOnly; }
  /// A simplified model of the arena for tools. May be null.
  Ref<Node> SimplifiedArenaPrefab() const { return m_simplifiedArenaPrefab; }

  /// Bounds of the area that pawns can reach. Positions on the wire are quantised to it, so client and server need the
  /// same value. Available before the arena wakes up. Empty if the scene doesn't mark the area with a disabled box
  /// collider.
  std::optional<Bounds> PlayableSpace() const;

  /// Prevents the arena from opening when it starts. Used for an arena that is preloaded behind the menus.
  void KeepClosed() { m_opensAtStart = false; }
  /// Switches on sky, light and sound, and announces the arena. Called when a match is about to be played here.
  void Open();

  void RegisterGameMode(Ref<GameModeBlueprintBase> blueprint) { m_gameModeBlueprintsRegistered.push_back(blueprint); }
  void UnregisterGameMode(Ref<GameModeBlueprintBase> blueprint) {
    std::erase(m_gameModeBlueprintsRegistered, blueprint);
  }
  /// Returns the first registered mode of this type. Logs an error and returns null if the arena has none.
  Ref<GameModeBlueprintBase> GetGameModeBlueprintByType(GameModeType type) const;

  static void Describe(Schema<Arena>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnStart() override;

  std::string m_friendlyName = "Very cool Arena";
  bool m_IsEditorOnly = false;  // tools may load such an arena without marked bounds
  Ref<Node> m_GameplayArea, m_simplifiedArenaPrefab;
  Ref<Node> m_Atmosphere;  // sky, light and sound, which would disturb the menus; inactive until Open()
  bool m_opensAtStart = true;
  std::vector<Ref<GameModeBlueprintBase>> m_gameModeBlueprintsRegistered;
};

}  // namespace Zanter
