/*
 * Suspends pawns and brings them back. The public functions all end in SetSuspended, which changes
 * the pawn, then its visual, and fires the event last, so that listeners meet a pawn already in
 * its new state.
 */
#include "client/match/SpawningUtilities.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/match/GameManager.h"
#include "client/pawn/PawnProto.h"
#include "client/startup/boot/Main.h"

namespace Zanter {
namespace {

void SetSuspended(PawnProto& pawn, bool isSuspended) {
  pawn.SetSuspended(isSuspended);
  // A pawn may have no visual at the moment; the event is still fired.
  if (const Ref<Node> body = pawn.Blackboard().CurrentProtoVisual()) body->SetActive(!isSuspended);
  EventsContainer::Gameplay::FireSuspendPawn(&pawn, isSuspended);
}

PawnProto* Find(uint32_t networkId) {
  // Without a match no id finds a pawn, and the callers do nothing.
  const Ref<GameManager> match = Main::Instance->GameManager();
  return match ? match->GetPawnProtoFromNetworkID(networkId) : nullptr;
}

}  // namespace

void SpawningUtilities::SuspendPawn(PawnProto& pawn) { SetSuspended(pawn, true); }
void SpawningUtilities::UnsuspendPawn(PawnProto& pawn) { SetSuspended(pawn, false); }

void SpawningUtilities::SuspendPawn(uint32_t networkId) {
  if (PawnProto* pawn = Find(networkId)) SuspendPawn(*pawn);
}
void SpawningUtilities::UnsuspendPawn(uint32_t networkId) {
  if (PawnProto* pawn = Find(networkId)) UnsuspendPawn(*pawn);
}

}  // namespace Zanter
