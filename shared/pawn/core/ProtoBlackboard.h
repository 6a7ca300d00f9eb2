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

/// Data about a skater that its handlers share: identity, team and bodies. The root node moves and receives hits. On
/// clients a visible body follows it, and the local player's skater has a second body for the first-person view. On a
/// server there is only the root.
class ProtoBlackboard : public PawnBlackboard {
public:
  PawnProto* m_PawnProto = nullptr;  // owns this blackboard
  Ref<ProtoAttributesAsset> m_DAA;
  uint8_t m_TeamId = 0;
  int32_t m_PlayerIdInTeam = 0;
  std::string m_SelectedSkin;
  bool m_IsLocalPlayer = false;  // simulated on this client from the player's commands
  NavMeshAgentWrapper m_NavAgentWrapper;
  Ref<AIBehaviorTree> m_BehaviorTree;  // null unless the pawn is a bot with a behaviour tree
  // These three are null on a server.
  std::shared_ptr<PlayerAudioManager> m_PlayerAudioManager;
  std::shared_ptr<PlayerVFXManager> m_PlayerVFXManager;
  std::shared_ptr<RuntimeFeedbackTableContainer> m_RuntimeFeedbackTableContainer;
  /// Raised when another body is shown.
  Event<> m_VisualSwitched;

  // These are null on a server. The cameras are also null in an arena without cameras.
  Ref<ProtoNetworkComponent> m_ProtoNetwork;
  Ref<PawnInfo> m_PawnInfo;
  Ref<TeamCustomizationDescriptor> m_TeamCustomizationDescriptor;
  Ref<Camera> m_PlayerCamera;
  Ref<CameraSystem> m_CameraSystem;

  // The item with which each hand hits: its collision object, which isn't attached to a bone, and two components of
  // that object. Null on a server, and for characters without such an item.
  Ref<Node> m_RightHandItemCollider, m_LeftHandItemCollider;
  Ref<WeaponCollider> m_RightHandItemWeaponCollider, m_LeftHandItemWeaponCollider;
  Ref<AttackCollisionComponent> m_RightHandItemAttackCollision, m_LeftHandItemAttackCollision;

  /// Sets the body for a point of view, and destroys the previous one.
  void SetVisual(POV pov, ProtoVisual visual);
  /// Shows the body for this point of view instead of the current one. Does nothing if there is no such body.
  void SwitchVisualForPOV(POV pov);
  void DestroyVisuals();

  POV CurrentPOV() const { return m_CurrentPOV; }
  bool IsFirstPerson() const;
  const ProtoVisual& Visual(POV pov) const { return m_Visuals[size_t(pov)]; }
  const ProtoVisual& CurrentVisual() const { return Visual(m_CurrentPOV); }
  const Ref<Node>& CurrentProtoVisual() const { return CurrentVisual().m_Root; }
  /// Affects both bodies, so that hidden items stay hidden when the point of view changes.
  void ShowItems(bool show) const;

  /// Moves the root and the visible body. Without a rotation they keep their own.
  void PlaceBodies(Vec3 position, std::optional<Quat> rotation) const;

private:
  std::array<ProtoVisual, size_t(POV::Count)> m_Visuals;
  POV m_CurrentPOV = POV::ThirdPerson;
};

}  // namespace Zanter
