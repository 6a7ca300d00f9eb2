#pragma once
#include "engine/object/Object.h"
#include "shared/match/data/ZoneStates.h"

namespace Zanter {
using namespace Engine;

/// The states in which a control zone counts for the team that holds it.
struct MultipleZoneBonusState {
  bool m_ActiveWhenCaptured = false;
  bool m_ActiveWhenClearing = false;
  bool m_ActiveWhenStealing = false;
  bool m_ActiveWhenContested = false;

  bool IsActiveIn(ZoneStates state) const {
    switch (state) {
      case ZoneStates::Captured: return m_ActiveWhenCaptured;
      case ZoneStates::Clearing:
      case ZoneStates::ClearingPaused: return m_ActiveWhenClearing;
      case ZoneStates::Stealing:
      case ZoneStates::StealingPaused: return m_ActiveWhenStealing;
      case ZoneStates::Contested: return m_ActiveWhenContested;
      default: return false;
    }
  }
  static void Describe(Schema<MultipleZoneBonusState>& schema);
};

}  // namespace Zanter
