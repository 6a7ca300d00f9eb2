#include "base/binding/BaseDataManager.h"

#include "base/binding/DataInterface.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Types.h"

namespace Velk::Corvale::Loomark {

std::string_view IBaseDataManager::NameIn(const char* prettyFunction) {
  std::string_view found;
  Engine::Detail::EachTemplateArgument(prettyFunction, "M = ", [&](std::string_view name) { found = name; });
  return found;
}

void BaseDataManager::FillParameters() {
  if (!std::exchange(m_hasToFill, false)) return;
  FillMembers(*this, *this);
  if (!m_updatePerFrameMember.empty())
    m_update.Begin(LoomarkController::onUpdate, Bind<&BaseDataManager::OnUpdate>(this));
  if (!m_lateUpdatePerFrameMember.empty()) {
    m_lateUpdate.Begin(LoomarkController::onLateUpdate, Bind<&BaseDataManager::OnLateUpdate>(this));
  }
}

void BaseDataManager::FillMembers(BaseDataManager& dataManagerObject, IBaseDataManager& owner) {
  const TypeInfo* type = g_types.Find(typeid(owner));
  if (!type) return Log(LogKind::Error, "Cannot find type " + ClassName(owner));
  for (const TypeInfo::Base& base : type->Bases()) {
    if (!IsDataInterface(base.m_type)) continue;
    for (const Member& member : base.m_type->Members()) {
      dataManagerObject.AddMember(*base.m_id, base.In(dynamic_cast<void*>(&owner)), member);
    }
  }
}

void BaseDataManager::AddMember(SuperType dataInterface, void* owner, const Member& member) {
  const Signature* signature = Signature::Of(member);
  if (!signature) return;
  const Listed listed{dataInterface, member.m_name};
  if (std::ranges::count(m_allMembers, listed)) {
    return Log(LogKind::Warning, Format("ERROR Repeat type {0} {1}", member.m_name, dataInterface));
  }
  m_allMembers.push_back(listed);
  if (const LMUpdate* mark = member.m_attributes.Find<LMUpdate>()) {
    if (mark->m_updateType == LMUpdate::UpdateType::EveryFrame) m_updatePerFrameMember.push_back(listed);
    if (mark->m_updateType == LMUpdate::UpdateType::EveryLateFrame) m_lateUpdatePerFrameMember.push_back(listed);
  }
  ReflectionDelegate& store = m_members.try_emplace(signature->m_result, signature->m_result).first->second;
  store.CreateDelegate(member.m_name, owner, member);
}

void BaseDataManager::Announce(const std::vector<Listed>& members, IBaseDataManager& announcer) {
  for (const Listed& member : members) announcer.CallOnChanged(member.m_interface, member.m_name);
}

void BaseDataManager::SetInitialised(bool initialised) {
  m_initialised = initialised;
  if (!initialised || DataUpdated().Count() == 0) return;
  FillParameters();
  Announce(m_allMembers, *this);
}

BoundValue BaseDataManager::GetBoxed(SuperType valueType, std::string_view key, Parameters parameters) {
  if (!initialised()) {
    Log(LogKind::Warning, "Trying to get object from non initialized manager:- " + ClassName(*this));
    return {};
  }
  FillParameters();
  const auto store = m_members.find(valueType);
  if (store == m_members.end() || std::ranges::any_of(parameters, IsNull)) return {};
  return store->second.GetValue(key, parameters);
}

}  // namespace Velk::Corvale::Loomark
