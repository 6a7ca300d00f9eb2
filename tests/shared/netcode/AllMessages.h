#pragma once
#include "shared/match/data/ActivateObjectiveWidgetNotification.h"
#include "shared/match/data/GameManagerStartupPhaseEnded.h"
#include "shared/match/data/KillNotification.h"
#include "shared/match/effects/GameModeEffectListNotification.h"
#include "shared/netcode/messages/match/CameraOverrideMessageData.h"
#include "shared/netcode/messages/match/ControlZoneMessageData.h"
#include "shared/netcode/messages/match/FakeEndMatchMessageData.h"
#include "shared/netcode/messages/match/GameModeMatchInfoMessageData.h"
#include "shared/netcode/messages/match/GivePlayerControlMessageData.h"
#include "shared/netcode/messages/match/MatchEndDominationMessageData.h"
#include "shared/netcode/messages/match/MatchFlowCheatMessageData.h"
#include "shared/netcode/messages/match/PawnSuspensionMessageData.h"
#include "shared/netcode/messages/match/RespawnMessageData.h"
#include "shared/netcode/messages/match/SetMatchScoreMessageData.h"
#include "shared/netcode/messages/match/TriggerZoneMessageData.h"
#include "shared/netcode/messages/match/WorkshopMessageData.h"
#include "shared/netcode/messages/pawn/BallStateMessageData.h"
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"
#include "shared/netcode/messages/pawn/DroneStateMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateRemoteMessageData.h"
#include "shared/netcode/messages/projectiles/AoEZoneProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/BoomerangProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/CosmeticProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/PlaceableObjectProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/SimpleProjectileMessageData.h"
#include "shared/netcode/messages/session/ArenaStartConfigMessageData.h"
#include "shared/netcode/messages/session/ChatMessageDataBase.h"
#include "shared/netcode/messages/session/ClientAuthenticationMessageData.h"
#include "shared/netcode/messages/session/ConnectionResultToken.h"
#include "shared/netcode/messages/session/EmptyMessageData.h"
#include "shared/netcode/messages/session/GameStartConfigMessageData.h"
#include "shared/netcode/messages/session/GenericMessageParamI.h"
#include "shared/netcode/messages/session/GiveHonorRewardMessageData.h"
#include "shared/netcode/messages/session/MatchLoadedClientReadyMessageData.h"
#include "shared/netcode/messages/session/MatchStartAllPlayerReadyMessageData.h"
#include "shared/netcode/messages/session/PlayerBotConversionMessageData.h"
#include "shared/netcode/messages/session/PlayerReadyToDropInMessageData.h"
#include "shared/netcode/messages/session/PostRematchRequestMessageData.h"
#include "shared/netcode/messages/session/QuestEventMessageData.h"
#include "shared/netcode/messages/session/ReceivedHonorRewardMessageData.h"
#include "shared/netcode/messages/session/ServerAuthenticationMessageData.h"
#include "shared/netcode/messages/session/ServerConnectionsUpdatedMessageData.h"
#include "shared/netcode/messages/session/VersionMessageData.h"
#include "shared/netcode/messages/session/VoteContinueAsGroupMessageData.h"
#include "shared/netcode/messages/session/VotedContinueAsGroupMessageData.h"
#include "shared/streaming/TwitchCommand.h"

/// Every message class, including those that are only parts of others. New classes must be added at the end, because
/// the seeds in fuzz/seeds/messages begin with a position in this list.
template <class... T> struct MessageList {
  /// Calls `f(std::type_identity<T>())` for each class.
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
