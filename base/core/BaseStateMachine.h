#pragma once
#include "base/core/FullName.h"
#include "engine/event/Event.h"
#include "engine/object/Node.h"
#include "engine/type/Names.h"

#include <map>
#include <memory>

namespace Tessaryn::Core {
using namespace Engine;

/// What a state is entered with.
class BaseStateParams {
public:
  virtual ~BaseStateParams() = default;
  virtual void CopyTo(BaseStateParams& dest) const = 0;
};

/// A small machine whose states have ids. Nothing happens by itself: its owner, or a state, says what comes next, and
/// outside code can listen to what each state does.
///
/// T1 is the owner. T2 is what the states see as their machine, mostly the derived class itself.
template <class T1, class T2> class BaseStateMachine {
public:
  using Callback = Event<int>::Listener;

  class IBaseState {
  public:
    virtual ~IBaseState() = default;
    virtual void OnEnter(const BaseStateParams* stateParams) = 0;
    virtual void OnFixedUpdate(float fixedDeltaTime) = 0;
    virtual void OnUpdate(float deltaTime) = 0;
    virtual void OnExit() = 0;
    virtual void OnUpdateIK() {}

    int GetStateID() const { return m_StateID; }

    // Before and after OnEnter, with the id of the state before: 0 if there was none.
    void RegisterOnBSMEnterCallback(const Callback& callback) { m_BSMEnter.Add(callback); }
    void UnRegisterOnBSMEnterCallback(const Callback& callback) { m_BSMEnter.Remove(callback); }
    void ProcessOnBSMEnterCallback(int prevStateId) const { m_BSMEnter.Raise(prevStateId); }
    void RegisterOnBSMEnteredCallback(const Callback& callback) { m_BSMEntered.Add(callback); }
    void UnRegisterOnBSMEnteredCallback(const Callback& callback) { m_BSMEntered.Remove(callback); }
    void ProcessOnBSMEnteredCallback(int prevStateId) const { m_BSMEntered.Raise(prevStateId); }
    // With the id of the next state: -1 if there is none.
    void RegisterOnBSMExitCallback(const Callback& callback) { m_BSMExit.Add(callback); }
    void UnRegisterOnBSMExitCallback(const Callback& callback) { m_BSMExit.Remove(callback); }
    void ProcessOnBSMExitCallback(int nextStateId) const { m_BSMExit.Raise(nextStateId); }

  protected:
    T1* m_Owner = nullptr;
    T2* m_ParentStateMachine = nullptr;

  private:
    friend class BaseStateMachine;
    int m_StateID = 0;
    Event<int> m_BSMEnter, m_BSMEntered, m_BSMExit;
  };

  BaseStateMachine() = default;
  BaseStateMachine(const BaseStateMachine&) = delete;
  virtual ~BaseStateMachine() {
    if (m_Verbose && !m_StateList.empty()) Log(LogKind::Error, "StateMachine was not cleared correctly" + m_Name);
  }

  /// Enters no state yet: SetState or Reactivate does.
  void Init(T1* owner, int initialState = -1) {
    m_Owner = owner;
    m_Name = "." + ClassName(*this);
    if constexpr (std::derived_from<T1, Component>) m_Name = " for " + owner->GetNode().Name();
    RegisterStates();
    if (initialState >= 0) m_InitState = initialState;
  }
  void TearDown() {
    UnRegisterStates();
    m_Owner = nullptr;
  }

  void RegisterState(int id, std::unique_ptr<IBaseState> state, T2* parentStateMachine) {
    if (m_StateList.contains(id)) return Report("RegisterState", id, " already exist.");
    state->m_StateID = id;
    state->m_ParentStateMachine = parentStateMachine;
    state->m_Owner = m_Owner;
    m_StateList[id] = std::move(state);
  }
  void UnRegisterState(int id) {
    const auto found = m_StateList.find(id);
    if (found == m_StateList.end()) return;
    if (m_CurrentState == found->second.get()) {
      m_CurrentState->OnExit();
      m_CurrentState = nullptr;
    }
    m_StateList.erase(id);
  }

  /// Does nothing when the machine is in that state already.
  virtual void SetState(int id, const BaseStateParams* stateParams = nullptr) {
    IBaseState* next = GetStateByID(id);
    if (!next) return Report("SetState", id, " doesnt exist.");
    if (next == m_CurrentState) return;
    int previous = 0;
    if (m_CurrentState) {
      previous = m_CurrentState->m_StateID;
      m_CurrentState->ProcessOnBSMExitCallback(id);
      m_CurrentState->OnExit();
    }
    m_CurrentState = next;
    next->ProcessOnBSMEnterCallback(previous);
    next->OnEnter(stateParams);
    next->ProcessOnBSMEnteredCallback(previous);
  }
  void Deactivate(const BaseStateParams* = nullptr) {
    IBaseState* const state = m_CurrentState;
    if (!state) return;
    state->OnExit();
    state->ProcessOnBSMExitCallback(-1);
    m_CurrentState = nullptr;
  }
  /// Back to the first state.
  void Reactivate(const BaseStateParams* stateParams = nullptr) {
    if (!m_CurrentState) SetState(m_InitState, stateParams);
  }
  void SetInitState(int id) { m_InitState = id; }
  int GetInitState() const { return m_InitState; }

  IBaseState* GetCurrentState() const { return m_CurrentState; }
  int GetCurrentStateID() const { return m_CurrentState ? m_CurrentState->m_StateID : -1; }
  IBaseState* GetStateByID(int id) const {
    const auto found = m_StateList.find(id);
    return found == m_StateList.end() ? nullptr : found->second.get();
  }
  /// For debug displays: "1|Machine::Active" for the current state, "0|Machine::Idle" for others.
  void GetAllStateName(std::vector<std::string>& names) const {
    for (const auto& [id, state] : m_StateList) {
      names.push_back((state.get() == m_CurrentState ? "1|" : "0|") + Zanter::FullName(typeid(*state)));
    }
  }

  // Any thread may subscribe.
  void RegisterOnBSMEnterCallback(int sID, const Callback& callback) {
    if (auto* state = Expect("RegisterOnBSMEnterCallback", sID)) state->RegisterOnBSMEnterCallback(callback);
  }
  void UnRegisterOnBSMEnterCallback(int sID, const Callback& callback) {
    if (auto* state = Expect("UnRegisterOnBSMEnterCallback", sID)) state->UnRegisterOnBSMEnterCallback(callback);
  }
  void RegisterOnBSMEnteredCallback(int sID, const Callback& callback) {
    if (auto* state = Expect("RegisterOnBSMEnteredCallback", sID)) state->RegisterOnBSMEnteredCallback(callback);
  }
  void UnRegisterOnBSMEnteredCallback(int sID, const Callback& callback) {
    if (auto* state = Expect("UnRegisterOnBSMEnteredCallback", sID)) state->UnRegisterOnBSMEnteredCallback(callback);
  }
  void RegisterOnBSMExitCallback(int sID, const Callback& callback) {
    if (auto* state = Expect("RegisterOnBSMExitCallback", sID)) state->RegisterOnBSMExitCallback(callback);
  }
  void UnRegisterOnBSMExitCallback(int sID, const Callback& callback) {
    if (auto* state = Expect("UnRegisterOnBSMExitCallback", sID)) state->UnRegisterOnBSMExitCallback(callback);
  }

  void Update(float deltaTime) {
    if (m_CurrentState) m_CurrentState->OnUpdate(deltaTime);
  }
  void FixedUpdate(float fixedDeltaTime) {
    if (m_CurrentState) m_CurrentState->OnFixedUpdate(fixedDeltaTime);
  }
  void UpdateIK() {
    if (m_CurrentState) m_CurrentState->OnUpdateIK();
  }

protected:
  virtual void RegisterStates() = 0;
  virtual void UnRegisterStates() = 0;

  T1* m_Owner = nullptr;
  bool m_Verbose = true;

private:
  IBaseState* Expect(std::string_view operation, int id) const {
    IBaseState* state = GetStateByID(id);
    if (!state) Report(operation, id, " doesn't exist.");
    return state;
  }
  static void Report(std::string_view operation, int id, std::string_view problem) {
    Log(LogKind::Error, std::string(operation) + " :: stateid: " + std::to_string(id) + std::string(problem));
  }

  std::map<int, std::unique_ptr<IBaseState>> m_StateList;
  IBaseState* m_CurrentState = nullptr;
  int m_InitState = 0;
  std::string m_Name;  // as the end of a complaint
};

/// For owners and states that know nothing of each other's classes.
class BaseStateMachineNT : public BaseStateMachine<void, void> {};

}  // namespace Tessaryn::Core
