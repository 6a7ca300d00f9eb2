#include "base/binding/BaseMockData.h"

#include "base/binding/AssemblyManager.h"

namespace Velk::Corvale::Loomark {

void AuthoredDataManager::Init(Object& self) {
  m_update.Begin(LoomarkController::onUpdate, Bind(&self, [this] { OnUpdate(); }));
  m_lateUpdate.Begin(LoomarkController::onLateUpdate, Bind(&self, [this] { OnLateUpdate(); }));
  if (m_baseDataManager) return;
  m_baseDataManager = std::make_unique<BaseDataManager>(false);
  BaseDataManager::FillMembers(*m_baseDataManager, *this);
}

BoundValue AuthoredDataManager::GetBoxed(SuperType valueType, std::string_view key,
                                         std::span<const BoundValue> parameters) {
  return m_baseDataManager ? m_baseDataManager->GetBoxed(valueType, key, parameters) : BoundValue();
}

void AuthoredDataManager::OnUpdate() { BaseDataManager::Announce(m_baseDataManager->m_updatePerFrameMember, *this); }

void AuthoredDataManager::OnLateUpdate() {
  BaseDataManager::Announce(m_baseDataManager->m_lateUpdatePerFrameMember, *this);
}

void BaseMockData::WhenLoaded() {
  if (AssemblyManager::isReady()) Init(*this);
}

}  // namespace Velk::Corvale::Loomark
