/*
 * Builds the bodies of pawns and the items in their hands, for both points of view in a match and
 * for menus. InitializeForPOV instantiates a template, dresses it, adds items and collision
 * objects, and stores the inactive result in the blackboard. SwitchVisualForPOV later changes the
 * current body and reconnects what depends on it. MakeMenuBody and ArmBody share the item code but
 * need no blackboard.
 */
#include "client/game/match/pawns/ProtoBodies.h"

#include "base/logging/Logs.h"
#include "base/utils/TransformDeepChildExtension.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/pawn/animation/AnimationEventHandler.h"
#include "client/game/pawn/animation/AnimationRequestHandler.h"
#include "client/game/pawn/animation/SwipeAttackPrecisionHandler.h"
#include "client/game/vfx/effects/PlayerVFXManager.h"
#include "engine/animation/Animator.h"
#include "engine/render/Drawable.h"
#include "engine/type/Enum.h"
#include "engine/world/World.h"
#include "shared/abilities/combat/AttackCollisionComponent.h"
#include "shared/pawn/core/PawnInfo.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnDescriptor.h"

namespace Zanter {
namespace {

/// Puts an item into a hand. Returns null if the item or the hand doesn't exist.
Ref<Node> Hold(const ProtoVisual& visual, const Ref<Node>& item, HandReferenceTarget hand, std::string_view side,
               const PawnDescriptor& descriptor) {
  // The name of the enum value is also the name of the bone, so renaming a value breaks the lookup
  // unless the skeletons change with it.
  const Ref<Node> bone = TransformDeepChildExtension::FindDeepChild(*visual.m_Root, NameOf(hand));
  if (!bone) {
    Logs::LogError(Logs::Cat::CCC, "ProtoBlackboard - Cannot find {0} Anchor Bone {1}", side, descriptor.m_DisplayName);
    return {};
  }
  // The bone is checked first, so a missing bone is logged even for a hand that holds nothing.
  if (!item) return {};
  return bone->GetWorld()->Instantiate(item, {.m_parent = bone, .m_pose = bone->WorldPose()});
}

void InitializeItems(ProtoVisual& visual, const PawnDescriptor& descriptor, std::string_view skin,
                     std::optional<uint8_t> team) {
  visual.m_LeftHandItem = Hold(visual, descriptor.m_LeftHandItem, descriptor.m_LeftHandTarget, "Left", descriptor);
  visual.m_RightHandItem = Hold(visual, descriptor.m_RightHandItem, descriptor.m_RightHandTarget, "Right", descriptor);
  for (const Ref<Node>& item : {visual.m_LeftHandItem, visual.m_RightHandItem}) {
    // Without a team, as for menu bodies, the items keep their own colours.
    if (item && team) CustomizationUtilities::ApplyTeamColor(*item, *team);
  }
  CustomizationUtilities::ApplyWeaponSkin(visual.m_LeftHandItem, visual.m_RightHandItem, descriptor, skin);
  // Items can have bones too, such as the string of a bow.
  if (visual.m_AnimController) visual.m_AnimController->Rebind();
}

/// Both points of view share one collision object per hand, so a new one replaces the previous one.
void MakeCollisionObjects(ProtoBlackboard& blackboard, const PawnDescriptor& descriptor) {
  const auto make = [&](const Ref<Node>& item, Ref<Node>& object, auto& weaponCollider, auto& attackCollision) {
    // A hand without a server item leaves its object and components as they are.
    if (!item) return;
    Destroy(object);
    // The object becomes a sibling of the character, not a child of a hand bone, so the animated
    // skeleton doesn't carry it along.
    object = blackboard.m_Character->GetWorld()->Instantiate(item, {.m_parent = blackboard.m_Character->Parent()});
    // Both components belong to the new object and must be looked up again, because the earlier
    // ones went with the destroyed object.
    weaponCollider = object->Find<WeaponCollider>();
    attackCollision = object->Find<AttackCollisionComponent>();
  };
  make(descriptor.m_LeftHandServerItem, blackboard.m_LeftHandItemCollider, blackboard.m_LeftHandItemWeaponCollider,
       blackboard.m_LeftHandItemAttackCollision);
  make(descriptor.m_RightHandServerItem, blackboard.m_RightHandItemCollider, blackboard.m_RightHandItemWeaponCollider,
       blackboard.m_RightHandItemAttackCollision);
}

}  // namespace

void InitializeForPOV(ProtoBlackboard& blackboard, POV pov, const PawnDescriptor& descriptor) {
  const bool isFirst = pov == POV::FirstPerson;
  const Ref<Node>& original = isFirst ? descriptor.m_FirstPersonVisualTemplate : descriptor.m_ThirdPersonVisualTemplate;
  Ref<Node> root;
  if (original) {
    root = blackboard.m_Character->GetWorld()->Instantiate(
        original, {.m_parent = blackboard.m_Character->Parent(), .m_pose = blackboard.m_Character->WorldPose()});
  }
  // Reached with a null root when the descriptor has no template for this view. The blackboard
  // hasn't been changed at this point.
  if (!root) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "ProtoBlackboard - The provided {0} person visual template is not valid for {1}",
                          isFirst ? "first" : "third", descriptor.m_DisplayName);
  }
  // The body is dressed before any item hangs from its bones, so these calls meet only its own
  // nodes. Items get their team colour and weapon skin in InitializeItems.
  CustomizationUtilities::ApplySkin(*root, descriptor, blackboard.m_SelectedSkin);
  const PlayerCustom& player = blackboard.m_PawnInfo->PlayerSpawnInfo().m_custom;
  CustomizationUtilities::ApplyComplexion(*root, player.m_PhysicalAspect.m_BodyType);
  CustomizationUtilities::ApplyTeamColor(*root, blackboard.m_TeamId);

  // Independent of the condition below, so a first-person view that shows no items still has its
  // collision objects.
  MakeCollisionObjects(blackboard, descriptor);
  ProtoVisual visual(root);
  if (!isFirst || descriptor.m_DisplayFirstPersonItems) {
    InitializeItems(visual, descriptor, blackboard.m_SelectedSkin, blackboard.m_TeamId);
  }
  if (isFirst) {  // drawn in front of walls, so that players always see their own arms
    // Runs after InitializeItems, when the held items are already attached to the body.
    for (const Ref<Drawable>& part : root->FindAll<Drawable>()) part->SetValue("foremost", 1.0f);
  }
  // Both views can be prepared in advance this way without being seen; choosing one is left to
  // SwitchVisualForPOV.
  root->SetActive(false);
  blackboard.SetVisual(pov, std::move(visual));
}

