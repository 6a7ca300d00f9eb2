/*
 * Plays and stops the feedback of one pawn by comparing what is requested with what is playing.
 * Local requests come from ability events and are played at once; replicated ones come from
 * LoadProtoState and are played in OnUpdate. Both kinds lie in one request pool, with a list of
 * indices for each. The unique ID ties a request to its playing entries, and OnUpdate stops those
 * entries whose ID is no longer requested.
 */
#include "client/vfx/feedback/FeedbackRequestHandler.h"

#include "client/match/root/GameManager.h"
#include "client/pawn/core/PawnProto.h"
#include "client/startup/boot/Main.h"
#include "client/startup/logging/Logs.h"
#include "client/vfx/feedback/FeedbackTables.h"
#include "engine/type/Enum.h"

#include <bitset>

namespace Zanter {

FeedbackRequestHandler* FeedbackRequestHandler::Of(const PawnProto& pawn) {
  // The cast is unchecked: whatever is registered under HandlerID::Feedback must be of this class.
  // Null stays null.
  return static_cast<FeedbackRequestHandler*>(pawn.GetHandler(HandlerID::Feedback));
}

void FeedbackRequestHandler::OnInitialize(PawnProto& owner) {
  m_ActiveRequestsIndices.reserve(MaxPlayingFeedbackCount);
  m_ActiveLocalRequestsIndices.reserve(MaxPlayingFeedbackCount);
  m_PlayingFeedBacks.reserve(MaxPlayingFeedbackCount);
  AbilitySystemEvents& abilities = owner.AbilitySystem().Events();
  abilities.m_FeedbackRequested.Add(Bind<&FeedbackRequestHandler::OnFeedbackRequested>(this));
  abilities.m_FeedbackWithdrawn.Add(Bind<&FeedbackRequestHandler::RemoveAllAbillityRequests>(this));
}

/// Who leaves must not keep what he has borrowed. When the match ends, its pools go anyway.
void FeedbackRequestHandler::OnDestroying() {
  // The listeners go first, so that no ability can ask for anything while the rest is taken down.
  AbilitySystemEvents& abilities = m_PawnProto->AbilitySystem().Events();
  abilities.m_FeedbackRequested.RemoveAllOf(this);
  abilities.m_FeedbackWithdrawn.RemoveAllOf(this);
  const Ref<GameManager> match = Main::Instance ? Main::Instance->GameManager() : nullptr;
  const bool doesMatchGoOn = match && match->AreManagersInitialized();
  for (const PlayingRequest& playing : m_PlayingFeedBacks) {
    if (doesMatchGoOn || playing.CommandPreset) StopFeedback(playing);  // commands are lent by assets
  }
  m_PlayingFeedBacks.clear();
}

// Requests -----------------------------------------------------------------------------------------------------------

void FeedbackRequestHandler::OnFeedbackRequested(FeedbackTableIdentifier identifier, const BaseAbility& ability) {
  AddRequest(FeedbackRequest::Source::Ability, FeedbackRequestType::All, identifier, &ability);
}

FeedbackRequest& FeedbackRequestHandler::AddRequest(FeedbackRequest::Source source, FeedbackRequestType type,
                                                    FeedbackTableIdentifier identifier,
                                                    const BaseAbility* ownerAbility) {
  FeedbackRequest& request = CreateFeedbackRequest(m_ActiveLocalRequestsIndices);
  request.Setup(source, type, identifier, GetNewRequestUniqueID(), ownerAbility);
  // Played here and not in OnUpdate, which merely marks local requests as active. A request that
  // is withdrawn before the next update has therefore already been started.
  ProcessFeedbackRequest(request);
  return request;
}

void FeedbackRequestHandler::RemoveAllAbillityRequests(const BaseAbility& ownerAbility) {
  // Only the requests go. What they started is stopped by the next OnUpdate, which no longer finds
  // their IDs.
  std::erase_if(m_ActiveLocalRequestsIndices, [&](int index) {
    if (RetrieveFeedbackRequest(index).m_OwnerAbility != &ownerAbility) return false;
    m_RequestPool.ReturnToPool(index);
    return true;
  });
}

FeedbackRequest& FeedbackRequestHandler::CreateFeedbackRequest(std::vector<int>& indices) {
  FeedbackRequest* request = nullptr;
  // The lists hold indices into the pool, so each index taken here has to go back through
  // ReturnToPool when it leaves its list.
  indices.push_back(m_RequestPool.CreateElement(request));
  return *request;
}

uint8_t FeedbackRequestHandler::GetNewRequestUniqueID() {
  // 255 means unset and is left out: after 254 comes 0, so an ID returns after 255 requests.
  if (m_RequestUniqueID == FeedbackRequest::UnsetID) m_RequestUniqueID = 0;
  return m_RequestUniqueID++;
}

void FeedbackRequestHandler::LoadProtoState(const ProtoStateMessageData& state, int32_t) {
  const auto count = size_t(state.m_ActiveFeedbackRequests);
  std::vector<int>& indices = m_ActiveRequestsIndices;
  // The list is first brought to the length of the snapshot; which request leaves is settled by
  // the copying below. The count must not exceed the entries that the snapshot holds.
  for (; indices.size() > count; indices.pop_back()) m_RequestPool.ReturnToPool(indices.back());
  while (indices.size() < count) CreateFeedbackRequest(indices);
  for (size_t i = 0; i < count; ++i) {
    FeedbackRequest& request = RetrieveFeedbackRequest(indices[i]);
    // Slots are matched by position, playing entries by ID. If 4, 5, 6 becomes 5, 6, the two slots
    // left are rewritten with 5 and 6; the next update stops 4, while 5 and 6 play on without a
    // restart. An equal ID is taken to mean equal content.
    if (request.m_UniqueID != state.m_FeedbackRequests[i].m_UniqueID) state.m_FeedbackRequests[i].CopyTo(request);
  }
}

// Playing ------------------------------------------------------------------------------------------------------------

void FeedbackRequestHandler::OnUpdate(float, PawnContext&) {
  // One bit for each value that a uint8_t can have, so no ID falls outside.
  std::bitset<256> activeIDs;
  for (const int index : m_ActiveRequestsIndices) {
    const FeedbackRequest& request = RetrieveFeedbackRequest(index);
    // With local prediction the ability has already played this through its own request; the
    // server's copy would play it a second time.
    const bool isPredicted =
        request.m_RequestSource == FeedbackRequest::Source::Ability && m_PawnProto->IsLocalPredictionEnabled();
    if (isPredicted || request.m_UniqueID == FeedbackRequest::UnsetID) continue;
    if (!HasFeedbackBeenProcessed(request.m_UniqueID)) ProcessFeedbackRequest(request);
    activeIDs.set(request.m_UniqueID);
  }
  // Without these marks the loop below would stop every local feedback at once.
  for (const int index : m_ActiveLocalRequestsIndices) activeIDs.set(RetrieveFeedbackRequest(index).m_UniqueID);

  // Goes backwards, so that erasing shifts only entries already seen: with 0, 1 and 2, erasing 1
  // moves the former 2, which is done. One ID may have several entries, and each is stopped.
  for (size_t i = m_PlayingFeedBacks.size(); i-- > 0;) {
    if (activeIDs[m_PlayingFeedBacks[i].UniqueID]) continue;
    StopFeedback(m_PlayingFeedBacks[i]);
    m_PlayingFeedBacks.erase(m_PlayingFeedBacks.begin() + ptrdiff_t(i));
  }
}

bool FeedbackRequestHandler::HasFeedbackBeenProcessed(uint8_t uniqueID) const {
  // A request counts as processed only while something is registered under its ID; a replicated
  // one with no such entry is processed again with the next update.
  return std::ranges::count(m_PlayingFeedBacks, uniqueID, &PlayingRequest::UniqueID) > 0;
}

void FeedbackRequestHandler::ProcessFeedbackRequest(const FeedbackRequest& request) const {
  const ProtoBlackboard& blackboard = m_PawnProto->ProtoBB();
  const RuntimeFeedbackTableContainer& tables = *blackboard.m_RuntimeFeedbackTableContainer;
  // Gives the entry if the request asks for this kind of table and the table knows the identifier,
  // otherwise null. A request for All can thus play up to three entries, one for SFX just one.
  const auto find = [&](FeedbackRequestType type, const RuntimeFeedbackTable& table) {
    const bool isAsked = request.m_RequestType == FeedbackRequestType::All || request.m_RequestType == type;
    const auto found = table.find(request.m_FeedbackTableIdentifier);
    return isAsked && found != table.end() ? found->second : nullptr;
  };
  for (const FeedbackTableEntry* entry : {find(FeedbackRequestType::SFX, tables.SoundFeedbacks()),
                                          find(FeedbackRequestType::VFX, tables.VFXFeedbacks())}) {
    if (!entry) continue;
    Logs::LogVerbose(Logs::Cat::FEEDBACK, "ProcessFeedback - {0}", NameOf(request.m_FeedbackTableIdentifier));
    const Ref<Node> bone = blackboard.CurrentVisual().GetBodyPartColliderTransform(request.m_ColliderPart);
    entry->Play(bone.Get(), blackboard, request);
  }
  // UI feedback needs no bone; it gets the pawn and the instigator's network ID instead.
  if (const FeedbackTableEntry* entry = find(FeedbackRequestType::UI, tables.UIFeedbacks())) {
    entry->Play(*m_PawnProto, request.m_InstigatorNetworkId, request.m_UniqueID);
  }
}

void FeedbackRequestHandler::RegisterPlayingFeedback(const PlayingRequest& playing) {
  if (!playing.IsValid()) return;
  // The limit is only reported and the entry is added all the same, because what is not in the
  // list would never be stopped.
  if (std::ssize(m_PlayingFeedBacks) >= MaxPlayingFeedbackCount) {
    Logs::LogError(
        Logs::Cat::FEEDBACK,
        "RegisterPlayingFeedback - Error busting playing feedback pool. Need to increment the pool from {0}.",
        m_PlayingFeedBacks.size());
  }
  m_PlayingFeedBacks.push_back(playing);
}

void FeedbackRequestHandler::StopFeedback(const PlayingRequest& playing) const {
  Logs::LogVerbose(Logs::Cat::FEEDBACK, "StopFeedback - {0}", int(playing.UniqueID));
  // The entry stays in the list; the callers take it out after this.
  if (playing.Selector) playing.Selector->Stop(playing, *m_PawnProto);
}

}  // namespace Zanter
