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

/// What players decide between the end of a match and leaving it: whom they honor, and whether they stay together. It
/// lives only while the connection does, so ask the world for it at each use: `GetWorld().Get<PostMatchManager>()`.
class PostMatchManager : public Object {
public:
  explicit PostMatchManager(ZanterNetworkManager& connection) : m_connection(connection) {}

  /// Notes who the player is, and takes the server's messages from now on.
  void Initialize();
  /// Drops all listeners.
  void Shutdown();

  /// Lets the models of players, and of bots in their place, outlast the arena, without what needs its ground.
  static void StorePlayersModels(const PlayerModelLoader& models);
  /// Generic_Error for a bot; otherwise what came of sending.
  ZanterResult GiveHonorReward(const SpawnInfoMessageData& receiver, HonorRewardType type);
  ZanterResult VoteContinueAsGroup(bool vote);

  // With the profile id of who was honored, and of who has voted. Other players state it: it may be nobody's.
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
