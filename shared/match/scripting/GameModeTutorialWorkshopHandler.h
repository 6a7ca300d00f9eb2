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

/// Translates between the tutorial's workshops and the numbers that identify them in network records. The number of a
/// workshop is its index when sorted by name; the number of an objective is its index in its workshop. On a client it
/// also fires events of the hub for changes in the record.
class GameModeTutorialWorkshopHandler {
public:
  static constexpr int32_t Invalid_Id = -1;
  static constexpr std::string_view Folder = "Tutorial/Workshops";

  /// The record must outlive this object.
  void Initialize(WorkshopMessageData& record, Content& content);
  /// Fires the events for what has changed. Called after each snapshot.
  void UpdateState();

  /// Null before Initialize.
  WorkshopMessageData* CurrentWorkshopData() const { return m_CurrentWorkshopData; }

  // These return null or Invalid_Id if the object is unknown.
  TutorialWorkshop* ResolveWorkshopFromID(int32_t id) const;
  int32_t ResolveWorkshopID(const TutorialWorkshop& workshop) const;
  const std::vector<Ref<TutorialObjective>>* ResolveObjectivesFromWorkshop(int32_t workshopId) const;
  /// Searches the running workshop only.
  int32_t ResolveObjectiveIDFromObjectiveData(const TutorialObjective& objective) const;

private:
  int32_t CurrentId() const { return m_CurrentWorkshopData ? m_CurrentWorkshopData->m_WorkshopID : Invalid_Id; }
  void UpdateCurrentWorkshop();
  void UpdateObjectiveCount();

  WorkshopMessageData* m_CurrentWorkshopData = nullptr;
  std::vector<Ref<TutorialWorkshop>> m_TutorialWorkshops;
  // State that was last announced through the hub
  int32_t m_ClientCurrentWorkshopID = Invalid_Id;
  bool m_ClientIsWorkshopCompleted = false;
};

}  // namespace Zanter