Ref<Node> MakeMenuBody(const PawnDescriptor& descriptor, std::string_view skin, BodyType bodyType, Node& parent) {
  // The descriptor must have a third-person template, as the body is used without a check.
  ProtoVisual visual(parent.GetWorld()->Instantiate(descriptor.m_ThirdPersonVisualTemplate,
                                                    {.m_parent = &parent, .m_pose = parent.WorldPose()}));
  CustomizationUtilities::ApplySkin(*visual.m_Root, descriptor, skin);
  CustomizationUtilities::ApplyComplexion(*visual.m_Root, bodyType);
  InitializeItems(visual, descriptor, skin, {});
  return visual.m_Root;
}

void ArmBody(const Ref<Node>& body, const PawnDescriptor& descriptor, std::string_view skin, uint8_t team) {
  // This visual is only a temporary handle for InitializeItems. The items remain after it is gone,
  // since they are children of the body's bones.
  ProtoVisual visual(body);
  InitializeItems(visual, descriptor, skin, team);
}

void SwitchVisualForPOV(PawnProto& pawn, POV pov) {
  ProtoBlackboard& blackboard = pawn.ProtoBB();
  // Must come first, because everything below reads the current visual from the blackboard.
  blackboard.SwitchVisualForPOV(pov);
  const Ref<Node>& body = blackboard.CurrentProtoVisual();
  // Each body has its own handler below its root, so the audio and effect managers are passed on
  // after each switch. A missing body or handler is skipped.
  if (const Ref<AnimationEventHandler> events = body ? body->Find<AnimationEventHandler>(In::Children) : nullptr) {
    events->Setup(blackboard.m_PlayerAudioManager.get(), blackboard.m_PlayerVFXManager.get());
  }
  // These two are looked up by pawn rather than by body, so they outlast the switch and have to be
  // told about the new animator. A pawn may lack either.
  if (SwipeAttackPrecisionHandler* precision = SwipeAttackPrecisionHandler::Of(pawn)) precision->Initialize(pawn);
  if (AnimationRequestHandler* requests = AnimationRequestHandler::Of(pawn)) requests->OnAnimatorChanged();
  // Otherwise, the body would first finish what it did when it was hidden, such as a flinch just before the death.
  if (const Ref<Animator>& animator = blackboard.CurrentVisual().m_AnimController)
    animator->SetGraph(animator->Graph());
}

}  // namespace Zanter
