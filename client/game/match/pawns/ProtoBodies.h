#pragma once
#include "shared/customization/PlayerCustom.h"
#include "shared/pawn/core/ProtoBlackboard.h"

namespace Zanter {

class PawnDescriptor;
class PawnProto;

/// Builds the skater's body for a point of view at the pawn's root node, with its outfit and weapons. The body stays
/// hidden until SwitchVisualForPOV shows it.
void InitializeForPOV(ProtoBlackboard& blackboard, POV pov, const PawnDescriptor& descriptor);
/// Creates a body with weapons that belongs to no pawn, for the menus.
Ref<Node> MakeMenuBody(const PawnDescriptor& descriptor, std::string_view skin, BodyType bodyType, Node& parent);
/// Puts the character's weapons, in the colour of the team, into the hands of a body that has none yet.
void ArmBody(const Ref<Node>& body, const PawnDescriptor& descriptor, std::string_view skin, uint8_t team);
/// Shows the pawn's body for the given point of view instead of the other one, and passes it to all handlers that
/// animate it.
void SwitchVisualForPOV(PawnProto& pawn, POV pov);

}  // namespace Zanter
