#include "shared/match/scripting/GameModeTutorialWorkshopHandler.h"

#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "base/logging/Logs.h"
#include "engine/content/Content.h"
#include "shared/match/data/TutorialWorkshop.h"

namespace Zanter {
namespace {

template <class T> int32_t PlaceIn(const std::vector<Ref<T>>& list, const T& asset) {
  const auto found = std::ranges::find(list, &asset, &Ref<T>::Get);
  return found == list.end() ? GameModeTutorialWorkshopHandler::Invalid_Id : int32_t(found - list.begin());
}

}  // namespace

void GameModeTutorialWorkshopHandler::Initialize(WorkshopMessageData& record, Content& content) {
  m_CurrentWorkshopData = &record;
  m_TutorialWorkshops = content.LoadAll<TutorialWorkshop>(Folder);
  if (!m_TutorialWorkshops.empty()) return;
  Logs::LogInfo(Logs::Cat::UI, "GameModeTutorialWorkshopHandler - Tutorial Workshops ressource initialization failed");
}

void GameModeTutorialWorkshopHandler::UpdateState() {
  if (CurrentId() == Invalid_Id) return;
  UpdateCurrentWorkshop();
  UpdateObjectiveCount();
}

void GameModeTutorialWorkshopHandler::UpdateCurrentWorkshop() {
  TutorialWorkshop* workshop = ResolveWorkshopFromID(CurrentId());
  if (std::exchange(m_ClientCurrentWorkshopID, CurrentId()) != CurrentId()) {
    m_ClientIsWorkshopCompleted = false;
    EventsContainer::Gameplay::FireLaunchTutorialWorkshopStart(workshop);
  } else if (m_CurrentWorkshopData->m_IsWorkshopCompleted && !std::exchange(m_ClientIsWorkshopCompleted, true)) {
    EventsContainer::Gameplay::FireLaunchTutorialWorkshopEnd(workshop);
  }
}

void GameModeTutorialWorkshopHandler::UpdateObjectiveCount() {
  for (ObjectiveMessageData& objective : m_CurrentWorkshopData->m_ObjectivesData) {
    if (objective.m_ObjectiveID == Invalid_Id || !objective.m_IsCountDirty) continue;
    EventsContainer::UI::FireTutorialObjectiveUpdated(objective.m_ObjectiveID, objective.m_ObjectiveCount);
    if (objective.m_IsCompleted) EventsContainer::UI::FireTutorialObjectiveCompleted(objective.m_ObjectiveID);
    objective.ResetDirtyCountFlag();
  }
}

TutorialWorkshop* GameModeTutorialWorkshopHandler::ResolveWorkshopFromID(int32_t id) const {
  return size_t(id) < m_TutorialWorkshops.size() ? m_TutorialWorkshops[size_t(id)].Get() : nullptr;
}

int32_t GameModeTutorialWorkshopHandler::ResolveWorkshopID(const TutorialWorkshop& workshop) const {
  return PlaceIn(m_TutorialWorkshops, workshop);
}

const std::vector<Ref<TutorialObjective>>* GameModeTutorialWorkshopHandler::ResolveObjectivesFromWorkshop(
    int32_t workshopId) const {
  const TutorialWorkshop* workshop = ResolveWorkshopFromID(workshopId);
  return workshop ? &workshop->m_Objectives : nullptr;
}

int32_t GameModeTutorialWorkshopHandler::ResolveObjectiveIDFromObjectiveData(const TutorialObjective& objective) const {
  const TutorialWorkshop* workshop = ResolveWorkshopFromID(CurrentId());
  if (!workshop) {
    Logs::LogInfo(Logs::Cat::UI,
                  "GameModeTutorialWorkshopHandler - ResolveObjectiveIDFromObjectiveData - Current workshop ID is "
                  "invalid, is a workshop started?");
    return Invalid_Id;
  }
  const int32_t id = PlaceIn(workshop->m_Objectives, objective);
  if (id != Invalid_Id) return id;
  Logs::LogInfo(Logs::Cat::UI, "GameModeTutorialWorkshopHandler - Couldn't resolve: {0} for current workshop: {1}",
                objective.Name(), workshop->Name());
  return Invalid_Id;
}

}  // namespace Zanter
