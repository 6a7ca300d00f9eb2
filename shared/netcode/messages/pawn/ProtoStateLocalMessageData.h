#pragma once
#include "shared/netcode/codec/SectionOffsets.h"
#include "shared/netcode/messages/pawn/AbilityMessageData.h"
#include "shared/netcode/messages/pawn/CooldownMessageData.h"
#include "shared/netcode/messages/pawn/ProtoActionStateMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateMessageData.h"
#include "shared/netcode/messages/pawn/SwipeMessageData.h"
#include "shared/netcode/messages/pawn/UnreplicatedPawnState.h"

namespace Zanter {

/// The part of a snapshot about the client's own pawn. The client stores the same record for each tick that it
/// predicts, including the values that aren't sent. It therefore contains everything that a tick of the simulation
/// changes.
struct ProtoStateLocalMessageData final : Message<ProtoStateLocalMessageData> {
  static constexpr int MaxConcurrentAbilities = 10;
  static constexpr CompressorInt AbilityCountCompressor{0, MaxConcurrentAbilities};

  ProtoStateMessageData m_CommonStateData;
  ProtoActionStateMessageData m_ActionStateData;
  SwipeMessageData m_SwipeAttackData;
  int32_t m_LastCommandTickUsedByServer = 0;  // tick of the command that led to this state; 0 if none
  int32_t m_LastServerReceivedInputTick = 0;  // tick of the newest command that the server has received
  uint32_t m_TargetID = 0;
  int32_t m_LockedAbilityTags = 0;  // bit mask of AbilityTags
  bool m_IsMovementAllowed = true;
  int32_t m_ActiveAbilitiesCount = 0, m_ActiveCooldownsCount = 0;  // number of valid entries in the arrays below
  std::array<AbilityMessageData, MaxConcurrentAbilities> m_Abilities;
  std::array<CooldownMessageData, MaxConcurrentAbilities> m_Cooldowns;
  std::vector<TypeSafeID<INetworkedState>> m_ControlZonesThatPlayerIsIn;

  int32_t m_ServerTick = 0;  // for log messages; not sent
  SectionOffsets<4> m_Sections;
  std::string_view m_WeaponClass = "unknown";  // class of the local player's pawn, for log messages
  bool m_IsPawnDead = false;
  void LogAdditionalInfo() const;

  /// Values that aren't sent. Empty after reading a snapshot, until CopyUnreplicatedFrom sets them for a rollback.
  UnreplicatedPawnState m_Unreplicated;
  /// Completes the server's state of a tick with the prediction for the same tick: exact values instead of rounded
  /// ones, and values that aren't sent.
  void CopyUnreplicatedFrom(const ProtoStateLocalMessageData& predicted);

  /// Copies everything except the feedback requests and the control zones.
  void CopyTo(ProtoStateLocalMessageData& destination) const;

  template <class Packet> void SerializeInternal(Packet& packet) {
    const auto enter = [&](int index, const char* section) {
      if (m_Sections.IsMisaligned(packet, index)) LogAdditionalInfo();
      m_Sections.Enter(packet, index, section,
                       "[{0}] Error in proto local read position for [{1}]. Expected read position[{2}], Current[{3}].",
                       m_ServerTick);
    };
    m_Sections.Begin(packet);
    m_CommonStateData.SerializeInternal(packet);

    enter(0, "action state");
    m_ActionStateData.SerializeInternal(packet);
    m_SwipeAttackData.SerializeInternal(packet);
    packet.SerializeInt(m_LastCommandTickUsedByServer);
    packet.SerializeInt(m_LastServerReceivedInputTick);
    packet.SerializeUInt(m_TargetID);
    packet.SerializeInt(m_LockedAbilityTags);
    packet.SerializeBool(m_IsMovementAllowed);

    enter(1, "abilities");
    packet.SerializeCount(m_ActiveAbilitiesCount, AbilityCountCompressor);
    for (int i = 0; i < m_ActiveAbilitiesCount; ++i) m_Abilities[size_t(i)].SerializeInternal(packet);

    enter(2, "cooldowns");
    packet.SerializeCount(m_ActiveCooldownsCount, AbilityCountCompressor);
    for (int i = 0; i < m_ActiveCooldownsCount; ++i) m_Cooldowns[size_t(i)].SerializeInternal(packet);

    enter(3, "zone");
    packet.SerializeListNetworkIDs(m_ControlZonesThatPlayerIsIn);
  }
};

}  // namespace Zanter
