/*
 * Keeps a pawn's feedback in step with its requests. Local requests go through AddRequest and
 * start at once, while LoadProtoState mirrors the server's list, whose requests start in OnUpdate.
 * Starting looks up the identifier in the feedback tables, and the selector found there registers
 * what it plays under the request's id. OnUpdate also collects the ids of the current requests and
 * stops each playing entry whose id is not among them. Both kinds of request live in one pool, and
 * the two index lists tell them apart.
 */
#include "client/game/vfx/feedback/FeedbackRequestHandler.h"

#include "base/logging/Logs.h"
#include "client/game/vfx/feedback/FeedbackTables.h"
#include "engine/type/Enum.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

FeedbackRequestHandler* FeedbackRequestHandler::Of(const PawnProto& pawn) {
  return static_cast<FeedbackRequestHandler*>(pawn.GetHandler(HandlerID::Feedback));
}

void FeedbackRequestHandler::OnInitialize(PawnProto& owner) {
  m_ActiveRequestsIndices.reserve(MaxPlayingFeedbackCount);
  m_ActiveLocalRequestsIndices.reserve(MaxPlayingFeedbackCount);
  m_PlayingFeedBacks.reserve(MaxPlayingFeedbackCount);
  AbilitySystemEvents& abilities = owner.AbilitySystem().Events();
  // These listeners are bound to this handler, so OnDestroying must remove them again.
  abilities.m_FeedbackRequested.Add(Bind<&FeedbackRequestHandler::OnFeedbackRequested>(this));
  abilities.m_FeedbackWithdrawn.Add(Bind<&FeedbackRequestHandler::RemoveAllAbillityRequests>(this));
}

/// A pawn that leaves must return the effects that it has borrowed. At the end of the match, the pools are destroyed
/// anyway.
void FeedbackRequestHandler::OnDestroying() {
  AbilitySystemEvents& abilities = m_PawnProto->AbilitySystem().Events();
  abilities.m_FeedbackRequested.RemoveAllOf(this);
  abilities.m_FeedbackWithdrawn.RemoveAllOf(this);
  const bool doesMatchGoOn = m_PawnProto->World().AreManagersInitialized();
  for (const PlayingRequest& playing : m_PlayingFeedBacks) {
    // Command presets are borrowed from assets, which outlive the match.
    if (doesMatchGoOn || playing.CommandPreset) StopFeedback(playing);
  }
  m_PlayingFeedBacks.clear();
}

// Requests

/// A skater who is already dead in the first snapshot died before the player joined.
void FeedbackRequestHandler::OnFeedbackRequested(FeedbackTableIdentifier identifier, const BaseAbility& ability) {
  constexpr double startSeconds = 0.25;  // abilities from the first snapshot start within this time
  // With a first state at 12.0 seconds, a death requested before 12.25 is ignored. Before the
  // first state arrives, m_firstStateTime is negative and nothing is ignored.
  const bool isNew = m_firstStateTime >= 0 && Now() < m_firstStateTime + startSeconds;
  if (identifier == FeedbackTableIdentifier::OnDeath && isNew) return;
  AddRequest(FeedbackRequest::Source::Ability, FeedbackRequestType::All, identifier, &ability);
}

FeedbackRequest& FeedbackRequestHandler::AddRequest(FeedbackRequest::Source source, FeedbackRequestType type,
                                                    FeedbackTableIdentifier identifier,
                                                    const BaseAbility* ownerAbility) {
  FeedbackRequest* request = nullptr;
  CreateLocalFeedbackRequest(request);
  request->Setup(source, type, identifier, GetNewRequestUniqueID(), ownerAbility);
  ProcessFeedbackRequest(*request);
  return *request;
}

void FeedbackRequestHandler::RemoveAllAbillityRequests(const BaseAbility& ownerAbility) {
  const std::lock_guard lock(m_Lock);
  // An index leaves the list in the same pass in which its request returns to the pool, so no
  // freed index remains. Effects that are already playing stay registered until OnUpdate misses
  // their id.
  std::erase_if(m_ActiveLocalRequestsIndices, [&](int index) {
    if (RetrieveFeedbackRequest(index)->m_OwnerAbility != &ownerAbility) return false;
    m_RequestPool.ReturnToPool(index);
    return true;
  });
}

