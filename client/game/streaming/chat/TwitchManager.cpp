#include "client/game/streaming/chat/TwitchManager.h"

#include "base/events/TwitchEvents.h"
#include "base/logging/Logs.h"
#include "client/game/streaming/crowd/CrowdOperations.h"
#include "engine/type/Schema.h"

namespace Zanter {
namespace {

/// Creates the first of these operations whose configuration has exactly this type, or returns null.
template <class Operation, class... Others>
std::unique_ptr<TwitchOperationBase> CreateOperation(const TwitchOperationConfigurationBase& configuration) {
  using Configuration = typename Operation::Configuration;
  if (typeid(configuration) == typeid(Configuration)) {
    return std::make_unique<Operation>(static_cast<const Configuration&>(configuration));
  }
  if constexpr (sizeof...(Others) > 0) return CreateOperation<Others...>(configuration);
  return nullptr;
}

}  // namespace

TwitchOperationFactory::TwitchOperationFactory(const TwitchOperationConfigurations& configurations, Component& host) {
  for (const Ref<TwitchOperationConfigurationBase>& configuration : configurations.GetAllConfigurations()) {
    if (!configuration) continue;
    auto operation = CreateOperation<TwitchCapoOperation, TwitchClapOperation, TwitchCrowdChantOperation,
                                     TwitchCrowdConfettiOperation, TwitchCrowdReactionOperation,
                                     TwitchCrowdWaveOperation, TwitchJumbotronTextOperation>(*configuration);
    if (!operation) continue;
    operation->m_host = &host;
    m_TwitchOperations.try_emplace(configuration.Id(), std::move(operation));
  }
}

TwitchOperationBase* TwitchOperationFactory::AquireTwitchOperation(
    const Ref<TwitchOperationConfigurationBase>& configuration) const {
  const auto found = m_TwitchOperations.find(configuration.Id());
  return found == m_TwitchOperations.end() ? nullptr : found->second.get();
}

void TwitchManager::Describe(Schema<TwitchManager>& schema) {
  schema.Fields<&TwitchManager::m_Configurations, &TwitchManager::m_maxCommandsQueueSize>();
}

void TwitchManager::Initialize() {
  if (!m_Configurations) return;
  m_OperationFactory.emplace(*m_Configurations, *this);
  Listen<&TwitchManager::OnTwitchCommandReceived>(EventsContainer::Twitch::TwitchCommandReceived);
}

void TwitchManager::OnTwitchCommandReceived(const TwitchCommand& command) {
  m_currentPlayingOperation ? EnqueueCommand(command) : ExecuteCommand(command);
}

void TwitchManager::ExecuteCommand(const TwitchCommand& command) {
  m_command = command;
  TwitchOperationBase* operation =
      m_OperationFactory->AquireTwitchOperation(m_Configurations->GetConfiguration(command));
  if (!operation || operation->UnfinishedRuns() >= MaxRuns) return;
  m_currentPlayingOperation = operation;
  try {
    operation->Start(m_command);
  } catch (...) { LogCurrentException(); }
  m_currentPlayingOperation = nullptr;
}

void TwitchManager::EnqueueCommand(const TwitchCommand& command) {
  Logs::LogInfo(Logs::Cat::TWITCH, "A vote for {0} has been passed and the message is: {1}", command.m_Command,
                command.m_Message);
  if (m_maxCommandsQueueSize <= 0) return;
  if (std::ssize(m_commandsQueue) >= m_maxCommandsQueueSize) m_commandsQueue.pop_front();
  m_commandsQueue.push_back(command);
}

void TwitchManager::OnUpdate(float) {
  if (m_commandsQueue.empty()) return;
  const TwitchCommand oldest = std::move(m_commandsQueue.front());
  m_commandsQueue.pop_front();
  ExecuteCommand(oldest);
}

}  // namespace Zanter
