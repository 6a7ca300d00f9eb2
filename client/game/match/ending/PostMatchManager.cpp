#include "client/game/match/ending/PostMatchManager.h"

#include "base/utils/FormatUtils.h"
#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/match/legacy/SkidMarkDecal.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerModule.h"
#include "client/game/pawn/animation/PlayerModelPostProcess.h"
#include "shared/match/data/GameStartConfig.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/netcode/messages/session/GiveHonorRewardMessageData.h"
#include "shared/netcode/messages/session/ReceivedHonorRewardMessageData.h"
#include "shared/netcode/messages/session/VoteContinueAsGroupMessageData.h"
#include "shared/netcode/messages/session/VotedContinueAsGroupMessageData.h"

namespace Zanter {

void PostMatchManager::StorePlayersModels(const PlayerModelLoader& models) {
  for (const MatchPlayerModelData& entry : models.PlayerModels()) {
    const SpawnInfoMessageData& player = *entry.m_playerSpawnInfo;
    if (!entry.m_playerModel || (player.m_behaviorType != 0 && !player.m_isReplacementBot)) continue;
    entry.m_playerModel->KeepAcrossScenes();
    if (const auto postProcess = entry.m_playerModel->Find<PlayerModelPostProcess>()) Destroy(*postProcess);
    Destroy(entry.m_playerModel->Find<SkidMarkDecal>());
  }
}

void PostMatchManager::Initialize() {
  const PlayerModule* player = OnlineManager::Current()->PlayerModule();
  m_profileId = player ? player->Profile().m_ProfileID : "";
  using enum ZanterMessageGroupIds;
  MessageDispatch& messages = m_connection.Messages();
  messages.Handle<&PostMatchManager::OnReceivedHonorReward>(S2C_RECEIVED_HONOR_REWARD, this);
  messages.Handle<&PostMatchManager::HandleVotedContinueAsGroup>(S2C_VOTED_CONTINUE_AS_GROUP, this);
}

void PostMatchManager::Shutdown() {
  m_connection.Messages().RemoveHandlersOf(this);
  PlayerReceivedHonorReward.Clear();
  PlayerVotedContinueAsGroup.Clear();
}

ZanterResult PostMatchManager::GiveHonorReward(const SpawnInfoMessageData& receiver, HonorRewardType type) {
  if (receiver.m_isReplacementBot) {
    Logs::LogError(Logs::Cat::NETWORK, "PostMatchManager.GiveHonorReward FAILED -> player is a BOT");
    return ZanterResult::Code::Generic_Error;
  }
  GiveHonorRewardMessageData message;
  message.m_senderProfileId = m_profileId;
  message.m_destinationProfileId = receiver.m_profileID;
  message.m_honorRewardType = type;
  return m_connection.SendC2SZanterMessage(ZanterMessageGroupIds::C2S_GIVE_HONOR_REWARD, message, true);
}

ZanterResult PostMatchManager::VoteContinueAsGroup(bool vote) {
  VoteContinueAsGroupMessageData message;
  message.m_senderProfileId = m_profileId;
  message.m_senderTeam = m_connection.Context().m_player.m_playerTeam;
  message.m_senderVote = vote;
  return m_connection.SendC2SZanterMessage(ZanterMessageGroupIds::C2S_VOTE_CONTINUE_AS_GROUP, message, true);
}

void PostMatchManager::OnReceivedHonorReward(Bytes bytes) {
  ReceivedHonorRewardMessageData message;
  message.m_honorRewardType = HonorRewardType(-1);  // the value stays unchanged if the message contains an unknown type
  if (m_connection.Messages().Read(message, bytes)) HandleReceivedHonorReward(message);
}

void PostMatchManager::HandleReceivedHonorReward(const ReceivedHonorRewardMessageData& message) {
  const HonorRewardType type = message.m_honorRewardType;
  Logs::LogInfo(Logs::Cat::NETWORK,
                "PostMatchManager.HandleReceivedHonorReward -> destination profileID = {0}   honnor reward type = {1}",
                FormatUtils::OnOneLine(message.m_destinationProfileId), int32_t(type));
  if (NameOf(type).empty()) return Logs::LogWarning(Logs::Cat::NETWORK, "Ignored an honor reward of an unknown kind.");
  PlayerReceivedHonorReward.Raise(message.m_destinationProfileId, type);
}

void PostMatchManager::HandleVotedContinueAsGroup(const VotedContinueAsGroupMessageData& message) {
  Logs::LogInfo(Logs::Cat::NETWORK,
                "PostMatchManager.HandleVotedContinueAsGroup -> voter profileID = {0}   voteValue = {1}",
                FormatUtils::OnOneLine(message.m_voterProfileId), message.m_voteValue);
  PlayerVotedContinueAsGroup.Raise(message.m_voterProfileId, message.m_voteValue);
}

}  // namespace Zanter