int FeedbackRequestHandler::Create(std::vector<int>& indices, FeedbackRequest*& request) {
  const std::lock_guard lock(m_Lock);
  const int index = m_RequestPool.CreateElement(request);
  // An invalid index must not get into the lists, because OnUpdate uses each index in them without
  // a check.
  if (index != InvalidRequestIndex) indices.push_back(index);
  return index;
}

// Fills the gap with the last index instead of moving the rest. This changes the order unless the
// removed index is the last one, as it is when LoadProtoState calls this.
void FeedbackRequestHandler::RemoveFeedbackRequest(int index) {
  const std::lock_guard lock(m_Lock);
  const auto found = std::ranges::find(m_ActiveRequestsIndices, index);
  if (found == m_ActiveRequestsIndices.end()) return;
  *found = m_ActiveRequestsIndices.back();
  m_ActiveRequestsIndices.pop_back();
  m_RequestPool.ReturnToPool(index);
}

uint8_t FeedbackRequestHandler::GetNewRequestUniqueID() {
  const std::lock_guard lock(m_Lock);
  // Local ids run from 0 to FirstServerID - 1 and then start again at 0, so they never reach the
  // range that begins with FirstServerID.
  if (m_RequestUniqueID == FeedbackRequest::FirstServerID) m_RequestUniqueID = 0;
  return m_RequestUniqueID++;
}

double FeedbackRequestHandler::Now() const { return m_PawnProto->GetNode().GetWorld()->GetTime().Total(); }

void FeedbackRequestHandler::LoadProtoState(const ProtoStateMessageData& state, int32_t) {
  if (m_firstStateTime < 0) m_firstStateTime = Now();
  const auto count = size_t(state.m_ActiveFeedbackRequests);
  const std::vector<int>& indices = m_ActiveRequestsIndices;
  while (indices.size() > count) RemoveFeedbackRequest(indices.back());
  for (FeedbackRequest* added = nullptr; indices.size() < count;) CreateReplicatedFeedbackRequest(added);
  for (size_t i = 0; i < count; ++i) {
    FeedbackRequest& request = *RetrieveFeedbackRequest(indices[i]);
    // Slot i takes over the server's request i only if the id differs. If the list A, B, C becomes
    // A, C, the last slot is removed and slot 1 is overwritten with C. OnUpdate then stops B,
    // while C goes on because its id is still found.
    if (request.m_UniqueID != state.m_FeedbackRequests[i].m_UniqueID) state.m_FeedbackRequests[i].CopyTo(request);
  }
}

// Playback

void FeedbackRequestHandler::OnUpdate(float, PawnContext&) {
  m_ActiveFeedbackIDs.reset();
  for (const int index : m_ActiveRequestsIndices) {
    const FeedbackRequest& request = *RetrieveFeedbackRequest(index);
    const bool isPredicted =
        request.m_RequestSource == FeedbackRequest::Source::Ability && m_PawnProto->IsLocalPredictionEnabled();
    // With local prediction, the pawn's own abilities start their feedback under a local id, so
    // the server's copy would play it twice. A request with UnsetID has not been filled in yet.
    if (isPredicted || request.m_UniqueID == FeedbackRequest::UnsetID) continue;
    if (!HasFeedbackBeenProcessed(request.m_UniqueID)) ProcessFeedbackRequest(request);
    m_ActiveFeedbackIDs.set(request.m_UniqueID);
  }
  for (const int index : m_ActiveLocalRequestsIndices)
    m_ActiveFeedbackIDs.set(RetrieveFeedbackRequest(index)->m_UniqueID);

  // Goes backwards, because UnRegisterPlayingFeedback removes the last entry with the id. Later
  // entries with the same id are already gone at this point, so the one removed is entry i. With
  // ids 7, 9, 7 and only 9 active, entry 2 goes first and then entry 0.
  for (size_t i = m_PlayingFeedBacks.size(); i-- > 0;) {
    if (m_ActiveFeedbackIDs[m_PlayingFeedBacks[i].UniqueID]) continue;
    StopFeedback(m_PlayingFeedBacks[i]);
    UnRegisterPlayingFeedback(m_PlayingFeedBacks[i]);
  }
}

