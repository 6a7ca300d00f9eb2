#include "client/game/online/profile/PlayerModule.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

ProfileData NewProfile() {
  ProfileData profile;
  profile.m_ProfileID = OnlineUtils::ProfileId();
  if (profile.m_ProfileID.empty()) profile.m_ProfileID = "00000000-0000-0000-0000-000000000000";
  profile.m_Custom.m_Presets.Validate();
  return profile;
}

}  // namespace

PlayerModule::PlayerModule(OnlineManager& manager)
    : OnlineModule(manager, Code::Module_Player_Disabled),
      m_ProfileCache(*Context().m_world.Get<Files>(), ProfileFile,
                     {.m_Path = "/c2s/player",
                      .m_RetryCount = 5,
                      .m_RetryDelay = 30,
                      .m_UpdateData = Bind<&PlayerModule::UpdatedProfile>(this)},
                     NewProfile) {
  m_ProfileCache.SetWaitsForDisk(WaitsForDisk(Context().m_world));
}

bool PlayerModule::UpdateRunning(float deltaTime) {
  m_ProfileCache.Update(deltaTime);
  return true;
}

void PlayerModule::NotifyProfileUpdated(const ProfileUpdatedHandler& handler, bool connect) {
  connect ? m_ProfileUpdated.Add(handler) : void(m_ProfileUpdated.Remove(handler));
}

void PlayerModule::UpdatedProfile() {
  m_ProfileCache.Read()->m_Custom.m_Presets.Validate();
  m_ProfileUpdated.Raise(Profile());
}

ZanterResult PlayerModule::SetPresets(const PlayerPresets& presets) { return Change({presets, GetPhysicalAspect()}); }
ZanterResult PlayerModule::UpdatePhysicalAspect(const PlayerPhysicalAspect& aspect) {
  return Change({GetPresets(), aspect});
}

ZanterResult PlayerModule::Change(const PlayerCustom& custom) {
  m_ProfileCache.Read()->m_Custom = custom;
  m_ProfileCache.SetRawData(Profile());
  m_ProfileCache.m_HasChanged = true;
  return Code::Success;
}

ZanterResult PlayerModule::ApplyCustomisation() {
  if (!m_ProfileCache.m_HasChanged) return Code::Custo_No_Changes;
  m_ProfileCache.m_Overidden = true;
  return Code::Success;
}

}  // namespace Zanter
