#pragma once
#include "client/pawn/core/ProtoBlackboard.h"

namespace Zanter {

class PawnDescriptor;
class PawnProto;

/// Builds a skater's body for a point of view where its root is, dressed and with what it holds in its hands. Nobody
/// sees it before the blackboard switches to it.
void InitializeForPOV(ProtoBlackboard& blackboard, POV pov, const PawnDescriptor& descriptor);
/// Shows that body in the place of the other, and hands it to all that animate it.
void SwitchVisualForPOV(PawnProto& pawn, POV pov);

}  // namespace Zanter
