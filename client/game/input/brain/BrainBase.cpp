#include "client/game/input/brain/BrainBase.h"

#include "base/logging/Logs.h"
#include "client/game/match/modes/GymModes.h"
#include "engine/type/Names.h"
#include "engine/world/Time.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void BrainServiceBase::SetPaused(bool isPaused) {
  if (m_IsPaused == isPaused) return;
  m_IsPaused = isPaused;
  isPaused ? OnPause() : OnResume();
}

BrainServiceBase& BrainServiceBase::RegisterCallbackForPostUpdate(const Event<>::Listener& action) {
  m_DelegatesToCall.Add(action);
  return *this;
}

BrainServiceBase& BrainServiceBase::UnregisterCallbackForPostUpdate(const Event<>::Listener& action) {
  m_DelegatesToCall.Remove(action);
  return *this;
}

BrainBase::BrainBase(PawnBase& pawn, const Time& time)
    : m_time(time), m_PawnBase(pawn), m_PawnProto(dynamic_cast<Zanter::PawnProto*>(&pawn)) {
  m_RegisteredBrainServices.reserve(size_t(BrainServiceID::Count));
  m_ActiveServices.reserve(size_t(BrainServiceID::Count));
}

const ControlInputClass& BrainBase::PawnsInput() const { return m_PawnBase.m_ControlInput; }

bool BrainBase::CanBePaused() const { return !m_PawnProto || !m_PawnProto->IsSuspended(); }

Vec3 BrainBase::GetGoalPosition() {
  const auto* classic = dynamic_cast<const GameModeClassic*>(GameModeBase::Running().Get());
  return classic ? classic->GoalPosition() : Vec3::Zero;
}

std::string BrainBase::ToString() const { return m_PawnProto ? m_PawnProto->GetName() : "Uninitialized BrainBase"; }

double BrainBase::GetTimeButtonHeld(ButtonType button) const {
  return m_time.Total() - m_buttonTimeButtonPressed[size_t(button)];
}

// Services

BrainServiceBase* BrainBase::GetService(BrainServiceID id) const {
  const auto found = std::ranges::find(m_RegisteredBrainServices, id, [](const auto& s) { return s->GetServiceID(); });
  return found == m_RegisteredBrainServices.end() ? nullptr : found->get();
}

BrainServiceBase* BrainBase::RegisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) {
  BrainServiceBase* const service = GetService(id);
  return service ? &service->RegisterCallbackForPostUpdate(action) : nullptr;
}

void BrainBase::UnregisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) {
  if (BrainServiceBase* const service = GetService(id)) service->UnregisterCallbackForPostUpdate(action);
}

void BrainBase::RegisterService(std::unique_ptr<BrainServiceBase> service, ServiceStatus status) {
  if (!service) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Registering Null BrainService on {0}", m_PawnBase.GetName());
  }
  const BrainServiceID id = service->GetServiceID();
  if (uint32_t(id) >= uint32_t(BrainServiceID::Count)) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Registering BrainService with invalid ID {0}", id);
  }
  if (GetService(id)) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "BrainService {0} is already registered.", ClassName(*service));
  }

  m_RegisteredBrainServices.push_back(std::move(service));
  if (status == ServiceStatus::Active) ActivateService(id);
}

template <class F> void BrainBase::EachListOf(const BrainServiceBase& service, F visit) {
  const BrainServiceUpdateType type = service.GetUpdateType();
  visit(m_ActiveServices);
  if (HasAny(type, BrainServiceUpdateType::PreUpdate)) visit(m_ServicePreUpdateList);
  if (HasAny(type, BrainServiceUpdateType::Update)) visit(m_ServiceUpdateList);
  if (HasAny(type, BrainServiceUpdateType::PostUpdate)) visit(m_ServicePostUpdateList);
  if (HasAny(type, BrainServiceUpdateType::CommandTick)) visit(m_ServiceCommandTickList);
}

void BrainBase::ActivateService(BrainServiceID id) {
  BrainServiceBase* const service = GetService(id);
  if (!service || service->IsActive()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "BrainBase - Trying to activate service {0} but it {1}.", id,
                          service ? "was already active" : "had not been created");
  }
  EachListOf(*service, [&](ServiceList& list) { list.push_back(service); });
  service->m_OwnerBrain = this;
  service->OnInitialize();
}

void BrainBase::DeactivateService(BrainServiceID id) {
  BrainServiceBase* const service = GetService(id);
  if (!service || !service->IsActive()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "BrainBase - Trying to deactivate service {0} but it {1}.", id,
                          service ? "was already deactivated" : "had not been created");
  }
  EachListOf(*service, [&](ServiceList& list) { std::erase(list, service); });
  service->OnShutdown();
  service->m_OwnerBrain = nullptr;
}

void BrainBase::ShutDownServices() {
  while (!m_ActiveServices.empty()) DeactivateService(m_ActiveServices.back()->GetServiceID());
}

// Passes

/// Services that are activated during a pass are still called in it.
template <auto Pass> void BrainBase::RunServices(const ServiceList& services, float deltaTime) {
  const BrainServiceContext context{m_newInput, deltaTime};
  for (size_t i = 0; i < services.size(); ++i) {
    if (services[i]->m_ShouldUpdate) (services[i]->*Pass)(context);
  }
}

void BrainBase::PreUpdateInternal(float) {
  for (size_t i = 0; i < m_buttonTimeButtonPressed.size(); ++i) {
    if (HasJustBeenPressed(ButtonType(i))) m_buttonTimeButtonPressed[i] = m_time.Total();
  }
}

void BrainBase::OnUpdate(float deltaTime) {
  RunServices<&BrainServiceBase::PreUpdate>(m_ServicePreUpdateList, deltaTime);
  PreUpdateInternal(deltaTime);
  RunServices<&BrainServiceBase::Update>(m_ServiceUpdateList, deltaTime);
  UpdateInternal(deltaTime);
  RunServices<&BrainServiceBase::PostUpdate>(m_ServicePostUpdateList, deltaTime);
  PostUpdateInternal(deltaTime);
  for (const auto& service : m_RegisteredBrainServices) service->InvokeDelegates();
}

void BrainBase::OnCommandTick(const GameTime& commandTime) {
  PreCommandTickInternal(commandTime);
  RunServices<&BrainServiceBase::CommandTick>(m_ServiceCommandTickList, commandTime.m_tickDuration);
  CommandTickInternal(commandTime);
  PostCommandTickInternal(commandTime);
}

}  // namespace Zanter
