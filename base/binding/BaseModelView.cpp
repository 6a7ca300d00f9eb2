#include "base/binding/BaseModelView.h"

#include "base/binding/AssemblyManager.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"

namespace Velk::Corvale::Loomark {

Ref<BaseModelView> BaseModelView::Of(const BaseBinder& binder) {
  BaseModelView* view = nullptr;
  const bool isFound = binder.GetNode().Walk(In::Parents, With::Inactive, [&](Component& component) {
    view = dynamic_cast<BaseModelView*>(&component);
    return view && view != binder.KeyedView();
  });
  return isFound ? view : nullptr;
}

const std::vector<Ref<BaseBinder>>& BaseModelView::Binders() {
  if (!std::exchange(m_hasFoundBinders, true)) FindBinders();
  return m_binders;
}

void BaseModelView::FindBinders() {
  const bool isListed = !m_binders.empty(), hasNames = !m_dependancyNames.empty();
  for (const Ref<BaseBinder>& binder : isListed ? std::exchange(m_binders, {}) : GetNode().FindAll<BaseBinder>()) {
    if (binder && (isListed ? !std::ranges::count(m_binders, binder) : Of(*binder) == this))
      m_binders.push_back(binder);
  }
  if (hasNames) return;
  const auto addName = [&](const BoundMember& member) {
    const std::string& name = member.interfaceName();
    if (!name.empty() && !std::ranges::count(m_dependancyNames, name)) m_dependancyNames.push_back(name);
  };
  for (const Ref<BaseBinder>& binder : m_binders) {
    binder->EachBoundMember([&](const BoundMember& member) { member.Walk(addName); });
  }
}

// Lifecycle

void BaseModelView::WhenEnabled() {
  Initalisation::CreateLoomarkController(GetWorld());
  if (!forcePreventConfigure) OnEnableModelView();
}

void BaseModelView::OnEnableModelView() {
  m_lateUpdate.Begin(LoomarkController::onLateUpdate, Bind<&BaseModelView::OnLateUpdate>(this));
  ConfigureBinders();
}

void BaseModelView::WhenStarted() {
  if (!forcePreventConfigure) InitModelView();
}

void BaseModelView::InitModelView() {
  ResetModelView(true);
  m_hasConfigured = true;
}

void BaseModelView::WhenDisabled() {
  m_lateUpdate.End();
  m_toUpdate.Clear();
}

void BaseModelView::WhenDestroyed() {
  if (LoomarkController::CurrentWorld()) ResetModelView(false);
  UnsubscribeFromManagers();
}

void BaseModelView::ResetModelView(bool reconfigure) {
  UnsubscribeFromManagers();
  for (const Ref<BaseBinder>& binder : Binders()) {
    if (binder) binder->Reset();
  }
  if (!reconfigure && m_hasConfigured) return;
  ConfigureModelView();
  ConfigureBinders();
}

void BaseModelView::UnsubscribeFromManagers() {
  for (const auto& dependency : std::exchange(m_dependancyObjects, {})) {
    if (dependency.m_manager) dependency.m_manager->DataUpdated().RemoveAllOf(this);
  }
}

bool BaseModelView::ConfigureModelView() {
  if (!DependencyInjector::instance().GetDependencies(m_dependancyNames, m_dependancyObjects)) return false;
  const auto listener = Bind<&BaseModelView::DataUpdated>(this);
  for (const auto& [type, manager, _] : m_dependancyObjects) {
    if (!manager) {
      Log(LogKind::Message,
          Format("<color=red> ERROR </color> <color=cyan> null dependancy for {0} </color>", ClassName(*this)));
    } else if (!manager->DataUpdated().Has(listener)) {
      manager->DataUpdated().Add(listener);
    }
  }
  for (const Ref<BaseBinder>& binder : m_binders) {
    if (!binder || !binder->ReadsThroughManagers()) continue;
    binder->EachBoundMember([&](BoundMember& member) { ConfigureBoundMemberRecursively(member); });
  }
  return true;
}

bool BaseModelView::ConfigureBoundMemberRecursively(BoundMember& member) {
  if (!member.isBinderParameter()) return true;
  const SuperType type =
      member.interfaceName().empty() ? SuperType() : AssemblyManager::GetType(member.interfaceName());
  if (!type) return false;
  const auto found = std::ranges::find(m_dependancyObjects, type, &DependencyInjector::Dependency::m_type);
  member.dataManager = found == m_dependancyObjects.end() ? nullptr : found->m_manager;
  if (!member.dataManager) Log(LogKind::Warning, "BaseModelView ConfigureBoundMemberRecursively dataManager == null");
  return std::ranges::all_of(member.parameters(),
                             [&](BoundMember& each) { return ConfigureBoundMemberRecursively(each); });
}

bool BaseModelView::HasTypeBoundMemberRecursively(const BoundMember& member, SuperType type,
                                                  std::string_view variableName) {
  bool isFound = false;
  member.Walk([&](const BoundMember& each) {
    isFound |= each.interfaceName() == type.typeString() && each.variableName() == variableName;
  });
  return isFound;
}

// Configuring binders

void BaseModelView::ConfigureBinder(BaseBinder& binder) {
  const Ref<BaseBinder> alive = &binder;
  for (int i = 0; alive && i < std::ssize(binder.BoundMembers()); ++i) binder.Configure(i);
}

void BaseModelView::ConfigureBinders() {
  for (const Ref<BaseBinder>& binder : Binders()) {
    try {
      if (binder) ConfigureBinder(*binder);
    } catch (...) { LogCurrentException(this); }
  }
}

void BaseModelView::RefreshAllBinders() {
  for (const Ref<BaseBinder>& binder : Binders()) {
    for (int i = 0; binder && i < std::ssize(binder->BoundMembers()); ++i) {
      if (!binder->BoundMembers()[i].dataManager) return ConfigureBinders();
      binder->Configure(i);
    }
  }
}

void BaseModelView::DataUpdated(SuperType dataType, std::string_view variableName) {
  if (m_lateUpdate) m_toUpdate.Add({dataType.typeString(), variableName});
}

void BaseModelView::OnLateUpdate() {
  if (m_toUpdate.Count() > 0) UpdateCachedBinders();
}

void BaseModelView::UpdateCachedBinders() {
  std::swap(m_toUpdate, m_updating);
  m_toUpdate.Clear();
  std::exception_ptr firstError;
  for (const Ref<BaseBinder>& binder : m_binders) {
    try {
      for (int due = binder ? binder->CountSupported(m_updating) : 0; due > 0 && binder; --due)
        ConfigureBinder(*binder);
    } catch (...) {
      if (!firstError) firstError = std::current_exception();
    }
  }
  try {
    if (firstError) std::rethrow_exception(firstError);
  } catch (const std::exception& cause) {
    std::throw_with_nested(std::runtime_error(Format("Error configuring a binding: {0}", cause.what())));
  }
}

void BaseModelView::Describe(Schema<BaseModelView>& s) {
  s.Fields<&BaseModelView::m_dependancyNames, &BaseModelView::m_binders, &BaseModelView::forcePreventConfigure>();
}

void KeyBoundModelView::SetKey(ItemKey key) {
  bool isTaken = false;
  for (const Ref<BaseBinder>& binder : Binders()) isTaken |= binder && binder->SetKey(key);
  if (!isTaken) Log(LogKind::Error, "BaseModelView: SetKey() failed to find any key binders", this);
  ConfigureBinders();
}

}  // namespace Velk::Corvale::Loomark
