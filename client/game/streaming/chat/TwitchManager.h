#pragma once
#include "client/game/streaming/chat/TwitchOperationBase.h"
#include "shared/streaming/TwitchCommand.h"
#include "shared/streaming/TwitchOperationConfigurations.h"

#include <deque>
#include <map>

namespace Zanter {

/// Builds one operation for each configuration, of the kind that belongs to it.
class TwitchOperationFactory {
public:
  TwitchOperationFactory(const TwitchOperationConfigurations& configurations, Component& host);

  /// None for a configuration of no known kind.
  TwitchOperationBase* AquireTwitchOperation(const Ref<TwitchOperationConfigurationBase>& configuration) const;

private:
  std::map<uint64_t, std::unique_ptr<TwitchOperationBase>> m_TwitchOperations;  // by the configuration's id
};

/// Lets the viewers of a stream take part in the match: the server relays the commands that their chat has voted for,
/// and each starts a crowd operation at once. Operations overlap.
class TwitchManager : public ZanterBehaviour {
public:
  /// Of one operation at once. Further commands for it are dropped, so that a flood costs neither time nor memory.
  static constexpr int MostRuns = 8;

  void Initialize();
  void TearDown() { StopListening(); }

  const TwitchOperationFactory& OperationFactory() const { return *m_OperationFactory; }

  static void Describe(Schema<TwitchManager>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  void OnTwitchCommandReceived(const TwitchCommand& command);
  void ExecuteCommand(const TwitchCommand& command);
  void EnqueueCommand(const TwitchCommand& command);

  Ref<TwitchOperationConfigurations> m_Configurations;
  int32_t m_maxCommandsQueueSize = 1;

  TwitchCommand m_command;  // the latest, which all operations share
  std::optional<TwitchOperationFactory> m_OperationFactory;
  TwitchOperationBase* m_currentPlayingOperation = nullptr;  // only while it starts
  std::deque<TwitchCommand> m_commandsQueue;                 // what has come meanwhile, oldest first
};

/// Marks where a screen may show the state of the stream.
class TwitchStatusIcon : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

}  // namespace Zanter
