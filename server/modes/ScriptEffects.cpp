#include "server/modes/ScriptEffects.h"

#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/match/arena/TriggerZone.h"
#include "shared/match/data/ActivateObjectiveWidgetNotification.h"
#include "shared/match/effects/MapIngredientGameModeEffect.h"
#include "shared/match/effects/ServerEffects.h"
#include "shared/match/effects/ToggleAbilitiesGameModeEffect.h"
#include "shared/match/spawning/NPCSpawner.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/netcode/messages/match/PawnSuspensionMessageData.h"

namespace Zanter::Server {

ScriptEffects::ScriptEffects(const ArenaPlan& arena, Simulation& simulation, IMatchClients& clients)
    : m_simulation(simulation), m_clients(clients) {
  for (const Ref<BaseMapIngredient>& item : arena.Scene()->FindAll<BaseMapIngredient>()) m_items.RegisterItem(*item);
  for (Skater& skater : simulation.Skaters()) {
    if (!skater.Pawn().IsNPC()) continue;
    const auto point =
        m_items.GetIdentifiedItem<SpawnPoint>(GameModeItemType::SpawnPoint, skater.Record().m_assignedSpawnPointID);
    m_dummies.emplace_back(skater, point ? point->GetNode().Find<AIPatrolMapData>() : nullptr);
  }
}

void ScriptEffects::TickDummies() {
  for (Dummy& dummy : m_dummies) dummy.Tick(m_simulation.Skaters().front(), m_simulation.CommandTime().TickInterval());
}

void ScriptEffects::HealDummies() {
  for (const Dummy& dummy : m_dummies) {
    if (!dummy.m_skater.Pawn().IsDead()) dummy.m_skater.Abilities().InitializeAttributes();
  }
}

template <class... Effects> void ScriptEffects::LaunchAs(const BaseGameModeEffect& effect) {
  const auto apply = [this](const auto* typed) {
    if (typed) this->Apply(*typed);
  };
  (apply(dynamic_cast<const Effects*>(&effect)), ...);
}

void ScriptEffects::Launch(const BaseGameModeEffect& effect) {
  LaunchAs<AbilityGameModeEffect, ControlBotGameModeEffect, MapIngredientGameModeEffect, TeleportPawnGameModeEffect,
           ToggleAbilitiesGameModeEffect, ToggleObjectiveWidgetGameModeEffect>(effect);
}

// Pawns

std::vector<Skater*> ScriptEffects::Select(const std::optional<PawnSelector>& selector) const {
  std::vector<Skater*> selected;
  for (Skater& skater : m_simulation.Skaters()) {
    if (selector && !skater.Pawn().IsSuspended() && selector->IsAMatch(skater.Pawn())) selected.push_back(&skater);
  }
  return selected;
}

void ScriptEffects::Apply(const AbilityGameModeEffect& effect) {
  for (const Skater* skater : Select(effect.m_PawnSelector)) {
    if (!skater->Pawn().IsDead()) skater->Abilities().StartAbility(effect.m_Ability.Get());
  }
}

/// Dummies are controlled by code and have no behaviour tree. An effect that starts a tree only ends their pause.
void ScriptEffects::Apply(const ControlBotGameModeEffect& effect) {
  for (Dummy& dummy : m_dummies) {
    if (dummy.m_skater.Record().m_assignedSpawnPointID != effect.m_SpawnPointID) continue;
    dummy.SetPaused(effect.m_Type == ControlBotGameModeEffect::Type::PauseBehavior);
  }
}

void ScriptEffects::Apply(const TeleportPawnGameModeEffect& effect) {
  const auto wayPoint = m_items.GetIdentifiedItem<WayPoint>(GameModeItemType::Waypoint, effect.m_WayPointIdentifier);
  if (!wayPoint) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "{0}: there is no way point {1}", effect.Name(),
                          effect.m_WayPointIdentifier);
  }
  const Node& node = wayPoint->GetNode();
  for (Skater* skater : Select(effect.m_PawnSelector)) {
    skater->Teleport(node.Position(), node.Rotation());
    m_clients.TurnView(skater->Id(), node.Rotation());
  }
}

void ScriptEffects::Apply(const ToggleAbilitiesGameModeEffect& effect) {
  const bool locks = effect.m_AbilityState == ToggleAbilitiesGameModeEffect::AbilityState::Inactive;
  for (Skater* skater : Select(effect.m_PawnSelector)) {
    const auto locked = uint32_t(skater->Abilities().LockedAbilityTags()),
               toggled = uint32_t(effect.m_ToggledAbilityTags);
    skater->Abilities().SetLockedAbilityTags(AbilityTags(locks ? locked | toggled : locked & ~toggled));
    if (std::ranges::count(effect.m_ToggledFeatures, ToggleAbilitiesGameModeEffect::Feature::Movement)) {
      skater->m_isRooted = locks;
    }
  }
}

void ScriptEffects::Apply(const ToggleObjectiveWidgetGameModeEffect& effect) {
  for (const Skater* skater : Select(effect.m_PawnSelector)) {
    auto mark = std::make_shared<ActivateObjectiveWidgetNotification>();
    mark->m_TargetId = skater->Id();
    mark->m_UseObjectiveWidget = effect.m_IsVisible;
    m_clients.Announce(mark);
  }
}

// The arena

void ScriptEffects::Apply(const MapIngredientGameModeEffect& effect) {
  for (const Ref<BaseMapIngredient>& ingredient : effect.SelectFrom(m_items)) {
    Switch(*ingredient, effect.m_Command == MapIngredientGameModeEffect::Command::Activate);
  }
}

/// The scene isn't awake, so its objects only store the flag. Everything else that they would do is visual or audible.
void ScriptEffects::Switch(BaseMapIngredient& ingredient, bool isOn) {
  ingredient.SetActivated(isOn);
  if (auto* trigger = dynamic_cast<TriggerZone*>(&ingredient)) trigger->NetworkedProperties().m_IsActive = isOn;
  if (!HasAny(ingredient.TargetType(), GameModeItemType::SpawnPoint | GameModeItemType::NPCSpawner)) return;
  const Ref<SpawnPoint> point = ingredient.GetNode().Find<SpawnPoint>();
  for (const Dummy& dummy : m_dummies) {
    const bool isFromThere = point && dummy.m_skater.Record().m_assignedSpawnPointID == point->Identifier();
    if (isFromThere) SetSuspended(dummy.m_skater, !isOn);
  }
}

void ScriptEffects::SetSuspended(Skater& skater, bool isSuspended) {
  if (skater.Pawn().IsSuspended() == isSuspended) return;
  isSuspended ? skater.Pawn().OnSuspend() : skater.Pawn().OnUnsuspend();
  PawnSuspensionMessageData message;
  message.m_PawnNetworkID = skater.Id();
  message.m_Suspend = isSuspended;
  m_clients.Broadcast(ZanterMessageGroupIds::S2C_SUSPEND_PAWN, message);
}

}  // namespace Zanter::Server
