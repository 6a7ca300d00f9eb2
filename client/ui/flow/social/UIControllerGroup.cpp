/*
 * Follows the group and player modules as they start and stop, and passes their news on to the
 * menus. RegisterEvents connects a handler to the running state of each module, and the handlers
 * add or remove the listeners for the module's own events. The queries look up the group module on
 * each call, so this class keeps no pointer to a module that may be gone.
 */
#include "client/ui/flow/social/UIControllerGroup.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerModule.h"

namespace Zanter {
namespace {

// The result is null without an online manager and can be null with one, so callers must check it.
GroupModule* RunningGroupModule() {
  return OnlineManager::Current() ? OnlineManager::Current()->GroupModule() : nullptr;
}

}  // namespace

void UIControllerGroup::RegisterEvents() {
  OnlineManager* online = OnlineManager::Current();
  if (!online) return;
  online->ConnectToModule<GroupModule>(Bind<&UIControllerGroup::OnGroupModuleRunningChanged>(this), true, false);
  online->ConnectToModule<PlayerModule>(Bind<&UIControllerGroup::OnPlayerModuleRunningChanged>(this), true, false);
}

/// Also disconnects from modules that are still running, because this controller is about to be destroyed.
void UIControllerGroup::UnregisterEvents() {
  OnlineManager* online = OnlineManager::Current();
  if (!online) return;
  online->DisconnectFromModule<GroupModule>(Bind<&UIControllerGroup::OnGroupModuleRunningChanged>(this), true);
  online->DisconnectFromModule<PlayerModule>(Bind<&UIControllerGroup::OnPlayerModuleRunningChanged>(this), true);
}

void UIControllerGroup::OnGroupModuleRunningChanged(OnlineModule& module, bool running) {
  auto* groups = dynamic_cast<GroupModule*>(&module);
  // The handler receives the base type; a module of another kind is ignored.
  if (!groups) return;
  if (running) {
    groups->GroupInviteReceived.Add(Bind<&UIControllerGroup::InvitationReceived>(this));
    groups->GroupUpdated.Add(Bind<&UIControllerGroup::GroupUpdated>(this));
  } else {
    groups->GroupInviteReceived.RemoveAllOf(this);
    groups->GroupUpdated.RemoveAllOf(this);
  }
}

void UIControllerGroup::OnPlayerModuleRunningChanged(OnlineModule& module, bool running) {
  if (auto* player = dynamic_cast<PlayerModule*>(&module)) {
    player->NotifyProfileUpdated(Bind<&UIControllerGroup::OnLocalProfileUpdated>(this), running);
  }
}

void UIControllerGroup::GroupUpdated(const GroupData& group) {
  // The flag is set before the event is raised, so listeners that ask IsReady already get true.
  m_isReady = true;
  onGroupUpdated.Raise(&group);
}

const GroupData* UIControllerGroup::GetCurrentGroup() const {
  const GroupModule* groups = RunningGroupModule();
  // The pointer leads into the module's own data, so it must not be kept after the group changes
  // or the module goes away.
  return groups && groups->m_Group ? &*groups->m_Group : nullptr;
}

bool UIControllerGroup::IsGroupLeader() const { return !RunningGroupModule() || RunningGroupModule()->IsGroupLeader(); }

bool UIControllerGroup::IsInGroup() const { return RunningGroupModule() && RunningGroupModule()->IsInGroup(); }

}  // namespace Zanter
