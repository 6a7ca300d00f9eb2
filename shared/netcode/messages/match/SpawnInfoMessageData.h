#pragma once
#include "engine/event/Event.h"
#include "shared/customization/PresetsAndPartsLoader.h"
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The data for spawning a pawn: its player, character, position and appearance.
struct SpawnInfoMessageData final : Message<SpawnInfoMessageData> {
  static constexpr CompressorInt m_BotDifficultyCompressor{1, 40};
  static constexpr uint8_t NoTeam = 255;

  uint8_t m_team = 0;
  int32_t m_playerIdInTeam = 0;  // not sent
  std::string m_name;
  std::string m_profileID;          // empty for bots
  int32_t m_pawnDescriptorID = -1;  // this and m_pawnSettingsOverrideID are table indexes; -1: none
  int32_t m_pawnSettingsOverrideID = -1;
  std::string m_pawnSkin;
  uint8_t m_behaviorType = 0;  // 0 for a player
  int32_t m_playerSpawnIndex = 0;
  uint8_t m_playerID = 0;
  bool m_isReplacementBot = false;  // true for every pawn without a player, also for NPCs
  int32_t m_behaviorDataID = -1;
  int32_t m_botDifficulty = 1;  // up to 40
  Vec3 m_position;
  Quat m_rotation;
  uint32_t m_networkId = 0xFFFFFFFF;
  bool m_deactivatePlayer = false;
  std::string m_assignedSpawnPointID;
  uint8_t m_startSuspended = 0;
  PlayerCustom m_custom;

  std::vector<Ref<Preset>> m_presets;  // loaded by LoadPresetAndParts

  /// Raised when everything for the pawn's appearance is loaded.
  Event<SpawnInfoMessageData&> m_OnPresetsAndPartsLoaded;

  /// Returns whether the pawn is a spectator's drone, which has neither a team nor a character.
  bool IsDrone() const { return m_team == NoTeam && m_pawnDescriptorID < 0; }

  /// Copies everything except m_presets and the listeners of the event. Throws std::out_of_range if an id is invalid;
  /// the upper limit is checked only if `tables` is set.
  void CopyTo(SpawnInfoMessageData& destination, const TableSizes* tables = nullptr) const;

  /// Returns the ids of the bundles for the pawn's appearance: that of the complete outfit, or those of its pieces.
  std::vector<std::string> GetCustoIds() const;
  /// Loads the presets and raises m_OnPresetsAndPartsLoaded, immediately if there are none, or else after a few frames.
  /// Presets that can't be loaded are omitted.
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

  /// These use the shorter format of replay files, which doesn't contain position and appearance.
  void BinaryWrite(ZanterPacketWriter& writer) { SerializeBinary(writer); }
  void BinaryRead(ZanterPacketReader& reader) { SerializeBinary(reader); }

private:
  template <class Packet> void SerializeBinary(Packet& packet) {
    const auto serializeId = [&](int32_t& id, int32_t tableSize) {
      int8_t byte = int8_t(id);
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
