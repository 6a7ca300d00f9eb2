#pragma once
#include "shared/pawn/core/ProtoBlackboard.h"

namespace Zanter {

class PawnDescriptor;
class PawnProto;

/// Builds a skater's body for a point of view where its root is, dressed and with what it holds in its hands. Nobody
/// sees it before the blackboard switches to it.
void InitializeForPOV(ProtoBlackboard& blackboard, POV pov, const PawnDescriptor& descriptor);
/// A body with its weapons that belongs to no skater, for the menus.
Ref<Node> MakeShowBody(const PawnDescriptor& descriptor, std::string_view skin, Node& parent);
/// Puts a character's weapons, in the colour of its team, into the hands of a body that has none yet.
void ArmBody(const Ref<Node>& body, const PawnDescriptor& descriptor, std::string_view skin, uint8_t team);
/// Shows the body for that point of view in the place of the other, and hands it to all that animate it.
void SwitchVisualForPOV(PawnProto& pawn, POV pov);

}  // namespace Zanter
