#include "client/game/online/core/OnlineModule.h"

#include "client/game/online/core/OnlineManager.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Zanter {

OnlineModule::OnlineModule(OnlineManager& manager, Code disabled) : m_manager(manager), m_disabled(disabled) {}

void OnlineModule::Prepare(bool local, std::vector<Dependency> dependencies) {
  m_Local = local;
  m_BootDependencies = std::move(dependencies);
  for (const Dependency& dependency : m_BootDependencies) {
    dependency.m_Module->m_BootDependents.push_back({*this, dependency.m_Strong});
  }

  m_StateMachine.Register(m_Idle, {&m_InitDependencies});
  m_StateMachine.Register(m_InitDependencies, {&m_Init, &m_InitError, &m_Idle});
  m_StateMachine.Register(m_Init, {&m_Running, &m_InitError, &m_Idle});
  m_StateMachine.Register(m_Running, {&m_TeardownDependents, &m_Idle});
  m_StateMachine.Register(m_TeardownDependents, {&m_Teardown, &m_Idle});
  m_StateMachine.Register(m_Teardown, {&m_Idle});
  m_StateMachine.Register(m_InitError, {&m_Idle});

  m_Idle.OnEnter = Bind<&OnlineModule::EnterIdle>(this);
  m_Idle.OnUpdate = Bind<&OnlineModule::UpdateIdle>(this);
  m_InitDependencies.OnEnter = Bind<&OnlineModule::EnterInitDependencies>(this);
  m_InitDependencies.OnUpdate = Bind<&OnlineModule::UpdateInitDependencies>(this);
  m_Init.OnEnter = Bind<&OnlineModule::EnterInitSelf>(this);
  m_Init.OnUpdate = Bind<&OnlineModule::UpdateInitSelf>(this);
  m_Init.OnExit = Bind<&OnlineModule::ExitInit>(this);
  m_Running.OnEnter = Bind<&OnlineModule::EnterRunningBase>(this);
  m_Running.OnUpdate = Bind<&OnlineModule::UpdateRunningBase>(this);
  m_Running.OnExit = Bind<&OnlineModule::ExitRunningBase>(this);
  m_TeardownDependents.OnEnter = Bind<&OnlineModule::EnterTeardownDependents>(this);
  m_TeardownDependents.OnUpdate = Bind<&OnlineModule::UpdateTeardownDependents>(this);
  m_Teardown.OnEnter = Bind<&OnlineModule::EnterTeardownSelf>(this);
  m_Teardown.OnUpdate = Bind<&OnlineModule::UpdateTeardownSelf>(this);
  m_Teardown.OnExit = Bind<&OnlineModule::ExitTeardown>(this);
  m_InitError.OnEnter = Bind<&OnlineModule::EnterInitError>(this);
  m_InitError.OnUpdate = Bind<&OnlineModule::UpdateInitError>(this);
  m_StateMachine.Init(m_Idle.TransitionTo(false));
}

// Requests and state

void OnlineModule::RequestChange(ModuleRequest request) {
  using enum ModuleRequest;
  if (!IsPrepared()) return;
  const bool canStart = IsInOneOf(m_Idle, m_TeardownDependents, m_Teardown);
  const bool canStop = IsInOneOf(m_InitDependencies, m_Init, m_Running, m_InitError);
  switch (m_ModuleRequest) {
    case None:
      if (request == Start && (canStart || IsIn(m_InitError))) m_ModuleRequest = Start;
      if (request == Stop && canStop) m_ModuleRequest = Stop;
      if (request == Restart) m_ModuleRequest = canStart ? Start : Restart;
      break;
    case Start:
      if (request == Stop) m_ModuleRequest = None;
      break;
    case Stop:
      if (request == Start || request == Restart) m_ModuleRequest = Restart;
      break;
    case Restart:
      if (request == Stop) m_ModuleRequest = Stop;
      break;
  }
  OnRequestChanged();
}

