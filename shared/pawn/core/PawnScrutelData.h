#pragma once
#include "base/debug/Scrutel.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

/// What the state recorder learns of a pawn. While it is off, a call costs one test.
class PawnProto::ScrutelData {
public:
  /// Once the pawn knows its network id and its name.
  void Initialize(const PawnProto& ownerPawn);
  /// With the first and the last point of the swipe that its attack follows.
  void OnUpdate(Vec2 swipeStart, Vec2 swipeEnd) const {
    if (Scrutel::ScrutelManager::IsEnabled()) RecordPawn(swipeStart, swipeEnd);
  }
  void UpdateInputs() const;
  /// The same whatever the debug options say. Callers test ScrutelManager::IsEnabled.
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
