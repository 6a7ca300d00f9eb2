#include "shared/match/replay/ReplayFile.h"

#include "engine/type/Enum.h"
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/netcode/codec/ZanterPacketReader.h"
#include "shared/netcode/codec/ZanterPacketWriter.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

namespace Zanter {
namespace {

/// Last byte of every packet. It is omitted in files.
constexpr uint8_t StopBit = 1;

}  // namespace

Buffer WriteReplayFile(const ArenaStartConfig& match) {
  ZanterPacketWriter writer(250);
  writer.SerializeString(match.m_arenaSceneName);
  writer.SerializeByte(match.m_gameMode, 32);
  writer.SerializeByte(match.m_playerSpawnInfos.size(), 32);
  for (const auto& pawn : match.m_playerSpawnInfos) pawn->BinaryWrite(writer);
  Buffer file = writer.Pack();
  file.pop_back();
  return file;
}

bool ReadReplayFile(Bytes file, const TableSizes& tables, ArenaStartConfig& match) {
  Buffer packet(file.begin(), file.end());
  packet.push_back(StopBit);
  ZanterPacketReader reader(250, {.m_Tables = tables});
  reader.Unpack(packet);

  reader.SerializeString(match.m_arenaSceneName);
  reader.SerializeByte(match.m_gameMode, 32);
  match.m_playerSpawnInfos.clear();
  for (uint32_t left = reader.Read(32); left > 0 && !reader.HasOverrun(); --left) {
    match.m_playerSpawnInfos.push_back(std::make_shared<SpawnInfoMessageData>());
    match.m_playerSpawnInfos.back()->BinaryRead(reader);
  }
  return !reader.HasOverrun() && !NameOf(match.m_gameMode).empty();
}

}  // namespace Zanter
