#pragma once
#include "engine/math/Quat.h"
#include "shared/pawn/data/PlayerActionType.h"

#include <array>
#include <vector>

namespace Zanter {

/// State of a player in the game mode with a ball. Currently not part of any message.
struct PlayerStateMessageData {
  Engine::Vec3 m_Position, m_Velocity, m_DraftForce, m_GroundNormal, m_CurrentContactForce;
  Engine::Quat m_PlayerRotation;
  float m_Acceleration = 0, m_TurnRatio = 0, m_StickTurnRatio = 0;
  bool m_IsGrounded = false, m_HurtIsGettingUp = false, m_IsReversed = false;
  uint8_t m_MovementStateMachine = 0, m_MovementStateMachineSubState = 0;
  uint8_t m_LandingVariation = 0, m_PlayerHealthState = 0, m_WhipPlayerID = 0;
  PlayerActionType m_CurrentPlayerActions = {}, m_PlayerActionsInCooldown = {};

  // These are sent only while the corresponding action is active.
  uint8_t m_EmoteIndex = 0, m_JumpType = 0, m_ThrowState = 0, m_PumpState = 0, m_DodgeState = 0, m_DodgeSide = 0;
  uint8_t m_WhipState = 0, m_InterceptState = 0, m_ReceivingPlayerId = 0;
  float m_WhipLateralPosition = 0, m_TimeLeftCallingPass = 0, m_InterceptTimeElapsed = 0;
  int32_t m_CurrentDashState = 0;
  std::vector<uint8_t> m_DashTargets;  // up to three player ids
  std::array<Engine::Vec3, 4> m_PassTargetLocations;

  template <class Packet> void Serialize(Packet& packet) {
    packet.SerializeVector3(m_Position);
    packet.SerializeQuaternion(m_PlayerRotation);
    packet.SerializeVector3(m_Velocity);
    for (float* value : {&m_Acceleration, &m_TurnRatio, &m_StickTurnRatio}) packet.SerializeFloat(*value);
    packet.SerializeVector3(m_DraftForce);
    packet.SerializeVector3(m_GroundNormal);
    packet.SerializeBool(m_IsGrounded);
    packet.SerializeByte(m_MovementStateMachine, 3);
    packet.SerializeByte(m_MovementStateMachineSubState, 4);
    packet.SerializeBools(m_HurtIsGettingUp, m_IsReversed);
    for (uint8_t* value : {&m_LandingVariation, &m_PlayerHealthState, &m_WhipPlayerID}) packet.SerializeByte(*value, 3);
    SerializeSet(packet, m_CurrentPlayerActions);
    SerializeActions(packet);
    SerializeSet(packet, m_PlayerActionsInCooldown);
    packet.SerializeVector3(m_CurrentContactForce);
  }

private:
  template <class Packet> static void SerializeSet(Packet& packet, PlayerActionType& actions) {
    auto bits = int32_t(actions);
    packet.SerializeInt(bits);
    actions = PlayerActionType(bits);
  }

  template <class Packet> void SerializeActions(Packet& packet) {
    using enum PlayerActionType;
    const auto runs = [this](PlayerActionType action) { return HasAny(m_CurrentPlayerActions, action); };
    if (runs(Emote)) packet.SerializeByte(m_EmoteIndex, 3);
    if (runs(Jump)) packet.SerializeByte(m_JumpType, 2);
    if (runs(ThrowBall)) packet.SerializeByte(m_ThrowState, 2);
    if (runs(Pump)) packet.SerializeByte(m_PumpState, 2);
    if (runs(Dodge)) {
      packet.SerializeByte(m_DodgeState, 2);
      packet.SerializeByte(m_DodgeSide, 2);
    }
    if (runs(Whip)) {
      packet.SerializeByte(m_WhipState, 3);
      packet.SerializeFloat(m_WhipLateralPosition);
    }
    if (runs(CallForPass)) packet.SerializeFloat(m_TimeLeftCallingPass);
    if (runs(Intercept)) {
      packet.SerializeFloat(m_InterceptTimeElapsed);
      packet.SerializeByte(m_InterceptState, 2);
    }
    if (runs(Dash)) {
      auto count = uint8_t(std::min<size_t>(m_DashTargets.size(), 3));
      packet.SerializeByte(count, 2);
      m_DashTargets.resize(count);
      packet.SerializeInt(m_CurrentDashState);
      for (uint8_t& target : m_DashTargets) packet.SerializeByte(target, 4);
    }
    if (runs(PassBall)) {
      packet.SerializeByte(m_ReceivingPlayerId, 4);
      for (Engine::Vec3& location : m_PassTargetLocations) packet.SerializeVector3(location);
    }
  }
};

}  // namespace Zanter
