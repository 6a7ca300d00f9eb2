#pragma once
#include "base/debug/Scrutel.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

/// Writes the pawn's data to the state recorder. While the recorder is disabled, a call costs only one comparison.
class PawnProto::ScrutelData {
public:
  /// Call this when the pawn's network id and name are set.
  void Initialize(const PawnProto& ownerPawn);
  /// The parameters are the first and the last point of the swipe that the pawn's attack follows.
  void OnUpdate(Vec2 swipeStart, Vec2 swipeEnd) const {
    if (Scrutel::ScrutelManager::IsEnabled()) RecordPawn(swipeStart, swipeEnd);
  }
  void UpdateInputs() const;
  /// Like UpdateInputs, but ignores the debug options. The caller must check ScrutelManager::IsEnabled.
  void RecordInputs() const;
  void OnDestroy();

  std::string OwnerName;
  std::string m_PawnTrackName, m_AbilityTrackName, m_EffectTrackName, m_AnimationTrackName;

private:
  void RecordPawn(Vec2 swipeStart, Vec2 swipeEnd) const;

  const PawnProto* m_OwnerPawn = nullptr;
  std::string m_InputTrackName;
  Scrutel::PersistentState m_PawnScrutelState, m_InputScrutelState;
};

}  // namespace Zanter
