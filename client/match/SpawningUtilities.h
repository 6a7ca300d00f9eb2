#pragma once
#include <cstdint>

namespace Zanter {

class PawnProto;

/// Takes pawns out of the match and brings them back. A suspended pawn isn't seen, doesn't move, and is in no list of
/// those who play.
namespace SpawningUtilities {

void SuspendPawn(PawnProto& pawn);
void UnsuspendPawn(PawnProto& pawn);
// Nothing happens when there is no such pawn.
void SuspendPawn(uint32_t networkId);
void UnsuspendPawn(uint32_t networkId);

}  // namespace SpawningUtilities
}  // namespace Zanter
