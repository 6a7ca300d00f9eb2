#include "client/game/bots/tree/AIBehaviorTree.h"

#include "base/logging/Logs.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "engine/type/Schema.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

PawnProto* AIBehaviorTree::Pawn() const {
  return m_ProtoNetworkComponent ? m_ProtoNetworkComponent->PawnProto() : nullptr;
}

std::string AIBehaviorTree::DebugInfo() const {
  return Format("(Agent: {0}, Bhv: {1})", Pawn() ? Pawn()->GetName() : "", m_Behavior ? m_Behavior->Name() : "");
}

bool AIBehaviorTree::Initialize() {
  m_ProtoNetworkComponent = GetNode().Find<ProtoNetworkComponent>();
  if (!m_ProtoNetworkComponent) {
    Logs::LogError(Logs::Cat::AI,
                   "[{0}] is ready to receive behavior tree requests, but the ProtoNetworkComponent is not yet ready",
                   GetNode().Name());
  }
  return Pawn();
}

bool AIBehaviorTree::CheckInitialization() {
  if (!m_IsInit) {
    if (!Initialize()) return false;
    m_IsInit = true;
    Pawn()->ProtoBB().m_BehaviorTree = this;
    m_StartWhenEnabled = false;
  }
  SetEnabled(true);
  return true;
}

BrainServiceBase* AIBehaviorTree::GetService(BrainServiceID id) const {
  return Pawn() ? Pawn()->GetBrainService(id) : nullptr;
}

void AIBehaviorTree::Describe(Schema<AIBehaviorTree>& schema) { schema.Fields<&AIBehaviorTree::m_IsValid>(); }

}  // namespace Zanter
