#pragma once
#include "shared/netcode/codec/SectionOffsets.h"
#include "shared/netcode/messages/pawn/AbilityMessageData.h"
#include "shared/netcode/messages/pawn/CooldownMessageData.h"
#include "shared/netcode/messages/pawn/ProtoActionStateMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateMessageData.h"
#include "shared/netcode/messages/pawn/SwipeMessageData.h"
#include "shared/netcode/messages/pawn/UnsentPawnState.h"

namespace Zanter {

/// What a snapshot tells a client of its own pawn. The client keeps the same record of each tick that it predicts, with
/// what doesn't travel: so it holds all that a tick of the simulation changes.
struct ProtoStateLocalMessageData final : Message<ProtoStateLocalMessageData> {
  static constexpr int MaxConcurrentAbilities = 10;
  static constexpr CompressorInt AbilityCountCompressor{0, MaxConcurrentAbilities};

  ProtoStateMessageData m_CommonStateData;
  ProtoActionStateMessageData m_ActionStateData;
  SwipeMessageData m_SwipeAttackData;
  int32_t m_LastCommandTickUsedByServer = 0;  // the command whose result this is; 0: it is of none
  int32_t m_LastServerReceivedInputTick = 0;  // the newest one that has arrived
  uint32_t m_TargetID = 0;
  int32_t m_LockedAbilityTags = 0;  // a bit for each
  bool m_IsMovementAllowed = true;
  int32_t m_ActiveAbilitiesCount = 0, m_ActiveCooldownsCount = 0;  // so many of these count
  std::array<AbilityMessageData, MaxConcurrentAbilities> m_Abilities;
  std::array<CooldownMessageData, MaxConcurrentAbilities> m_Cooldowns;
  std::vector<TypeSafeID<INetworkedState>> m_ControlZonesThatPlayerIsIn;

  int32_t m_ServerTick = 0;  // for messages about the sections; doesn't travel
  SectionOffsets<4> m_Sections;
  std::string_view m_WeaponClass = "unknown";  // of the own pawn; for those messages as well
  bool m_IsPawnDead = false;
  void LogAdditionalInfo() const;

  /// What doesn't travel. In a snapshot it is empty, until TakeUnsentFrom fills it for a rollback.
  UnsentPawnState m_Unsent;
  /// Completes what the server tells of a tick by what was predicted for it, also by the digits that don't travel.
  void TakeUnsentFrom(const ProtoStateLocalMessageData& predicted);

  /// All but the feedback requests and the zones.
  void CopyTo(ProtoStateLocalMessageData& destination) const;

  template <class Packet> void SerializeInternal(Packet& packet) {
    const auto enter = [&](int index, const char* section) {
      if (m_Sections.IsAstray(packet, index)) LogAdditionalInfo();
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
