#pragma once
#include "engine/event/Callback.h"

#include <string>
#include <tuple>
#include <vector>

namespace Zanter {
using namespace Engine;

class StateMachine;
template <class... T> class State;  // State<> is the plain base; State<Owner, Arguments...> are the typed ones

/// The result of a state's update: the state to enter next, or null to stay in the current one.
struct Transition {
  State<>* Destination = nullptr;

  static const Transition Null;
  bool IsValid() const { return Destination != nullptr; }
  void Invalidate() { Destination = nullptr; }
};
inline constexpr Transition Transition::Null{};

/// One state of a flow. Its owner keeps it as a field, registers it once together with the states that may follow it,
/// and updates the machine from its own update.
template <> class State<> {
public:
  /// Stays in this state; the same as Transition::Null.
  static constexpr Transition Continue{};

  /// If the name is empty, the state is named after its class.
  explicit State(std::string name = {}) : m_Name(std::move(name)) {}
  State(const State&) = delete;
  virtual ~State() = default;

  virtual void Exit() {}
  virtual Transition Update() { return Continue; }
  virtual void InternalCallEnter() = 0;
  virtual void InternalCallExit() = 0;
  virtual void InternalResetArgs() = 0;

  const std::string& Name() const;
  Zanter::StateMachine* StateMachine() const { return m_StateMachine; }
  const std::vector<State<>*>& Transitions() const { return m_Transitions; }
  /// True from the start of Enter to the end of Exit.
  bool Activated() const { return m_Activated; }

  void Register(Zanter::StateMachine* stateMachine, std::vector<State<>*> transitions);
  void InternalSetActivated(bool activated) { m_Activated = activated; }

private:
  mutable std::string m_Name;
  Zanter::StateMachine* m_StateMachine = nullptr;
  std::vector<State<>*> m_Transitions;
  bool m_Activated = false;
};

/// Common base of typed and callback states. It keeps the arguments given to TransitionTo until the state has been
/// entered.
template <class... Args> class StateWithArguments : public State<> {
public:
  using State<>::State;

  /// Returns a transition to this state. Return it from Update, or pass it to the machine.
  Transition TransitionTo(Args... args) {
    m_Args = std::tuple<Args...>(std::move(args)...);
    return {this};
  }
  virtual void Enter(Args...) {}

  void InternalCallEnter() override {
    std::apply([this](auto&... args) { Enter(args...); }, m_Args);
  }
  void InternalCallExit() override { Exit(); }
  void InternalResetArgs() override { m_Args = {}; }

private:
  std::tuple<Args...> m_Args;
};

/// A state of a machine whose owner is an OwnerType: `class Idle : public State<ClientFlow>`. If more types are given,
/// as in `State<NetworkManager, ZanterResult>`, Enter receives the arguments that were passed to TransitionTo.
template <class OwnerType, class... Args> class State<OwnerType, Args...> : public StateWithArguments<Args...> {
public:
  using StateWithArguments<Args...>::StateWithArguments;
  /// The owner of the machine, or null if it isn't an OwnerType.
  OwnerType* Owner() const;
};

/// A state whose Enter, Exit and Update call functions that the owner sets.
template <class... Args> class CallbackState : public StateWithArguments<Args...> {
public:
  using StateWithArguments<Args...>::StateWithArguments;

  Callback<void(Args...)> OnEnter;
  Callback<void()> OnExit;
  Callback<Transition()> OnUpdate;

  void Enter(Args... args) override { OnEnter(std::move(args)...); }
  void Exit() override { OnExit(); }
  Transition Update() override { return OnUpdate(); }
};

/// Base of all classes that own a StateMachine. States use it to cast the owner to the class that they expect.
class StateMachineOwner {
protected:
  StateMachineOwner() = default;
  virtual ~StateMachineOwner() = default;
};

/// Runs one state at a time. Each state is registered with the states that may follow it, and transitions to others are
/// ignored. If that list is empty, every state may follow.
class StateMachine {
public:
  explicit StateMachine(StateMachineOwner* owner) : m_Owner(owner) {}

  void Register(State<>& state, std::vector<State<>*> transitions);
  /// Enters the first state. Does nothing if there is a current state already.
  void Init(Transition transition);
  void Update();
  /// Applies a transition immediately, from outside a state's update. Without a current state, it does the same as
  /// Init.
  void ExplicitTransition(Transition transition);
  /// Exits the current state.
  void Shutdown();

  bool IsIn(const State<>& state) const { return m_Current == &state; }
  /// True while Update runs.
  bool Processing() const { return m_Processing; }
  State<>* Current() const { return m_Current; }
  State<>* Previous() const { return m_Previous; }
  /// Returns the owner as a T, or null if it is of another class.
  template <class T> T* OwnerAs() const { return dynamic_cast<T*>(m_Owner); }

  /// Called after each transition with the previous state and the new one.
  Callback<void(State<>*, State<>*)> AppliedTransitionCallback;

private:
  void Apply(Transition transition);

  StateMachineOwner* m_Owner;
  bool m_Processing = false;
  State<>*m_Current = nullptr, *m_Previous = nullptr;
};

template <class OwnerType, class... Args> OwnerType* State<OwnerType, Args...>::Owner() const {
  const auto* machine = this->StateMachine();
  return machine ? machine->template OwnerAs<OwnerType>() : nullptr;
}

}  // namespace Zanter
