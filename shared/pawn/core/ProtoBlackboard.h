#pragma once
#include "engine/event/Event.h"
#include "shared/bots/navigation/NavMeshAgentWrapper.h"
#include "shared/pawn/core/PawnBlackboard.h"
#include "shared/pawn/core/ProtoVisual.h"

#include <optional>
#include <string>

namespace Engine {
class Camera;
}

namespace Zanter {

class AIBehaviorTree;
class CameraSystem;
class PawnInfo;
class PawnProto;
class PlayerAudioManager;
class PlayerVFXManager;
class ProtoAttributesAsset;
class ProtoNetworkComponent;
class RuntimeFeedbackTableContainer;
class TeamCustomizationDescriptor;

class AttackCollisionComponent;
class WeaponCollider;

/// The lasting facts about a skater that its handlers share: who it is, and its bodies. The root moves and is hit; on
/// clients a visible body follows it, and the player's own skater has a second one for the first person. A server's
/// skater has the root only.
class ProtoBlackboard : public PawnBlackboard {
public:
  PawnProto* m_PawnProto = nullptr;  // owns this blackboard
  Ref<ProtoAttributesAsset> m_DAA;
  uint8_t m_TeamId = 0;
  int32_t m_PlayerIdInTeam = 0;
  std::string m_SelectedSkin;
  bool m_IsLocalPlayer = false;  // simulated here, by its own commands
  NavMeshAgentWrapper m_NavAgentWrapper;
  Ref<AIBehaviorTree> m_BehaviorTree;  // of a bot that has one
  // These three are none on a server.
  std::shared_ptr<PlayerAudioManager> m_PlayerAudioManager;
  std::shared_ptr<PlayerVFXManager> m_PlayerVFXManager;
  std::shared_ptr<RuntimeFeedbackTableContainer> m_RuntimeFeedbackTableContainer;
  /// Another body is shown.
  Event<> m_VisualSwitched;

  // None on a server, and the last two in an arena without cameras.
  Ref<ProtoNetworkComponent> m_ProtoNetwork;
  Ref<PawnInfo> m_PawnInfo;
  Ref<TeamCustomizationDescriptor> m_TeamCustomizationDescriptor;
  Ref<Camera> m_PlayerCamera;
  Ref<CameraSystem> m_CameraSystem;

  // What each hand hits with: its collision object, which hangs on no bone, and two components of that. None for a
  // character without such an item, and on a server.
  Ref<Node> m_RightHandItemCollider, m_LeftHandItemCollider;
  Ref<WeaponCollider> m_RightHandItemWeaponCollider, m_LeftHandItemWeaponCollider;
  Ref<AttackCollisionComponent> m_RightHandItemAttackCollision, m_LeftHandItemAttackCollision;

  /// Takes over the body for a point of view, and destroys the one before.
  void SetVisual(POV pov, ProtoVisual visual);
  /// Shows that body in the place of the other. Does nothing when there is none.
  void SwitchVisualForPOV(POV pov);
  void DestroyVisuals();

  POV CurrentPOV() const { return m_CurrentPOV; }
  bool IsFirstPerson() const;
  const ProtoVisual& Visual(POV pov) const { return m_Visuals[size_t(pov)]; }
  const ProtoVisual& CurrentVisual() const { return Visual(m_CurrentPOV); }
  const Ref<Node>& CurrentProtoVisual() const { return CurrentVisual().m_Root; }
  /// Of both bodies: what is hidden stays so when the point of view changes.
  void ShowItems(bool show) const;

  /// Moves the root and the visible body. Without a rotation they keep theirs.
  void PlaceBodies(Vec3 position, std::optional<Quat> rotation) const;

private:
  std::array<ProtoVisual, size_t(POV::Count)> m_Visuals;
  POV m_CurrentPOV = POV::ThirdPerson;
};

}  // namespace Zanter
