#pragma once
#include "client/game/streaming/chat/TwitchOperationBase.h"
#include "shared/streaming/TwitchCommand.h"
#include "shared/streaming/TwitchOperationConfigurations.h"

#include <deque>
#include <map>

namespace Zanter {

/// Creates and owns one operation for each configuration.
class TwitchOperationFactory {
public:
  TwitchOperationFactory(const TwitchOperationConfigurations& configurations, Component& host);

  /// Returns null if the type of the configuration is unknown.
  TwitchOperationBase* AquireTwitchOperation(const Ref<TwitchOperationConfigurationBase>& configuration) const;

private:
  // Indexed by the id of the configuration.
  std::map<uint64_t, std::unique_ptr<TwitchOperationBase>> m_TwitchOperations;
};

/// Lets the viewers of a stream influence the match. The server forwards the commands for which their chat has voted.
/// Each command immediately starts an operation of the arena's crowd, such as a chant, even if others are still
/// running.
class TwitchManager : public ZanterBehaviour {
public:
  /// Maximum number of simultaneous runs of one operation. Further commands for it are dropped, so that too many
  /// commands can't use up time and memory.
  static constexpr int MaxRuns = 8;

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

  TwitchCommand m_command;  // the latest command, shared by all operations
  std::optional<TwitchOperationFactory> m_OperationFactory;
  TwitchOperationBase* m_currentPlayingOperation = nullptr;  // null except while an operation is being started
  std::deque<TwitchCommand> m_commandsQueue;                 // commands that arrived in the meantime, oldest first
};

/// Marks the position at which a screen can show the state of the stream.
class TwitchStatusIcon : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

}  // namespace Zanter
