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

/// An effect, sound or HUD reaction that a request has started, and that is stopped when the request ends.
struct PlayingRequest {
  static constexpr int WholeEntry = std::numeric_limits<int>::max();

  uint8_t UniqueID = FeedbackRequest::UnsetID;
  const FeedbackSelector* Selector = nullptr;  // null if there is nothing to stop
  int DescriptorIndex = WholeEntry;
  Ref<ZanterFXBase> FXBase{};
  ZanterFXBaseSequence* FXBaseSequence = nullptr;
  uint32_t PlayNumber = 0;  // identifies this playback, because the effect or sequence may have been reused since
  EventCommandPreset* CommandPreset = nullptr;
  uint32_t PlaySoundID = 0;
  int32_t TevraID = -1;  // line number of a localized text

  bool IsValid() const { return UniqueID != FeedbackRequest::UnsetID; }
};

/// Starts effects, sounds and HUD reactions for events of a pawn. The pawn's abilities add local requests, which start
/// immediately. The server's requests arrive as a list in each snapshot. Each request starts once, and is stopped when
/// no request has its id any more.
class FeedbackRequestHandler final : public BaseHandler {
public:
  static constexpr int MaxPlayingFeedbackCount = 50;
  static constexpr int InvalidRequestIndex = IndexedPoolBase::InvalidIndex;
  // Immediate is for local requests, Replication for those of the server.
  enum class RuntimeMode : int32_t { Immediate, Replication };

  static FeedbackRequestHandler* Of(const PawnProto& pawn);
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update; }
  HandlerID GetHandlerID() const override { return HandlerID::Feedback; }

  FeedbackRequest& AddRequest(FeedbackRequest::Source source, FeedbackRequestType type,
                              FeedbackTableIdentifier identifier, const BaseAbility* ownerAbility);
  /// Removes all requests of the ability. Their effects and sounds stop in the next frame.
  void RemoveAllAbillityRequests(const BaseAbility& ownerAbility);

  // These return or take the index of a request in the pool. They are thread-safe, as is RemoveAllAbillityRequests.
  int CreateReplicatedFeedbackRequest(FeedbackRequest*& request) { return Create(m_ActiveRequestsIndices, request); }
  int CreateLocalFeedbackRequest(FeedbackRequest*& request) { return Create(m_ActiveLocalRequestsIndices, request); }
  /// Returns null and logs a warning if the index isn't in use.
  FeedbackRequest* RetrieveFeedbackRequest(int index) { return m_RequestPool.GetElement(index); }
  /// Removes a request of the server.
  void RemoveFeedbackRequest(int index);
  uint8_t GetNewRequestUniqueID();
  /// Returns the indices of the local requests.
  const std::vector<int>& GetRequestIndices() const { return m_ActiveLocalRequestsIndices; }

  using BaseHandler::LoadProtoState;
  void LoadProtoState(const ProtoStateMessageData& state, int32_t serverTick) override;
  void OnUpdate(float deltaTime, PawnContext& context) override;
  void OnDestroying() override;

  /// Does nothing if the entry isn't valid.
  void RegisterPlayingFeedback(const PlayingRequest& playing);
  /// Removes the last entry with the same id.
  void UnRegisterPlayingFeedback(const PlayingRequest& playing);
  bool HasFeedbackBeenProcessed(uint8_t uniqueID) const;

  const std::vector<PlayingRequest>& PlayingFeedBacks() const { return m_PlayingFeedBacks; }
  int RequestPoolSize() const { return m_RequestPool.Size(); }
  int ActiveRequestsCount() const { return m_RequestPool.UsedObjectCount(); }

private:
  void OnInitialize(PawnProto& owner) override;
  void OnFeedbackRequested(FeedbackTableIdentifier identifier, const BaseAbility& ability);
  int Create(std::vector<int>& indices, FeedbackRequest*& request);
  double Now() const;
  void ProcessFeedbackRequest(const FeedbackRequest& request) const;
  // The first function starts sounds and effects, the second HUD reactions.
  static void ProcessFeedbacks(const FeedbackRequest& request, const RuntimeFeedbackTable& table,
                               const ProtoBlackboard& blackboard);
  void ProcessFeedbacks(const FeedbackRequest& request, uint32_t instigatorId, const RuntimeFeedbackTable& table) const;
  void StopFeedback(const PlayingRequest& playing) const;

  IndexedObjectPool<FeedbackRequest> m_RequestPool{MaxPlayingFeedbackCount, &FeedbackRequest::InitRequest,
                                                   &FeedbackRequest::ResetRequest, 5, "FeedbackRequest Request"};
  std::vector<int> m_ActiveRequestsIndices;  // requests of the server, in its order
  std::vector<int> m_ActiveLocalRequestsIndices;
  std::vector<PlayingRequest> m_PlayingFeedBacks;
  std::bitset<256> m_ActiveFeedbackIDs;  // ids of all requests in the current frame
  uint8_t m_RequestUniqueID = 0;
  double m_firstStateTime = -1;  // game time at which the pawn's first state arrived from the server
  std::recursive_mutex m_Lock;   // protects m_RequestUniqueID, and changes to the lists of indices
};

}  // namespace Zanter
