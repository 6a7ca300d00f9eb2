/*
 * Writes the scene name, the game mode, the number of pawns and then each pawn's spawn info into
 * one packet, and stores its bytes as a file. A reader has to take the fields in this same order.
 */
#include "client/match/ReplayFileWriter.h"

#include "client/match/ArenaStartConfig.h"
#include "client/netcode/ZanterPacketWriter.h"
#include "client/netcode/messages/SpawnInfoMessageData.h"

namespace Zanter {

Files::Result WriteReplayFile(const Files& files, const ArenaStartConfig& match) {
  ZanterPacketWriter writer(250, {});
  writer.SerializeString(match.m_arenaSceneName);
  writer.SerializeByte(match.m_gameMode, 32);
  writer.SerializeByte(match.m_playerSpawnInfos.size(), 32);
  for (const auto& pawn : match.m_playerSpawnInfos) pawn->SerializeBinary(writer);

  const Buffer packet = writer.Pack();
  const std::string bytes(packet.begin(), packet.end() - 1);  // all but the mark at a packet's end
  return files.WriteWhole("replay.rpy", bytes);
}

}  // namespace Zanter
