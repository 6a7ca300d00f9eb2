#include "client/game/online/social/MorvaneClubChallengesManager.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/QorservicesModule.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

std::shared_ptr<QorServices::IFacade> ClubClient() {
  const QorservicesModule* services = OnlineManager::Current()->QorservicesModule();
  return services ? services->QsFacade() : nullptr;
}

/// The services return neither a code nor details of an error, so these lines are empty.
template <class T> bool IsValidResponse(std::string_view requestName, const QorServices::Async<T>& result) {
  if (result.Succeeded()) return true;
  Logs::LogError(Logs::Cat::ONLINE, "{0} failed: {1}\n{2}\n{3}\n{4}", requestName, OnlineUtils::ProfileId(),
                 result.Error(), "", "");
  return false;
}

}  // namespace

MorvaneClubChallengesManager::MorvaneClubChallengesManager(World& world) : m_world(world) {
  m_getPlayerActionsTask = Start(GetPlayerActionsAsync());
}

MorvaneClubChallengesManager::~MorvaneClubChallengesManager() {
  for (RoutineHandle& task : m_tasks) task.Stop();
}

RoutineHandle MorvaneClubChallengesManager::Start(Routine routine) {
  std::erase_if(m_tasks, [](const RoutineHandle& task) { return !task; });
  const RoutineHandle task = m_world.Run(std::move(routine));
  m_tasks.push_back(task);
  return task;
}

const MorvaneClubChallengesManager::Challenge* MorvaneClubChallengesManager::GetChallenge(std::string_view id) const {
  const auto found = std::ranges::find(m_playerChallenges.m_Actions, id, &Challenge::m_Id);
  return found == m_playerChallenges.m_Actions.end() ? nullptr : &*found;
}

Routine MorvaneClubChallengesManager::GetPlayerActionsAsync() {
  if (!ClubClient()) co_return;
  const auto result = ClubClient()->RequestActionsAll();
  while (result.Processing()) co_await RealSeconds(WaitDelay);
  if (!IsValidResponse("GetPlayerActionsAsync", result)) co_return;
  for (const QorServices::ClubAction& action : result.Result()) {
    m_playerChallenges.m_Actions.push_back({action.Id, action.Name, action.Description, action.Value, action.Xp,
                                            action.ActivationDate, action.CompletionDate, action.IsCompleted});
  }
}

Routine MorvaneClubChallengesManager::CompleteAction(std::string actionId) {
  if (!ClubClient()) co_return;
  const auto result = ClubClient()->CompleteActions(QorServices::Names(1, actionId));
  while (result.Processing()) co_await RealSeconds(WaitDelay);
  if (IsValidResponse("CompleteActionAsync", result)) ChallengeCompleted.Raise(GetChallenge(actionId));
}

// Welcome

void MorvaneClubChallengesManager::WelcomeCheck() {
  if (!std::exchange(m_hasCheckedWelcome, true)) Start(WelcomeCheckAsync());
}

Routine MorvaneClubChallengesManager::WelcomeCheckAsync() {
  co_await m_getPlayerActionsTask;
  if (!IsChallengeCompleted(WelcomeClassicChallengeId)) {
    CompleteActionAsync(std::string(WelcomeClassicChallengeId));
    co_return;
  }
  WasWelcomeBackShown([this](bool wasShown) {
    if (!wasShown) WelcomeBack.Raise();
  });
}

Routine MorvaneClubChallengesManager::ReportWelcomeBackShown(Callback<void(bool)> callback) {
  while (!OnlineManager::Current()->PlayerSlotModule()) co_await RealSeconds(WaitDelay);
  callback(m_isWelcomeBackShown);
}

}  // namespace Zanter