void OnlineModule::StopImmediately() {
  m_ModuleRequest = ModuleRequest::None;
  if (!IsPrepared() || IsIn(m_Idle)) return;
  const bool cleanup = !IsInOneOf(m_InitDependencies, m_InitError);
  m_StateMachine.ExplicitTransition(m_Idle.TransitionTo(cleanup));
}

bool OnlineModule::IsStarting() const {
  return m_ModuleRequest == ModuleRequest::Start || m_ModuleRequest == ModuleRequest::Restart ||
         IsInOneOf(m_InitDependencies, m_Init);
}

bool OnlineModule::IsStopping() const {
  return m_ModuleRequest == ModuleRequest::Stop || m_ModuleRequest == ModuleRequest::Restart ||
         IsInOneOf(m_TeardownDependents, m_Teardown);
}

std::optional<OnlineModule::Code> OnlineModule::GetInitResult(bool treatDisabledAsSuccess) const {
  if (!IsPrepared() || IsInOneOf(m_Idle, m_InitDependencies, m_Init)) return {};
  if (!IsIn(m_InitError)) return Code::Success;
  if (m_error == Code::Module_Generic_Dependency) return GetDependencyInitResult(treatDisabledAsSuccess);
  return treatDisabledAsSuccess && m_error == m_disabled ? Code::Success : m_error;
}

std::optional<OnlineModule::Code> OnlineModule::GetDependencyInitResult(bool treatDisabledAsSuccess) const {
  bool allKnown = true;
  for (const Dependency& dependency : m_BootDependencies) {
    if (dependency.Weak()) continue;
    const auto result = dependency.m_Module->GetInitResult(treatDisabledAsSuccess);
    if (result && *result != Code::Success) return result;
    allKnown = allKnown && result;
  }
  return allKnown ? std::optional(Code::Success) : std::nullopt;
}

bool OnlineModule::AreAllDependentsListed(std::span<OnlineModule* const> modules) const {
  return std::ranges::all_of(m_BootDependents, [&](const Dependency& dependent) {
    return std::ranges::find(modules, dependent.m_Module) != modules.end();
  });
}

OnlineModule::Check OnlineModule::CheckDependencies() const {
  for (const auto& [module, strong] : m_BootDependencies) {
    if (module->IsStarting()) return Check::Wait;
    if (!module->IsRunning() && strong) return Check::Failed;
  }
  return Check::Ready;
}

OnlineModule::Check OnlineModule::CheckDependents() const {
  for (const auto& [module, strong] : m_BootDependents) {
    if (module->IsStopping()) return Check::Wait;
    if (strong && module->IsInOneOf(module->m_Init, module->m_Running)) return Check::Failed;
  }
  return Check::Ready;
}

std::string OnlineModule::GetState() const { return IsPrepared() ? m_StateMachine.Current()->Name() : ""; }

std::string_view OnlineModule::GetRequest() const {
  static constexpr std::string_view requests[] = {"None", "Starting", "Stopping", "Restarting"};
  return requests[int(m_ModuleRequest)];
}

std::string OnlineModule::ToString() const { return Format("{0} {1} {2}", ClassName(*this), GetState(), GetRequest()); }

const OnlineContext& OnlineModule::Context() const { return m_manager.Context(); }

void OnlineModule::SetDeadline(float seconds) {
  m_WaitExpirationTime = Context().m_world.GetTime().Total() + double(seconds);
}
bool OnlineModule::HasTimedOut() const { return Context().m_world.GetTime().Total() > m_WaitExpirationTime; }
float OnlineModule::DeltaTime() const { return Context().m_world.GetTime().Delta(); }

// States

void OnlineModule::EnterIdle(bool cleanup) {
  Log("EnterIdle{0}", cleanup ? " [Cleanup]" : "");
  // Updates the request first, so that it isn't lost if Cleanup throws.
  if (m_ModuleRequest == ModuleRequest::Stop) m_ModuleRequest = ModuleRequest::None;
  if (m_ModuleRequest == ModuleRequest::Restart) m_ModuleRequest = ModuleRequest::Start;
  if (cleanup) Cleanup();
}

