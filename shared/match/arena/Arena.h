#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Bounds.h"
#include "shared/match/data/GameModeType.h"

#include <optional>
#include <string>
#include <vector>

namespace Zanter {

class GameModeBlueprintBase;

/// The root of an arena's scene. It tells when the arena is ready, how far skaters can get, and which game modes can be
/// played here.
class Arena : public ZanterBehaviour {
public:
  const std::string& FriendlyName() const { return m_friendlyName; }
  bool IsEditorOnly() const { return m_IsEditorOnly; }
  void SetIsEditorOnly(bool isEditorOnly) { m_IsEditorOnly = isEditorOnly; }
  /// A plain likeness for tools; may be none.
  Ref<Node> SimplifiedArenaPrefab() const { return m_simplifiedArenaPrefab; }

  /// Positions on the wire are cut to it, so both ends need the same one. It is known before the arena wakes. None when
  /// the scene doesn't mark it out with a disabled box.
  std::optional<Bounds> PlayableSpace() const;

  /// Keeps the arena from opening when it starts. A preloaded one waits behind the menus.
  void KeepClosed() { m_opensAtStart = false; }
  /// A match is about to be played here.
  void Open();

  void RegisterGameMode(Ref<GameModeBlueprintBase> blueprint) { m_gameModeBlueprintsRegistered.push_back(blueprint); }
  void UnregisterGameMode(Ref<GameModeBlueprintBase> blueprint) {
    std::erase(m_gameModeBlueprintsRegistered, blueprint);
  }
  /// The first of its type; none, and an error line, when this arena has none.
  Ref<GameModeBlueprintBase> GetGameModeBlueprintByType(GameModeType type) const;

  static void Describe(Schema<Arena>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnStart() override;

  std::string m_friendlyName = "Very cool Arena";
  bool m_IsEditorOnly = false;  // tools may do without a marked space
  Ref<Node> m_GameplayArea, m_simplifiedArenaPrefab;
  Ref<Node> m_Atmosphere;  // sky, light and sound that would spoil the menus: off until it opens
  bool m_opensAtStart = true;
  std::vector<Ref<GameModeBlueprintBase>> m_gameModeBlueprintsRegistered;
};

}  // namespace Zanter
