#pragma once
#include "base/results/ZanterResult.h"
#include "engine/data/Bytes.h"
#include "engine/event/Event.h"
#include "engine/object/Object.h"
#include "shared/netcode/messages/session/HonorRewardType.h"

namespace Zanter {

class PlayerModelLoader;
class ZanterNetworkManager;
struct ReceivedHonorRewardMessageData;
struct SpawnInfoMessageData;
struct VotedContinueAsGroupMessageData;

/// Handles the players' choices between the end of a match and leaving it: whom they honor, and whether they stay
/// together as a group. It exists only as long as the connection, so don't keep a pointer: call
/// `GetWorld().Get<PostMatchManager>()` at each use.
class PostMatchManager : public Object {
public:
  explicit PostMatchManager(ZanterNetworkManager& connection) : m_connection(connection) {}

  /// Reads the player's profile id and registers for the server's messages.
  void Initialize();
  /// Unregisters from the server's messages and removes all listeners of the events.
  void Shutdown();

  /// Keeps the models of players, and of the bots that replace them, when the arena is unloaded. Removes the components
  /// that need the arena's ground.
  static void StorePlayersModels(const PlayerModelLoader& models);
  /// Returns Generic_Error if the receiver is a bot, otherwise the result of sending.
  ZanterResult GiveHonorReward(const SpawnInfoMessageData& receiver, HonorRewardType type);
  ZanterResult VoteContinueAsGroup(bool vote);

  // Raised with the profile id of the player who was honored or who voted. The id comes from other clients and may be
  // invalid.
  Event<const std::string&, HonorRewardType> PlayerReceivedHonorReward;
  Event<const std::string&, bool> PlayerVotedContinueAsGroup;

  void HandleReceivedHonorReward(const ReceivedHonorRewardMessageData& message);
  void HandleVotedContinueAsGroup(const VotedContinueAsGroupMessageData& message);

private:
  void OnReceivedHonorReward(Bytes message);

  ZanterNetworkManager& m_connection;
  std::string m_profileId;
};

}  // namespace Zanter
