#pragma once
#include "engine/event/Call.h"

#include <string>
#include <tuple>
#include <vector>

namespace Zanter {
using namespace Engine;

class StateMachine;
template <class... T> class State;  // State<> is the plain base; State<Owner, Arguments...> are the typed ones

/// A state's answer: where to go next. None means stay.
struct Transition {
  State<>* Destination = nullptr;

  static const Transition Null;
  bool IsValid() const { return Destination != nullptr; }
  void Invalidate() { Destination = nullptr; }
};
inline constexpr Transition Transition::Null{};

/// One state of a flow. Its owner keeps it as a field, registers it once with the states that may follow it, and drives
/// the machine from its own update.
template <> class State<> {
public:
  static constexpr Transition Continue{};

  /// Without a name it is called like its class.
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
  bool Activated() const { return m_Activated; }

  void Register(Zanter::StateMachine* stateMachine, std::vector<State<>*> transitions);
  void InternalSetActivated(bool activated) { m_Activated = activated; }

private:
  mutable std::string m_Name;
  Zanter::StateMachine* m_StateMachine = nullptr;
  std::vector<State<>*> m_Transitions;
  bool m_Activated = false;
};

/// What typed and callback states share: the arguments, which wait from TransitionTo until the state was entered.
template <class... Args> class StateWithArguments : public State<> {
public:
  using State<>::State;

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

/// A state of a machine that belongs to an OwnerType: `class Idle : public State<ClientFlow>`. With arguments,
/// `State<NetworkManager, ZanterResult>`, its Enter gets what was given to TransitionTo.
template <class OwnerType, class... Args> class State<OwnerType, Args...> : public StateWithArguments<Args...> {
public:
  using StateWithArguments<Args...>::StateWithArguments;
  /// None when the machine's owner is something else.
  OwnerType* Owner() const;
};

/// A state whose steps are calls that the owner sets.
template <class... Args> class CallbackState : public StateWithArguments<Args...> {
public:
  using StateWithArguments<Args...>::StateWithArguments;

  Call<void(Args...)> OnEnter;
  Call<void()> OnExit;
  Call<Transition()> OnUpdate;

  void Enter(Args... args) override { OnEnter(std::move(args)...); }
  void Exit() override { OnExit(); }
  Transition Update() override { return OnUpdate(); }
};

/// The base of all classes that have a machine, so that a state finds its owner whatever class made the machine.
class StateMachineOwner {
protected:
  StateMachineOwner() = default;
  virtual ~StateMachineOwner() = default;
};

/// Runs one state at a time. A transition that the current state doesn't allow is ignored; a state registered without
/// any transitions allows all.
class StateMachine {
public:
  explicit StateMachine(StateMachineOwner* owner) : m_Owner(owner) {}

  void Register(State<>& state, std::vector<State<>*> transitions);
  /// Enters the first state; does nothing once there is one.
  void Init(Transition transition);
  void Update();
  /// Goes somewhere from outside, by the rules of a transition that the current state returned.
  void ExplicitTransition(Transition transition);
  void Shutdown();

  bool IsIn(const State<>& state) const { return m_Current == &state; }
  bool Processing() const { return m_Processing; }
  State<>* Current() const { return m_Current; }
  State<>* Previous() const { return m_Previous; }
  /// The owner, seen as a T; none when it is something else.
  template <class T> T* OwnerAs() const { return dynamic_cast<T*>(m_Owner); }

  /// Called with the state before and the one that was entered.
  Call<void(State<>*, State<>*)> AppliedTransitionCallback;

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
