#pragma once
#include "client/netcode/messages/ControlInputMessageData.h"

namespace Zanter {

/// Made when a pawn is given to this client's player. The message is the pawn's own, so that the commands of a pawn
/// that the player had before are never sent for it.
class NetworkControlInputHandler {
public:
  ControlInputMessageData m_Message;
};

}  // namespace Zanter
