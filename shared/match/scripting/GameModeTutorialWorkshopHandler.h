#pragma once
#include "engine/object/Object.h"
#include "shared/netcode/messages/match/WorkshopMessageData.h"

#include <vector>

namespace Engine {
class Content;
}

namespace Zanter {

class TutorialObjective;
class TutorialWorkshop;

/// Knows the tutorial's workshops by the numbers in its record: a workshop's is its place by name, an objective's its
/// place in its workshop. On a client it also tells the hub what is new in that record.
class GameModeTutorialWorkshopHandler {
public:
  static constexpr int32_t Invalid_Id = -1;
  static constexpr std::string_view Folder = "Tutorial/Workshops";

  /// The record outlives it.
  void Initialize(WorkshopMessageData& record, Content& content);
  /// After each snapshot.
  void UpdateState();

  /// None before it is initialized.
  WorkshopMessageData* CurrentWorkshopData() const { return m_CurrentWorkshopData; }

  // None, or Invalid_Id, for what isn't known.
  TutorialWorkshop* ResolveWorkshopFromID(int32_t id) const;
  int32_t ResolveWorkshopID(const TutorialWorkshop& workshop) const;
  const std::vector<Ref<TutorialObjective>>* ResolveObjectivesFromWorkshop(int32_t workshopId) const;
  /// In the running workshop.
  int32_t ResolveObjectiveIDFromObjectiveData(const TutorialObjective& objective) const;

private:
  int32_t CurrentId() const { return m_CurrentWorkshopData ? m_CurrentWorkshopData->m_WorkshopID : Invalid_Id; }
  void UpdateCurrentWorkshop();
  void UpdateObjectiveCount();

  WorkshopMessageData* m_CurrentWorkshopData = nullptr;
  std::vector<Ref<TutorialWorkshop>> m_TutorialWorkshops;
  // What the hub was told
  int32_t m_ClientCurrentWorkshopID = Invalid_Id;
  bool m_ClientIsWorkshopCompleted = false;
};

}  // namespace Zanter
