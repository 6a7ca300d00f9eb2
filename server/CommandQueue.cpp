#include "server/CommandQueue.h"

namespace Zanter::Server {

void CommandQueue::Store(const ControlInputMessageData& message, int32_t now) {
  for (const ControlInputClass& command : message.m_ControlInputs) {
    if (command.m_ClientTick < 0) continue;
    m_newestTick = command.m_ClientTick;
    const int32_t acknowledged = command.m_AckknowledgedServerTick;
    if (acknowledged <= now) m_acknowledgedServerTick = std::max(m_acknowledgedServerTick, acknowledged);
    if (command.m_ClientTick > now && command.m_ClientTick - now <= MaxAhead) SlotOf(command.m_ClientTick) = command;
  }
}

const ControlInputClass& CommandQueue::Next(int32_t tick) {
  if (const ControlInputClass& command = SlotOf(tick); command.m_ClientTick == tick) {
    m_current = command;
  } else {
    m_current.SetButtonPressed(ButtonType::Dodge, false);
  }
  if (tick - m_current.m_ClientTick > MaxRepetitions) {
    m_current.ResetButtons();
    m_current.m_RawInput = m_current.m_MoveInput = {};
  }
  return m_current;
}

}  // namespace Zanter::Server
