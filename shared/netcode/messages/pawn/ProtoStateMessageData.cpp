#include "shared/netcode/messages/pawn/ProtoStateMessageData.h"

namespace Zanter {

void ProtoStateMessageData::CopyTo(ProtoStateMessageData& destination) const {
  destination.m_ProtoNetworkId = m_ProtoNetworkId;
  destination.m_Position = m_Position;
  destination.m_Rotation = m_Rotation;
  destination.m_NormalizedVelocity = m_NormalizedVelocity;
  destination.m_GameplayAttributes = m_GameplayAttributes;
  m_DebugData.CopyTo(destination.m_DebugData);
}

}  // namespace Zanter
