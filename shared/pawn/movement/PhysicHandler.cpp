#include "shared/pawn/movement/PhysicHandler.h"

#include "base/utils/LayerInfo.h"
#include "shared/netcode/messages/pawn/ProtoStateRemoteMessageData.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

std::optional<int> PhysicHandler::CollisionLayerToLayerId(CollisionLayer layer) {
  switch (layer) {
    case CollisionLayer::Player: return LayerInfo::PlayerLayerID;
    case CollisionLayer::Death: return LayerInfo::DeathLayerID;
    case CollisionLayer::Ghost: return LayerInfo::GhostLayerID;
  }
  return std::nullopt;
}

void PhysicHandler::OnCommandTick(const GameTime&, PawnContext& context) {
  if (!m_PawnProto->ProtoBB().m_IsLocalPlayer) return;
  const CollisionLayer layer = context.m_PhysicPhaseData->m_DesiredCollisionLayer;
  if (context.m_PreviousPhysicPhaseData->m_DesiredCollisionLayer != layer) SetLayer(layer);
}

void PhysicHandler::LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t) {
  SetLayer(state.m_CollisionLayer);
}

void PhysicHandler::SetLayer(CollisionLayer layer) {
  Node& body = m_PawnProto->GetNode();
  if (const std::optional<int> id = CollisionLayerToLayerId(layer)) {
    if (body.Layer() != *id) body.SetLayer(*id);
  } else if (!m_HasReportedLayer) {
    m_HasReportedLayer = true;
    Logs::LogError(Logs::Cat::GAMEPLAY, "{0} not handled by CollisionLayerToLayerId()", int(layer));
  }
}

}  // namespace Zanter
