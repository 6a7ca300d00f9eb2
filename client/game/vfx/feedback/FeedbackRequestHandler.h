#pragma once
#include "base/pools/IndexedObjectPool.h"
#include "client/game/vfx/feedback/FeedbackTable.h"
#include "shared/pawn/core/BaseHandler.h"
#include "shared/vfx/FeedbackRequest.h"

#include <bitset>
#include <limits>
#include <mutex>

namespace Zanter {

class EventCommandPreset;
class ZanterFXBase;
class ZanterFXBaseSequence;

/// One thing that a request has started, and that stops with it.
struct PlayingRequest {
  static constexpr int WholeEntry = std::numeric_limits<int>::max();

  uint8_t UniqueID = FeedbackRequest::UnsetID;
  const FeedbackSelector* Selector = nullptr;  // none: there is nothing to stop
  int DescriptorIndex = WholeEntry;
  Ref<ZanterFXBase> FXBase{};
  ZanterFXBaseSequence* FXBaseSequence = nullptr;
  uint32_t PlayNumber = 0;  // of the effect or sequence, which may serve somebody else by now
  EventCommandPreset* CommandPreset = nullptr;
  uint32_t PlaySoundID = 0;
  int32_t TevraID = -1;  // a line of text

  bool IsValid() const { return UniqueID != FeedbackRequest::UnsetID; }
};

/// Turns what happens to a pawn into effects, sounds and reactions of the HUD. Its abilities make local requests, which
/// play at once; snapshots list the server's. Each starts once, and stops when no request has its id any more.
class FeedbackRequestHandler final : public BaseHandler {
public:
  static constexpr int MaxPlayingFeedbackCount = 50;
  static constexpr int InvalidRequestIndex = IndexedPoolBase::InvalidIndex;
  enum class RuntimeMode : int32_t { Immediate, Replication };  // of local requests, and of the server's

  static FeedbackRequestHandler* Of(const PawnProto& pawn);
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update; }
  HandlerID GetHandlerID() const override { return HandlerID::Feedback; }

  FeedbackRequest& AddRequest(FeedbackRequest::Source source, FeedbackRequestType type,
                              FeedbackTableIdentifier identifier, const BaseAbility* ownerAbility);
  /// What they play stops in the next frame.
  void RemoveAllAbillityRequests(const BaseAbility& ownerAbility);

  // An index is that of the pool. These and RemoveAllAbillityRequests may be called by any thread.
  int CreateReplicatedFeedbackRequest(FeedbackRequest*& request) { return Create(m_ActiveRequestsIndices, request); }
  int CreateLocalFeedbackRequest(FeedbackRequest*& request) { return Create(m_ActiveLocalRequestsIndices, request); }
  /// None, and a warning, for an index that isn't in use.
  FeedbackRequest* RetrieveFeedbackRequest(int index) { return m_RequestPool.GetElement(index); }
  /// One of the server's.
  void RemoveFeedbackRequest(int index);
  uint8_t GetNewRequestUniqueID();
  /// Those of the local requests.
  const std::vector<int>& GetRequestIndices() const { return m_ActiveLocalRequestsIndices; }

  using BaseHandler::LoadProtoState;
  void LoadProtoState(const ProtoStateMessageData& state, int32_t serverTick) override;
  void OnUpdate(float deltaTime, PawnContext& context) override;
  void OnDestroying() override;

  /// Ignores one that isn't valid.
  void RegisterPlayingFeedback(const PlayingRequest& playing);
  /// Forgets the last entry with its id.
  void UnRegisterPlayingFeedback(const PlayingRequest& playing);
  bool HasFeedbackBeenProcessed(uint8_t uniqueID) const;

  const std::vector<PlayingRequest>& PlayingFeedBacks() const { return m_PlayingFeedBacks; }
  int RequestPoolSize() const { return m_RequestPool.Size(); }
  int ActiveRequestsCount() const { return m_RequestPool.UsedObjectCount(); }

private:
  void OnInitialize(PawnProto& owner) override;
  void OnFeedbackRequested(FeedbackTableIdentifier identifier, const BaseAbility& ability);
  int Create(std::vector<int>& indices, FeedbackRequest*& request);
  void ProcessFeedbackRequest(const FeedbackRequest& request) const;
  // Sounds and effects, and reactions of the HUD
  static void ProcessFeedbacks(const FeedbackRequest& request, const RuntimeFeedbackTable& table,
                               const ProtoBlackboard& blackboard);
  void ProcessFeedbacks(const FeedbackRequest& request, uint32_t instigatorId, const RuntimeFeedbackTable& table) const;
  void StopFeedback(const PlayingRequest& playing) const;

  IndexedObjectPool<FeedbackRequest> m_RequestPool{MaxPlayingFeedbackCount, &FeedbackRequest::InitRequest,
                                                   &FeedbackRequest::ResetRequest, 5, "FeedbackRequest Request"};
  std::vector<int> m_ActiveRequestsIndices;  // the server's, in its order
  std::vector<int> m_ActiveLocalRequestsIndices;
  std::vector<PlayingRequest> m_PlayingFeedBacks;
  std::bitset<256> m_ActiveFeedbackIDs;  // in this frame
  uint8_t m_RequestUniqueID = 0;
  std::recursive_mutex m_Lock;  // of that counter, and of changes to the lists of indices
};

}  // namespace Zanter
