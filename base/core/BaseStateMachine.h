#pragma once
#include "base/core/FullName.h"
#include "engine/event/Event.h"
#include "engine/object/Node.h"
#include "engine/type/Names.h"

#include <map>
#include <memory>

namespace Tessaryn::Core {
using namespace Engine;

/// Base of the arguments that a state receives when it is entered.
class BaseStateParams {
public:
  virtual ~BaseStateParams() = default;
  virtual void CopyTo(BaseStateParams& dest) const = 0;
};

/// A small state machine whose states have integer ids. It never changes state by itself: its owner or a state calls
/// SetState. Other code can register callbacks for when a state is entered or left.
///
/// T1 is the class of the owner. T2 is the class as which states see their machine, usually the derived machine itself.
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

    // The enter events are raised before and after OnEnter. Their argument is the id of the previous state, or 0 if
    // there was none.
    void RegisterOnBSMEnterCallback(const Callback& callback) { m_BSMEnter.Add(callback); }
    void UnRegisterOnBSMEnterCallback(const Callback& callback) { m_BSMEnter.Remove(callback); }
    void ProcessOnBSMEnterCallback(int prevStateId) const { m_BSMEnter.Raise(prevStateId); }
    void RegisterOnBSMEnteredCallback(const Callback& callback) { m_BSMEntered.Add(callback); }
    void UnRegisterOnBSMEnteredCallback(const Callback& callback) { m_BSMEntered.Remove(callback); }
    void ProcessOnBSMEnteredCallback(int prevStateId) const { m_BSMEntered.Raise(prevStateId); }
    // The exit event's argument is the id of the next state, or -1 if there is none.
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

  /// Registers the states but enters none: call SetState or Reactivate for that.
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

  /// Changes to another state. Does nothing if the machine is in that state already.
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
  /// Enters the initial state if there is no current state.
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
  /// Appends the names of all states, for debug displays: "1|Machine::Active" for the current state, "0|Machine::Idle"
  /// for others.
  void GetAllStateName(std::vector<std::string>& names) const {
    for (const auto& [id, state] : m_StateList) {
      names.push_back((state.get() == m_CurrentState ? "1|" : "0|") + Zanter::FullName(typeid(*state)));
    }
  }

  // These add or remove a callback of the state with the given id. They may be called from any thread.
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
  std::string m_Name;  // appended to error messages
};

/// A state machine whose owner and states don't know each other's classes.
class BaseStateMachineNT : public BaseStateMachine<void, void> {};

}  // namespace Tessaryn::Core
