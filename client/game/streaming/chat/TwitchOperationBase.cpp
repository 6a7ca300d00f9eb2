#include "client/game/streaming/chat/TwitchOperationBase.h"

#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void TwitchOperationConfigurationBase::Describe(Schema<TwitchOperationConfigurationBase>& schema) {
  schema.Fields<&TwitchOperationConfigurationBase::m_onStartSounds>();
}

TwitchOperationBase::~TwitchOperationBase() {
  while (m_unfinishedRuns > 0) Complete(false);
}

void TwitchOperationBase::Start(const TwitchCommand& command) {
  m_Command = &command;
  ++m_unfinishedRuns;
  TwitchOperationUpdater::RegisterProgressOperation(m_host->GetWorld(),
                                                    Bind<&TwitchOperationBase::ProgressOperation>(this));
  m_Configuration.m_onStartSounds.Play();
}

void TwitchOperationBase::Complete(bool success) {
  m_status = success ? Status::Succeeded : Status::Failed;
  --m_unfinishedRuns;
  TwitchOperationUpdater::UnregisterProgressOperation(Bind<&TwitchOperationBase::ProgressOperation>(this));
}

void TwitchOperationUpdater::CreateInstance(World& world) {
  if (m_Instance) return;
  const Ref<Node> node = world.Create("TwitchOperationUpdater");
  node->KeepAcrossScenes();
  m_Instance = node->Add<TwitchOperationUpdater>();
}

void TwitchOperationUpdater::RegisterProgressOperation(World& world, const ProgressOperation& callback) {
  if (!callback) return;
  CreateInstance(world);
  m_Instance->m_operation.Add(callback);
}

void TwitchOperationUpdater::UnregisterProgressOperation(const ProgressOperation& callback) {
  if (m_Instance) m_Instance->m_operation.Remove(callback);
}

}  // namespace Zanter
