#include "base/core/ZanterBehaviour.h"

#include "base/core/ZanterBehaviourManager.h"
#include "base/debug/UProfile.h"
#include "base/logging/Logs.h"

namespace Zanter {

void ZanterBehaviourRegister::Set(ZanterBehaviour* o, bool needstart, int updatePrio, int fixedupdatePrio,
                                  int lateupdatePrio) {
  *this = {o, needstart, updatePrio, fixedupdatePrio, lateupdatePrio};
}

void ZanterBehaviour::AwakeInternal() {
  m_IsAwake = true;
  m_ZanterBehaviourRegister = {};
  OnAwake(m_ZanterBehaviourRegister);
  if (IsActive()) Register(m_ZanterBehaviourRegister);
}

void ZanterBehaviour::WhenEnabled() {
  if (m_IsAwake && !m_IsRegistered) Register(m_ZanterBehaviourRegister);
}

void ZanterBehaviour::WhenDisabled() {
  if (m_IsRegistered) UnRegister();
}

void ZanterBehaviour::OnDestroyInternal() {
  OnDestroying();
  StopListening();
  UnRegister();
}

void ZanterBehaviour::OnStartInternal() {
  m_ZanterBehaviourRegister.NeedStart = false;
  OnStart();
}

void ZanterBehaviour::Register(ZanterBehaviourRegister& rbr) {
  const UProfile::Scope scope("ZanterBehaviour.Register");
  ZanterBehaviourManager* manager = ZanterBehaviourManager::s_RBMInstance;
  if (!manager) {
    return Logs::LogError(Logs::Cat::SYSTEM,
                          "Cannot find a ZanterBehaviourManager, maybe you need to add a "
                          "ZanterBehaviourManagerWrapper to a sceneobject.");
  }
  manager->Register(rbr);
  m_IsRegistered = true;
}

void ZanterBehaviour::UnRegister() {
  const UProfile::Scope scope("ZanterBehaviour.UnRegister");
  ZanterBehaviourManager* manager = ZanterBehaviourManager::s_RBMInstance;
  if (!manager) return;
  manager->UnRegister(this);
  m_IsRegistered = false;
}

}  // namespace Zanter
