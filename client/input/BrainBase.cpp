#include "client/input/BrainBase.h"

#include "client/pawn/PawnProto.h"
#include "client/startup/logging/Logs.h"

namespace Zanter {

void BrainServiceBase::SetPaused(bool isPaused) {
  if (m_IsPaused == isPaused) return;
  m_IsPaused = isPaused;
  isPaused ? OnPause() : OnResume();
}

BrainBase::BrainBase(PawnBase& pawn) : m_PawnBase(pawn), m_PawnProto(dynamic_cast<Zanter::PawnProto*>(&pawn)) {
  m_RegisteredBrainServices.reserve(size_t(BrainServiceID::Count));
  m_ActiveServices.reserve(size_t(BrainServiceID::Count));
}

const ControlInputClass& BrainBase::PawnsInput() const { return m_PawnBase.m_ControlInput; }

// Services -----------------------------------------------------------------------------------------------------------

BrainServiceBase* BrainBase::GetService(BrainServiceID id) const {
  const auto found = std::ranges::find(m_RegisteredBrainServices, id, [](const auto& s) { return s->GetServiceID(); });
  return found == m_RegisteredBrainServices.end() ? nullptr : found->get();
}

void BrainBase::RegisterService(std::unique_ptr<BrainServiceBase> service, ServiceStatus status) {
  if (!service) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Registering Null BrainService on {0}", m_PawnBase.GetName());
  }
  const BrainServiceID id = service->GetServiceID();
  if (uint32_t(id) >= uint32_t(BrainServiceID::Count)) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Registering BrainService with invalid ID {0}", int(id));
  }
  if (GetService(id)) return Logs::LogError(Logs::Cat::GAMEPLAY, "BrainService {0} is already registered.", id);

  m_RegisteredBrainServices.push_back(std::move(service));
  if (status == ServiceStatus::Active) ActivateService(id);
}

void BrainBase::ActivateService(BrainServiceID id) {
  BrainServiceBase* const service = GetService(id);
  if (!service || service->IsActive()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "BrainBase - Trying to activate service {0} but it {1}.", id,
                          service ? "was already active" : "had not been created");
  }
  m_ActiveServices.push_back(service);
  service->m_OwnerBrain = this;
  service->OnInitialize();
}

void BrainBase::DeactivateService(BrainServiceID id) {
  BrainServiceBase* const service = GetService(id);
  if (!service || !service->IsActive()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "BrainBase - Trying to deactivate service {0} but it {1}.", id,
                          service ? "was already deactivated" : "had not been created");
  }
  std::erase(m_ActiveServices, service);
  service->OnShutdown();
  service->m_OwnerBrain = nullptr;
}

void BrainBase::ShutDownServices() {
  while (!m_ActiveServices.empty()) DeactivateService(m_ActiveServices.back()->GetServiceID());
}

// Passes -------------------------------------------------------------------------------------------------------------

/// Who becomes active during a pass still joins it.
template <auto Pass> void BrainBase::RunServices(BrainServiceUpdateType type, float deltaTime) {
  const BrainServiceContext context{m_newInput, deltaTime};
  for (size_t i = 0; i < m_ActiveServices.size(); ++i) {
    BrainServiceBase& service = *m_ActiveServices[i];
    if (service.m_ShouldUpdate && HasAny(service.GetUpdateType(), type)) (service.*Pass)(context);
  }
}

void BrainBase::OnUpdate(float deltaTime) {
  RunServices<&BrainServiceBase::PreUpdate>(BrainServiceUpdateType::PreUpdate, deltaTime);
  PreUpdateInternal(deltaTime);
  RunServices<&BrainServiceBase::Update>(BrainServiceUpdateType::Update, deltaTime);
  RunServices<&BrainServiceBase::PostUpdate>(BrainServiceUpdateType::PostUpdate, deltaTime);
  for (const auto& service : m_RegisteredBrainServices) service->m_AfterUpdate.Raise();
}

void BrainBase::OnCommandTick(const GameTime& commandTime) {
  RunServices<&BrainServiceBase::CommandTick>(BrainServiceUpdateType::CommandTick, commandTime.m_tickDuration);
  CommandTickInternal(commandTime);
}

}  // namespace Zanter
