#pragma once
#include "base/json/JsonValue.h"
#include "engine/event/Event.h"
#include "engine/world/Routine.h"
#include "services/IFacade.h"

namespace Zanter {
using namespace Engine;

/// The challenges of the services' rewards club: it fetches the player's when it is made, and completes them on
/// request. What is under way ends with it.
class MorvaneClubChallengesManager {
public:
  struct Image {
    std::string m_Type, m_Url;
  };
  struct Challenge {
    // What the services tell
    std::string m_Id, m_Name, m_Description;
    int64_t m_Value = 0, m_Xp = 0;
    std::string m_ActivationDate, m_CompletionDate;
    bool m_IsCompleted = false;  // when it was fetched
    // What the club's records also have room for
    std::string m_SpaceId, m_ProfileId, m_AvailableDateStart, m_AvailableDateEnd, m_StatName, m_StatCompletionThreshold;
    bool m_Available = false, m_IsBadge = false;
    Quillon::JsonValue m_Obj;
    std::vector<Image> m_Images;
    std::vector<Quillon::JsonValue> m_Tags, m_Groups;
  };
  struct Challenges {
    std::vector<Challenge> m_Actions;
  };

  /// Without a session it knows no challenges.
  explicit MorvaneClubChallengesManager(World& world);
  MorvaneClubChallengesManager(const MorvaneClubChallengesManager&) = delete;
  ~MorvaneClubChallengesManager();

  /// With none for an action that wasn't among those fetched.
  Event<const Challenge*> ChallengeCompleted;
  /// The welcome check has met a returning player who hasn't been greeted.
  Event<> WelcomeBack;

  const Challenge* GetChallenge(std::string_view id) const;
  bool IsChallengeCompleted(std::string_view id) const { return GetChallenge(id) && GetChallenge(id)->m_IsCompleted; }
  Running CompleteActionAsync(std::string actionId) { return Start(CompleteAction(std::move(actionId))); }

  /// Once: completes the welcome challenge for a new player.
  void WelcomeCheck();
  /// Answers when the player's save slots are there.
  Running WasWelcomeBackShown(Call<void(bool)> answer) { return Start(AnswerWelcomeBackShown(std::move(answer))); }
  void SetWelcomeBackAsShown() { m_isWelcomeBackShown = true; }

private:
  static constexpr std::string_view WelcomeClassicChallengeId = "1100";
  static constexpr double WaitDelay = 0.1;  // seconds between two looks at a call

  Running Start(Routine routine);
  Routine GetPlayerActionsAsync();
  Routine CompleteAction(std::string actionId);
  Routine WelcomeCheckAsync();
  Routine AnswerWelcomeBackShown(Call<void(bool)> answer);

  World& m_world;
  std::vector<Running> m_tasks;
  Running m_getPlayerActionsTask;
  Challenges m_playerChallenges;
  bool m_hasCheckedWelcome = false;
  bool m_isWelcomeBackShown = true;  // no screen shows the greeting, so nobody is owed one
};

}  // namespace Zanter
