#pragma once
#include "client/match/data/ActivateObjectiveWidgetNotification.h"
#include "client/match/data/GameManagerStartupPhaseEnded.h"
#include "client/match/data/GameModeEffectListNotification.h"
#include "client/match/data/KillNotification.h"
#include "client/netcode/messages/AoEZoneProjectileMessageData.h"
#include "client/netcode/messages/ArenaStartConfigMessageData.h"
#include "client/netcode/messages/BallStateMessageData.h"
#include "client/netcode/messages/BoomerangProjectileMessageData.h"
#include "client/netcode/messages/CameraOverrideMessageData.h"
#include "client/netcode/messages/ChatMessageDataBase.h"
#include "client/netcode/messages/ClientAuthenticationMessageData.h"
#include "client/netcode/messages/ConnectionResultToken.h"
#include "client/netcode/messages/ControlInputMessageData.h"
#include "client/netcode/messages/ControlZoneMessageData.h"
#include "client/netcode/messages/CosmeticProjectileMessageData.h"
#include "client/netcode/messages/DroneStateMessageData.h"
#include "client/netcode/messages/EmptyMessageData.h"
#include "client/netcode/messages/FakeEndMatchMessageData.h"
#include "client/netcode/messages/GameModeMatchInfoMessageData.h"
#include "client/netcode/messages/GameStartConfigMessageData.h"
#include "client/netcode/messages/GenericMessageParamI.h"
#include "client/netcode/messages/GiveHonorRewardMessageData.h"
#include "client/netcode/messages/GivePlayerControlMessageData.h"
#include "client/netcode/messages/MatchEndDominationMessageData.h"
#include "client/netcode/messages/MatchFlowCheatMessageData.h"
#include "client/netcode/messages/MatchLoadedClientReadyMessageData.h"
#include "client/netcode/messages/MatchStartAllPlayerReadyMessageData.h"
#include "client/netcode/messages/PawnSuspensionMessageData.h"
#include "client/netcode/messages/PlaceableObjectProjectileMessageData.h"
#include "client/netcode/messages/PlayerBotConversionMessageData.h"
#include "client/netcode/messages/PlayerReadyToDropInMessageData.h"
#include "client/netcode/messages/PostRematchRequestMessageData.h"
#include "client/netcode/messages/ProtoStateLocalMessageData.h"
#include "client/netcode/messages/ProtoStateRemoteMessageData.h"
#include "client/netcode/messages/QuestEventMessageData.h"
#include "client/netcode/messages/ReceivedHonorRewardMessageData.h"
#include "client/netcode/messages/RespawnMessageData.h"
#include "client/netcode/messages/ServerAuthenticationMessageData.h"
#include "client/netcode/messages/ServerConnectionsUpdatedMessageData.h"
#include "client/netcode/messages/SetMatchScoreMessageData.h"
#include "client/netcode/messages/SimpleProjectileMessageData.h"
#include "client/netcode/messages/TriggerZoneMessageData.h"
#include "client/netcode/messages/VersionMessageData.h"
#include "client/netcode/messages/VoteContinueAsGroupMessageData.h"
#include "client/netcode/messages/VotedContinueAsGroupMessageData.h"
#include "client/netcode/messages/WorkshopMessageData.h"
#include "client/streaming/data/TwitchCommand.h"

/// Every class of message, also those that only travel within others. New ones are added at the end: the seeds in
/// fuzz/seeds/messages begin with a class's place in this list.
template <class... T> struct MessageList {
  /// `f(std::type_identity<T>())` for each.
  template <class F> static void Each(F f) { (f(std::type_identity<T>()), ...); }
};
using AllMessages = MessageList<
    Zanter::ActivateObjectiveWidgetNotification, Zanter::AoEZoneProjectileMessageData,
    Zanter::ArenaStartConfigMessageData, Zanter::BallStateMessageData, Zanter::BasicAbilityStateMessageData,
    Zanter::BoomerangProjectileMessageData, Zanter::CameraOverrideMessageData, Zanter::ChatMessageDataBase,
    Zanter::ClientAuthenticationMessageData, Zanter::ConnectionResultToken, Zanter::ControlInputMessageData,
    Zanter::ControlZoneMessageData, Zanter::CooldownMessageData, Zanter::CosmeticProjectileMessageData,
    Zanter::DeathAbilityStateMessageData, Zanter::DroneStateMessageData, Zanter::EmoteAbilityStateMesageData,
    Zanter::EmptyMessageData, Zanter::FakeEndMatchMessageData, Zanter::GameManagerStartupPhaseEnded,
    Zanter::GameModeEffectListNotification, Zanter::GameModeMatchInfoMessageData, Zanter::GameStartConfigMessageData,
    Zanter::GenericMessageParamI, Zanter::GiveHonorRewardMessageData, Zanter::GivePlayerControlMessageData,
    Zanter::HitReactionAbilityStateMessageData, Zanter::JumpAbilityStateMessageData, Zanter::KillNotification,
    Zanter::MatchEndDominationMessageData, Zanter::MatchEndMessageData, Zanter::MatchFlowCheatMessageData,
    Zanter::MatchLoadedClientReadyMessageData, Zanter::MatchStartAllPlayerReadyMessageData,
    Zanter::PawnSuspensionMessageData, Zanter::PingMessageData, Zanter::PlaceableObjectProjectileMessageData,
    Zanter::PlayerBotConversionMessageData, Zanter::PlayerReadyToDropInMessageData,
    Zanter::PostRematchRequestMessageData, Zanter::ProtoStateLocalMessageData, Zanter::ProtoStateRemoteMessageData,
    Zanter::QuestEventMessageData, Zanter::RangedAttackAbilityStateMessageData, Zanter::ReceivedHonorRewardMessageData,
    Zanter::ResourceAbilityStateMessageData, Zanter::RespawnMessageData, Zanter::ServerAuthenticationMessageData,
    Zanter::ServerConnectionsUpdatedMessageData, Zanter::SetMatchScoreMessageData,
    Zanter::SimpleAttackAbilityStateMessageData, Zanter::SimpleProjectileMessageData, Zanter::SpawnInfoMessageData,
    Zanter::SprintAbilityStateMessageData, Zanter::SwipeMessageData, Zanter::TeleportAbilityStateMessageData,
    Zanter::ToggleAbilityStateMessageData, Zanter::TriggerZoneMessageData, Zanter::TwitchCommand,
    Zanter::VersionMessageData, Zanter::VoteContinueAsGroupMessageData, Zanter::VotedContinueAsGroupMessageData,
    Zanter::WorkshopMessageData>;
