#include "base/core/ZanterBehaviourManager.h"

#include "base/logging/Logs.h"
#include "engine/log/ProfileScope.h"

#include <algorithm>
#include <exception>

namespace Zanter {

void ZanterBehaviourManager::Initialize() {
  if (s_RBMInstance) {
    Logs::LogError(Logs::Cat::SYSTEM,
                   "Error: ZanterBehaviourManager Initialized more than once, see if you have more than one "
                   "ZanterBehaviourManagerWrapper in your scene.");
  }
  s_RBMInstance = this;
  m_RBRPool = std::make_unique<ObjectPool<RBRObject>>("ZanterBehaviourManager", 1000);
  m_Requests.reserve(64);
}

void ZanterBehaviourManager::Teardown() {
  for (List* list : {&m_Starts, &m_Updates, &m_FixedUpdates, &m_LateUpdates, &m_Pauseables}) {
    for (Entry& entry : *list) m_RBRPool->ReturnToPool(std::move(entry));
    list->clear();
  }
  m_Requests.clear();
  s_RBMInstance = nullptr;
}

// Registration

void ZanterBehaviourManager::Register(ZanterBehaviourRegister& rbr) {
  if (m_InUpdate) return m_Requests.push_back({rbr.RBObject, true});
  // The latest request counts. Pending requests were made earlier, so a removal among them is carried out first.
  if (DropRequestsOf(rbr.RBObject)) RemoveNow(rbr.RBObject);
  AddNow(rbr);
}

void ZanterBehaviourManager::UnRegister(ZanterBehaviour* bo) {
  if (m_InUpdate) return m_Requests.push_back({bo, false});
  RemoveNow(bo);
  DropRequestsOf(bo);
}

bool ZanterBehaviourManager::DropRequestsOf(const Ref<ZanterBehaviour>& obj) {
  // Compares ids, because all references to destroyed objects are equal.
  return std::erase_if(m_Requests, [&](const Request& request) { return request.Obj.Id() == obj.Id(); }) > 0;
}

void ZanterBehaviourManager::AddNow(const ZanterBehaviourRegister& rbr) {
  if (rbr.NeedStart) m_Starts.push_back(MakeEntry(rbr.RBObject, rbr.UpdatePrio));
  if (rbr.UpdatePrio >= 0) AddInPrio(m_Updates, rbr.RBObject, rbr.UpdatePrio);
  if (rbr.FixedUpdatePrio >= 0) AddInPrio(m_FixedUpdates, rbr.RBObject, rbr.FixedUpdatePrio);
  if (rbr.LateUpdatePrio >= 0) AddInPrio(m_LateUpdates, rbr.RBObject, rbr.LateUpdatePrio);
  if (rbr.RBObject && rbr.RBObject->IsPauseable()) AddInPrio(m_Pauseables, rbr.RBObject, rbr.LateUpdatePrio);
}

void ZanterBehaviourManager::RemoveNow(const Ref<ZanterBehaviour>& obj) {
  for (List* list : {&m_Starts, &m_Updates, &m_FixedUpdates, &m_LateUpdates, &m_Pauseables}) Remove(*list, obj);
}

size_t ZanterBehaviourManager::EntryCount() const {
  return m_Starts.size() + m_Updates.size() + m_FixedUpdates.size() + m_LateUpdates.size() + m_Pauseables.size();
}

ZanterBehaviourManager::Entry ZanterBehaviourManager::MakeEntry(const Ref<ZanterBehaviour>& obj, int prio) {
  Entry entry = m_RBRPool->GetFromPool();
  *entry = {obj, prio};
  return entry;
}

void ZanterBehaviourManager::AddInPrio(List& list, const Ref<ZanterBehaviour>& obj, int prio) {
  const auto runsLater = [](int p, const Entry& entry) { return p < entry->Prio; };
  list.insert(std::upper_bound(list.begin(), list.end(), prio, runsLater), MakeEntry(obj, prio));
}

void ZanterBehaviourManager::Remove(List& list, const Ref<ZanterBehaviour>& obj) {
  // Compares ids, because the behaviour may be destroyed already.
  const auto at = std::find_if(list.begin(), list.end(), [&](const Entry& e) { return e->Obj.Id() == obj.Id(); });
  if (at == list.end()) return;
  m_RBRPool->ReturnToPool(std::move(*at));
  list.erase(at);
}

// Passes

void ZanterBehaviourManager::CarryOutRequests() {
  m_RequestsInWork.swap(m_Requests);
  for (const Request& request : m_RequestsInWork) {
    if (!request.Add) {
      RemoveNow(request.Obj);
    } else if (request.Obj) {
      AddNow(request.Obj->m_ZanterBehaviourRegister);
    }
  }
  m_RequestsInWork.clear();
}

void ZanterBehaviourManager::CallStarts() {
  if (m_Starts.empty()) return;
  m_StartInCall.swap(m_Starts);
  std::exception_ptr firstError;
  for (Entry& entry : m_StartInCall) {
    // An earlier OnStart may have destroyed, unregistered or started this behaviour.
    ZanterBehaviour* behaviour = entry->Obj.Get();
    if (behaviour && behaviour->m_IsRegistered && behaviour->m_ZanterBehaviourRegister.NeedStart) {
      try {
        behaviour->OnStartInternal();
      } catch (...) {
        if (!firstError) firstError = std::current_exception();
      }
    }
    m_RBRPool->ReturnToPool(std::move(entry));
  }
  m_StartInCall.clear();
  if (firstError) std::rethrow_exception(firstError);
}

template <auto Callback> void ZanterBehaviourManager::RunPass(List& list, float deltatime) {
  struct Running {
    bool& m_flag;
    ~Running() { m_flag = false; }
  } running{m_InUpdate = true};
  for (size_t i = 0; i < list.size(); ++i) {
    ZanterBehaviour* behaviour = list[i]->Obj.Get();
    // A behaviour that registered too late for the OnStart calls of this pass is skipped, because OnStart comes first.
    if (!behaviour || behaviour->m_ZanterBehaviourRegister.NeedStart) continue;
    if (m_IsPaused && behaviour->IsPauseable()) continue;
    const auto scope = ProfileScope::OfClass(*behaviour);
    (behaviour->*Callback)(deltatime);
  }
}

void ZanterBehaviourManager::OnUpdate(float deltatime) {
  CarryOutRequests();
  CallStarts();
  RunPass<&ZanterBehaviour::OnUpdate>(m_Updates, deltatime);
}

void ZanterBehaviourManager::OnFixedUpdate(float deltatime) {
  CarryOutRequests();
  CallStarts();
  RunPass<&ZanterBehaviour::OnFixedUpdate>(m_FixedUpdates, deltatime);
}

void ZanterBehaviourManager::OnLateUpdate(float deltatime) {
  RunPass<&ZanterBehaviour::OnLateUpdate>(m_LateUpdates, deltatime);
}

// Pause

template <auto Callback> void ZanterBehaviourManager::NotifyPauseables() {
  std::vector<Ref<ZanterBehaviour>> all;  // a callback may change the list
  for (const Entry& entry : m_Pauseables) all.push_back(entry->Obj);
  for (const Ref<ZanterBehaviour>& behaviour : all) {
    if (behaviour) (behaviour.Get()->*Callback)();
  }
}

void ZanterBehaviourManager::Pause() {
  if (m_IsPaused) { return Logs::LogError(Logs::Cat::GAMEPLAY, "Trying to pause the game when it is already paused."); }
  m_IsPaused = true;
  NotifyPauseables<&ZanterBehaviour::OnPause>();
  Logs::LogInfo(Logs::Cat::GAMEPLAY, "Game paused");
}

void ZanterBehaviourManager::Unpause() {
  if (!m_IsPaused) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Trying to unpause the game when it is already unpaused.");
  }
  m_IsPaused = false;
  NotifyPauseables<&ZanterBehaviour::OnUnpause>();
  Logs::LogInfo(Logs::Cat::GAMEPLAY, "Game unpaused");
}

}  // namespace Zanter
