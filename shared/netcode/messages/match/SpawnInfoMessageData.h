#pragma once
#include "engine/event/Event.h"
#include "shared/customization/PresetsAndPartsLoader.h"
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// One pawn that is to be spawned: who plays it, what it is, where it starts and how it looks.
struct SpawnInfoMessageData final : Message<SpawnInfoMessageData> {
  static constexpr CompressorInt m_BotDifficultyCompressor{1, 40};

  uint8_t m_team = 0;
  int32_t m_playerIdInTeam = 0;  // doesn't travel
  std::string m_name;
  std::string m_profileID;          // empty for bots
  int32_t m_pawnDescriptorID = -1;  // places in the tables of both ends; -1: none
  int32_t m_pawnSettingsOverrideID = -1;
  std::string m_pawnSkin;
  uint8_t m_behaviorType = 0;  // 0 for a player
  int32_t m_playerSpawnIndex = 0;
  uint8_t m_playerID = 0;
  bool m_isReplacementBot = false;
  int32_t m_behaviorDataID = -1;
  int32_t m_botDifficulty = 1;  // up to 40
  Vec3 m_position;
  Quat m_rotation;
  uint32_t m_networkId = 0xFFFFFFFF;
  bool m_deactivatePlayer = false;
  std::string m_assignedSpawnPointID;
  uint8_t m_startSuspended = 0;
  PlayerCustom m_custom;

  std::vector<Ref<Preset>> m_presets;  // what it wears, once that is loaded

  /// Raised when everything is there that the pawn looks like.
  Event<SpawnInfoMessageData&> m_OnPresetsAndPartsLoaded;

  /// All but what was loaded. Throws for an id below -1, or beyond its table when the tables are given.
  void CopyTo(SpawnInfoMessageData& destination, const TableSizes* tables = nullptr) const;

  /// The bundles that its look is loaded from: that of the whole outfit, or those of its pieces.
  std::vector<std::string> GetCustoIds() const;
  /// At once when it wears nothing special, else within a few frames. What can't be loaded is left out.
  void LoadPresetAndParts(World& world);

  template <class Packet> void SerializeInternal(Packet& packet) {
    const TableSizes& tables = packet.m_Context.m_Tables;
    packet.SerializeByte(m_team);
    packet.SerializeString(m_name);
    packet.SerializeVector3(m_position);
    packet.SerializeQuaternion(m_rotation);
    packet.SerializeByte(m_behaviorType);
    packet.SerializeString(m_profileID);
    packet.SerializeInts(tables.PawnInfoCompressor(), m_pawnDescriptorID, m_pawnSettingsOverrideID);
    packet.SerializeString(m_pawnSkin);
    packet.SerializeInt(m_playerSpawnIndex);
    packet.SerializeByte(m_playerID);
    packet.SerializeBool(m_isReplacementBot);
    packet.SerializeUInt(m_networkId);
    packet.SerializeBool(m_deactivatePlayer);
    packet.SerializeString(m_assignedSpawnPointID);
    packet.SerializeInt(m_behaviorDataID, tables.BotBehaviorDataCompressor());
    packet.SerializeInt(m_botDifficulty, m_BotDifficultyCompressor);
    packet.SerializeByte(m_startSuspended);
    m_custom.Serialize(packet);
  }

  /// The shorter form in replay files, which hold plain bytes. Where it starts and how it looks isn't in it.
  void BinaryWrite(ZanterPacketWriter& writer) { SerializeBinary(writer); }
  void BinaryRead(ZanterPacketReader& reader) { SerializeBinary(reader); }

private:
  template <class Packet> void SerializeBinary(Packet& packet) {
    const auto serializeId = [&](int32_t& id, int32_t tableSize) {
      auto byte = int8_t(id);
      packet.SerializeByte(byte);
      id = byte;
      if (!Packet::IsWriter && (id < -1 || id > tableSize)) packet.SetOverrun();
    };
    packet.SerializeByte(m_team);
    packet.SerializeString(m_name);
    packet.SerializeString(m_profileID);
    serializeId(m_pawnDescriptorID, packet.m_Context.m_Tables.m_PawnDescriptors);
    serializeId(m_pawnSettingsOverrideID, packet.m_Context.m_Tables.m_PawnSettings);
    packet.SerializeString(m_pawnSkin);
    packet.SerializeByte(m_behaviorType);
    packet.SerializeByte(m_playerSpawnIndex, 32);
    packet.SerializeByte(m_playerID);
    packet.SerializeByte(m_isReplacementBot);
    packet.SerializeString(m_assignedSpawnPointID);
    packet.SerializeByte(m_behaviorDataID, 32);
    packet.SerializeByte(m_botDifficulty, 32);
    packet.SerializeByte(m_startSuspended);
  }

  void OnPresetsAndPartsLoadedCallback();

  PresetsAndPartsLoader m_Loader;
};

}  // namespace Zanter
