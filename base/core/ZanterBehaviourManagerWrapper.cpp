#include "base/core/ZanterBehaviourManagerWrapper.h"

#include "engine/world/World.h"

namespace Zanter {

void ZanterBehaviourManagerWrapper::CreateRBM() {
  m_RMB = std::make_unique<ZanterBehaviourManager>();
  m_RMB->Initialize();
}

void ZanterBehaviourManagerWrapper::EachFrame() {
  if (m_RMB) m_RMB->OnUpdate(GetWorld().GetTime().Delta());
}

void ZanterBehaviourManagerWrapper::EachStep() {
  if (m_RMB) m_RMB->OnFixedUpdate(GetWorld().GetTime().Step());
}

void ZanterBehaviourManagerWrapper::EachLateFrame() {
  if (m_RMB) m_RMB->OnLateUpdate(GetWorld().GetTime().Delta());
}

void ZanterBehaviourManagerWrapper::WhenDestroyed() {
  if (m_RMB) m_RMB->Teardown();  // not destroyed yet, because one of its passes may be making this call
}

}  // namespace Zanter
