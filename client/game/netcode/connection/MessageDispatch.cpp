#include "client/game/netcode/connection/MessageDispatch.h"

#include "base/logging/Logs.h"

namespace Zanter {
namespace {

/// Returns whether a player notices that the message is missing: the match doesn't end, a character isn't there, or the
/// skater can't be controlled.
bool IsVital(ZanterMessageGroupIds id) {
  using enum ZanterMessageGroupIds;
  return id == S2C_MATCH_ENDED || id == S2C_SPAWN_NPC || id == S2C_GIVE_PLAYER_CONTROL;
}

}  // namespace

void MessageDispatch::Dispatch(ZanterMessageGroupIds id, Bytes bytes) {
  const auto found = m_handlers.find(id);
  // Copied, because the handler may remove itself.
  const Handler handler = found == m_handlers.end() ? Handler() : found->second;
  if (!handler) {
    const Logs::Level level = IsVital(id) ? Logs::Level::WARNING : Logs::Level::VERBOSE;
    return Logs::Log(Logs::Cat::NETWORK, level, "Dropped {0}, which has no handler at the moment.", id);
  }
  m_id = id;
  try {
    handler(bytes);
  } catch (...) {
    Logs::LogWarning(Logs::Cat::NETWORK, "Exception occurred when processing message[{0}]", id);
    throw;
  }
}

bool MessageDispatch::Read(ZanterMessageData& message, Bytes bytes) const {
  const bool isRead = message.Read(bytes, m_reader);
  if (!isRead) Logs::LogError(Logs::Cat::NETWORK, "Dropped {0}: its {1} bytes can't be read.", m_id, bytes.size());
  return isRead;
}

}  // namespace Zanter
