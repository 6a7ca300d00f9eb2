#include "client/game/pawn/drone/DroneBHV.h"

#include "client/game/pawn/drone/DroneVisual.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/pawn/data/ProtoAttributesAsset.h"

namespace Zanter {

void DroneBHV::Initialize(Node& owner) {
  DroneBlackboard& blackboard = m_DroneBlackboard;
  blackboard.Initialize(owner, *this);
  blackboard.m_droneNetwork = owner.Find<DroneNetworkComponent>();
  blackboard.m_AnimController = owner.Find<Animator>();
  blackboard.m_droneVisualScript = owner.Find<DroneVisual>();
  const auto* configs = owner.GetWorld()->Get<GlobalConfigsAsset>();
  if (configs) blackboard.m_DAA = configs->m_droneAttributesAsset;
}

const std::string& DroneBHV::GetName() const {
  static const std::string none;
  return none;
}

void DroneInfo::CCCDroneInfo::Describe(Schema<CCCDroneInfo>& schema) {
  schema.Optional<&CCCDroneInfo::m_DroneAttributesAsset>();
}
void DroneInfo::Describe(Schema<DroneInfo>& schema) { schema.Fields<&DroneInfo::m_CCCDroneInfoData>(); }

void DroneNetworkComponent::InitializePawn(const SpawnInfoMessageData& spawnInfo) {
  Node& node = GetNode();
  m_droneBHV = std::make_unique<DroneBHV>();
  m_droneBHV->Initialize(node);
  node.SetName("DroneRep");
  if (const Ref<Body> body = node.Find<Body>()) {
    body->SetKinematic(true);
    for (const Ref<Collider>& collider : node.FindAll<Collider>()) collider->SetEnabled(false);
  }
  node.Find<DroneInfo>()->Initialize(spawnInfo);
}

void DroneNetworkComponent::GiveControl(bool) {
  m_networkControlInputHandler.emplace();
  GetNode().SetName("DroneLocal");
  SetBrain(nullptr);
}

void DroneNetworkComponent::OnDroneState(const DroneStateClass& state) {
  m_droneBHV->DroneBB().m_droneVisualScript->OnDroneState(state);
}

}  // namespace Zanter
