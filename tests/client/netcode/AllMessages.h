#pragma once
#include "shared/match/data/ActivateObjectiveWidgetNotification.h"
#include "shared/match/data/GameManagerStartupPhaseEnded.h"
#include "shared/match/data/GameModeEffectListNotification.h"
#include "shared/match/data/KillNotification.h"
#include "shared/netcode/messages/AoEZoneProjectileMessageData.h"
#include "shared/netcode/messages/ArenaStartConfigMessageData.h"
#include "shared/netcode/messages/BallStateMessageData.h"
#include "shared/netcode/messages/BoomerangProjectileMessageData.h"
#include "shared/netcode/messages/CameraOverrideMessageData.h"
#include "shared/netcode/messages/ChatMessageDataBase.h"
#include "shared/netcode/messages/ClientAuthenticationMessageData.h"
#include "shared/netcode/messages/ConnectionResultToken.h"
#include "shared/netcode/messages/ControlInputMessageData.h"
#include "shared/netcode/messages/ControlZoneMessageData.h"
#include "shared/netcode/messages/CosmeticProjectileMessageData.h"
#include "shared/netcode/messages/DroneStateMessageData.h"
#include "shared/netcode/messages/EmptyMessageData.h"
#include "shared/netcode/messages/FakeEndMatchMessageData.h"
#include "shared/netcode/messages/GameModeMatchInfoMessageData.h"
#include "shared/netcode/messages/GameStartConfigMessageData.h"
#include "shared/netcode/messages/GenericMessageParamI.h"
#include "shared/netcode/messages/GiveHonorRewardMessageData.h"
#include "shared/netcode/messages/GivePlayerControlMessageData.h"
#include "shared/netcode/messages/MatchEndDominationMessageData.h"
#include "shared/netcode/messages/MatchFlowCheatMessageData.h"
#include "shared/netcode/messages/MatchLoadedClientReadyMessageData.h"
#include "shared/netcode/messages/MatchStartAllPlayerReadyMessageData.h"
#include "shared/netcode/messages/PawnSuspensionMessageData.h"
#include "shared/netcode/messages/PlaceableObjectProjectileMessageData.h"
#include "shared/netcode/messages/PlayerBotConversionMessageData.h"
#include "shared/netcode/messages/PlayerReadyToDropInMessageData.h"
#include "shared/netcode/messages/PostRematchRequestMessageData.h"
#include "shared/netcode/messages/ProtoStateLocalMessageData.h"
#include "shared/netcode/messages/ProtoStateRemoteMessageData.h"
#include "shared/netcode/messages/QuestEventMessageData.h"
#include "shared/netcode/messages/ReceivedHonorRewardMessageData.h"
#include "shared/netcode/messages/RespawnMessageData.h"
#include "shared/netcode/messages/ServerAuthenticationMessageData.h"
#include "shared/netcode/messages/ServerConnectionsUpdatedMessageData.h"
#include "shared/netcode/messages/SetMatchScoreMessageData.h"
#include "shared/netcode/messages/SimpleProjectileMessageData.h"
#include "shared/netcode/messages/TriggerZoneMessageData.h"
#include "shared/netcode/messages/VersionMessageData.h"
#include "shared/netcode/messages/VoteContinueAsGroupMessageData.h"
#include "shared/netcode/messages/VotedContinueAsGroupMessageData.h"
#include "shared/netcode/messages/WorkshopMessageData.h"
#include "shared/streaming/TwitchCommand.h"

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