bool FeedbackRequestHandler::HasFeedbackBeenProcessed(uint8_t uniqueID) const {
  return std::ranges::count(m_PlayingFeedBacks, uniqueID, &PlayingRequest::UniqueID) > 0;
}

void FeedbackRequestHandler::ProcessFeedbackRequest(const FeedbackRequest& request) const {
  using enum FeedbackRequestType;
  const ProtoBlackboard& blackboard = m_PawnProto->ProtoBB();
  const RuntimeFeedbackTableContainer& tables = *blackboard.m_RuntimeFeedbackTableContainer;
  const FeedbackRequestType type = request.m_RequestType;
  if (type == All || type == SFX) ProcessFeedbacks(request, tables.SoundFeedbacks(), blackboard);
  if (type == All || type == VFX) ProcessFeedbacks(request, tables.VFXFeedbacks(), blackboard);
  if (type == All || type == UI) ProcessFeedbacks(request, request.m_InstigatorNetworkId, tables.UIFeedbacks());
}

void FeedbackRequestHandler::ProcessFeedbacks(const FeedbackRequest& request, const RuntimeFeedbackTable& table,
                                              const ProtoBlackboard& blackboard) {
  const auto entry = table.find(request.m_FeedbackTableIdentifier);
  if (entry == table.end()) return;
  Logs::LogVerbose(Logs::Cat::FEEDBACK, "ProcessFeedback - {0}", NameOf(request.m_FeedbackTableIdentifier));
  const Ref<Node> bone = blackboard.CurrentVisual().GetBodyPartColliderTransform(request.m_ColliderPart);
  entry->second->Play(bone.Get(), blackboard, request);
}

void FeedbackRequestHandler::ProcessFeedbacks(const FeedbackRequest& request, uint32_t instigatorId,
                                              const RuntimeFeedbackTable& table) const {
  const auto entry = table.find(request.m_FeedbackTableIdentifier);
  if (entry != table.end()) entry->second->Play(*m_PawnProto, instigatorId, request.m_UniqueID);
}

void FeedbackRequestHandler::RegisterPlayingFeedback(const PlayingRequest& playing) {
  if (!playing.IsValid()) return;
  // Reaching the limit only logs an error. The entry is still added, because OnUpdate can stop
  // only what is registered.
  if (std::ssize(m_PlayingFeedBacks) >= MaxPlayingFeedbackCount) {
    Logs::LogError(
        Logs::Cat::FEEDBACK,
        "RegisterPlayingFeedback - Error busting playing feedback pool. Need to increment the pool from {0}.",
        m_PlayingFeedBacks.size());
  }
  m_PlayingFeedBacks.push_back(playing);
}

void FeedbackRequestHandler::UnRegisterPlayingFeedback(const PlayingRequest& playing) {
  const auto last = std::ranges::find(m_PlayingFeedBacks.rbegin(), m_PlayingFeedBacks.rend(), playing.UniqueID,
                                      &PlayingRequest::UniqueID);
  // base() of a reverse iterator refers to the element after it, so one step further gives the
  // element itself.
  if (last != m_PlayingFeedBacks.rend()) m_PlayingFeedBacks.erase(std::next(last).base());
}

void FeedbackRequestHandler::StopFeedback(const PlayingRequest& playing) const {
  Logs::LogVerbose(Logs::Cat::FEEDBACK, "StopFeedback - {0}", int(playing.UniqueID));
  if (playing.Selector) playing.Selector->Stop(playing, *m_PawnProto);
}

}  // namespace Zanter
