#pragma once
#include "base/json/JsonValue.h"
#include "engine/event/Event.h"
#include "engine/world/Routine.h"
#include "services/IFacade.h"

namespace Zanter {
using namespace Engine;

/// Manages the challenges of the services' rewards club. The constructor starts to fetch the player's challenges, and
/// they can be completed by request. The destructor cancels calls in progress.
class MorvaneClubChallengesManager {
public:
  struct Image {
    std::string m_Type, m_Url;
  };
  struct Challenge {
    // Fields that the services provide
    std::string m_Id, m_Name, m_Description;
    int64_t m_Value = 0, m_Xp = 0;
    std::string m_ActivationDate, m_CompletionDate;
    bool m_IsCompleted = false;  // state at the time of the fetch
    // Fields of the club's records that the services leave empty
    std::string m_SpaceId, m_ProfileId, m_AvailableDateStart, m_AvailableDateEnd, m_StatName, m_StatCompletionThreshold;
    bool m_Available = false, m_IsBadge = false;
    Quillon::JsonValue m_Obj;
    std::vector<Image> m_Images;
    std::vector<Quillon::JsonValue> m_Tags, m_Groups;
  };
  struct Challenges {
    std::vector<Challenge> m_Actions;
  };

  /// Without a session the list of challenges stays empty.
  explicit MorvaneClubChallengesManager(World& world);
  MorvaneClubChallengesManager(const MorvaneClubChallengesManager&) = delete;
  ~MorvaneClubChallengesManager();

  /// Raised with the completed challenge, or null if its id wasn't among the fetched ones.
  Event<const Challenge*> ChallengeCompleted;
  /// Raised when WelcomeCheck finds a returning player who hasn't been greeted yet.
  Event<> WelcomeBack;

  const Challenge* GetChallenge(std::string_view id) const;
  bool IsChallengeCompleted(std::string_view id) const { return GetChallenge(id) && GetChallenge(id)->m_IsCompleted; }
  RoutineHandle CompleteActionAsync(std::string actionId) { return Start(CompleteAction(std::move(actionId))); }

  /// Completes the welcome challenge if the player is new. Only the first call has an effect.
  void WelcomeCheck();
  /// Calls `callback` with the result once the player's save slots are loaded.
  RoutineHandle WasWelcomeBackShown(Callback<void(bool)> callback) {
    return Start(ReportWelcomeBackShown(std::move(callback)));
  }
  void SetWelcomeBackAsShown() { m_isWelcomeBackShown = true; }

private:
  static constexpr std::string_view WelcomeClassicChallengeId = "1100";
  static constexpr double WaitDelay = 0.1;  // seconds between two checks whether a call has completed

  RoutineHandle Start(Routine routine);
  Routine GetPlayerActionsAsync();
  Routine CompleteAction(std::string actionId);
  Routine WelcomeCheckAsync();
  Routine ReportWelcomeBackShown(Callback<void(bool)> callback);

  World& m_world;
  std::vector<RoutineHandle> m_tasks;
  RoutineHandle m_getPlayerActionsTask;
  Challenges m_playerChallenges;
  bool m_hasCheckedWelcome = false;
  bool m_isWelcomeBackShown = true;  // initially true because no screen shows the greeting
};

}  // namespace Zanter