Transition OnlineModule::UpdateIdle() {
  return m_ModuleRequest == ModuleRequest::Start ? Transition{&m_InitDependencies} : Continue;
}

void OnlineModule::EnterInitDependencies() {
  Log("EnterInitDependencies");
  ++m_InitSequenceId;
  if (m_ModuleRequest != ModuleRequest::Stop) m_ModuleRequest = ModuleRequest::None;
}

Transition OnlineModule::UpdateInitDependencies() {
  if (HasRequest()) return m_Idle.TransitionTo(false);
  switch (CheckDependencies()) {
    case Check::Wait: return Continue;
    case Check::Ready: return {&m_Init};
    default: return NotInitialized(Code::Module_Generic_Dependency);
  }
}

void OnlineModule::EnterInitSelf() {
  Log("EnterInitSelf");
  SetDeadline(GetInitMaxDelay());
  m_isAbandoningInit = false;
  m_CanInit = CanInit();
  if (m_CanInit) EnterInit();
}

Transition OnlineModule::UpdateInitSelf() {
  if (!m_CanInit) return NotInitialized(m_disabled);
  // Once a stop was requested, this start is abandoned, even if another start is requested before it ends.
  m_isAbandoningInit |= m_ModuleRequest == ModuleRequest::Stop;
  if (m_isAbandoningInit) return AbandonInit() ? m_Idle.TransitionTo(true) : Continue;
  if (HasTimedOut()) return NotInitialized(GetInitErrorTimeout());
  return UpdateInit(DeltaTime());
}

bool OnlineModule::CanInit() const { return m_manager.IsEnabled(*this); }

void OnlineModule::EnterRunningBase() {
  Log("EnterRunning");
  EnterRunning();
  RunningChanged.Raise(*this, true);
}

Transition OnlineModule::UpdateRunningBase() {
  if (HasRequest() || CheckDependencies() == Check::Failed) return {&m_TeardownDependents};
  if (UpdateRunning(DeltaTime())) return Continue;
  LogError("Update failed; tearing down module.");
  return {&m_TeardownDependents};
}

void OnlineModule::ExitRunningBase() {
  RunningChanged.Raise(*this, false);
  ExitRunning();
}

void OnlineModule::EnterTeardownDependents() {
  Log("EnterTeardownDependents");
  m_ModuleRequest = m_ModuleRequest == ModuleRequest::Restart ? ModuleRequest::Start : ModuleRequest::None;
}

Transition OnlineModule::UpdateTeardownDependents() {
  const Check check = CheckDependents();
  if (check == Check::Wait) return Continue;
  if (check == Check::Failed) {
    LogError("UpdateTeardownDependents - At least one strongly dependent module is an unexpected state. Moving on.");
  }
  return {&m_Teardown};
}

void OnlineModule::EnterTeardownSelf() {
  Log("EnterTeardownSelf");
  SetDeadline(GetTeardownMaxDelay());
  EnterTeardown();
}

Transition OnlineModule::UpdateTeardownSelf() {
  if (!HasTimedOut()) return UpdateTeardown(DeltaTime());
  Log("Teardown abandoned due to timeout.");
  return Teardowned();
}

void OnlineModule::EnterInitError(Code error) {
  m_error = error;
  if (error == m_disabled) return LogWarning("Initialization aborted: Disabled");
  if (error == Code::Module_Generic_Dependency) return LogWarning("Initialization aborted: Dependency");
  Cleanup();
  LogErrorCode(error, "Initialization error: {0}", error);
}

Transition OnlineModule::UpdateInitError() { return HasRequest() ? m_Idle.TransitionTo(false) : Continue; }

}  // namespace Zanter
