#pragma once
#include <deque>
#include <memory>
#include <vector>

namespace Tessaryn::Core {

/// One step of a sequence. A machine only calls StartState, UpdateState and IsRunning; the other methods are for the
/// state's own use.
template <class T> class IState {
public:
  virtual ~IState() = default;
  virtual void PreStartState() = 0;
  virtual void StartState(T* owner) = 0;
  virtual void UpdateState() = 0;
  virtual void StopState() = 0;
  virtual void PostStopState() = 0;
  /// True while the state has work left.
  virtual bool IsRunning() const = 0;
};

template <class T> class IStateMachine {
public:
  virtual ~IStateMachine() = default;
  virtual void InitializeMachine(T* owner, int statesCapacity) = 0;
  virtual void StartStateMachine() = 0;
  virtual void UpdateStateMachine() = 0;
  virtual void StopStateMachine() = 0;
  virtual bool IsRunning() const = 0;
};

/// Runs a queue of states one after the other, each until it has finished.
template <class T> class LinearStateMachine : public IStateMachine<T> {
public:
  using State = std::shared_ptr<IState<T>>;

  /// Sets the owner and empties the queue. The capacity is ignored, because the queue grows as needed.
  void InitializeMachine(T* owner, int /*statesCapacity*/) override {
    m_owner = owner;
    ClearQueue();
  }
  void AddRangeInQueue(const std::vector<State>& states) {
    m_statesQueue.insert(m_statesQueue.end(), states.begin(), states.end());
  }
  /// Removes all waiting states. The current state continues.
  void ClearQueue() { m_statesQueue.clear(); }

  void StartStateMachine() override {
    if (!m_statesQueue.empty()) StartNext();
  }
  /// When the current state finishes, the next one starts in the same call. Its first update is in the next call.
  void UpdateStateMachine() override {
    const State state = m_currentState;  // keeps the state alive if it stops the machine itself
    if (!state) return;
    state->UpdateState();
    if (state != m_currentState || state->IsRunning()) return;
    m_statesQueue.empty() ? StopStateMachine() : StartNext();
  }
  /// Stops the machine without calling StopState of the current state.
  void StopStateMachine() override { m_currentState = nullptr; }
  bool IsRunning() const override { return m_currentState != nullptr; }

private:
  void StartNext() {
    const State state = m_currentState = m_statesQueue.front();
    m_statesQueue.pop_front();
    state->StartState(m_owner);
  }

  T* m_owner = nullptr;
  std::deque<State> m_statesQueue;
  State m_currentState;
};

}  // namespace Tessaryn::Core
