#include "shared/match/arena/Arena.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/physics/Collider.h"
#include "engine/type/Schema.h"
#include "engine/world/Scene.h"
#include "engine/world/World.h"
#include "shared/match/modes/GameModeBlueprintBase.h"

namespace Zanter {

void Arena::Describe(Schema<Arena>& schema) {
  schema.Fields<&Arena::m_friendlyName, &Arena::m_IsEditorOnly>();
  schema.Optional<&Arena::m_simplifiedArenaPrefab, &Arena::m_GameplayArea, &Arena::m_Atmosphere>();
}

std::optional<Bounds> Arena::PlayableSpace() const {
  const Ref<BoxCollider> box = m_GameplayArea ? m_GameplayArea->Find<BoxCollider>() : nullptr;
  if (!box || box->IsEnabled()) return {};
  return box->GetBounds();
}

void Arena::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true);
  if (PlayableSpace()) return;
  const Ref<Scene> scene = GetWorld().SceneOf(GetNode());
  const std::string sceneName = scene ? scene->Name() : "";
  if (m_GameplayArea) {
    return Logs::LogError(
        Logs::Cat::GAMEPLAY,
        "INVALID VALUE: Gameplay Bounds in scene({0}) on object({1}) must have an inactive box collider.", sceneName,
        GetNode().Name());
  }
  Logs::Log(Logs::Cat::GAMEPLAY, m_IsEditorOnly ? Logs::Level::WARNING : Logs::Level::ERROR,
            "Arena: Gameplay Area is not specified in the Arena script for scene ({0}) on object({1}). Bandwidth will "
            "not be optimized when replicating position.",
            sceneName, GetNode().Name());
}

void Arena::OnStart() {
  if (m_opensAtStart) Open();
}

void Arena::Open() {
  if (m_Atmosphere) m_Atmosphere->SetActive(true);
  EventsContainer::Gameplay::FireArenaInitialized(this);
}

Ref<GameModeBlueprintBase> Arena::GetGameModeBlueprintByType(GameModeType type) const {
  for (const Ref<GameModeBlueprintBase>& blueprint : m_gameModeBlueprintsRegistered) {
    if (blueprint && blueprint->GetGameModeType() == type) return blueprint;
  }
  Logs::LogError(Logs::Cat::GAMEPLAY, "No GameModeBlueprint found for requested GameModeType : {0}", type);
  return {};
}

}  // namespace Zanter
