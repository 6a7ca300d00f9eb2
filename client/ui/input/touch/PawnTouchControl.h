#pragma once
#include "base/logging/Logs.h"
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/canvas/core/RectTransform.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

/// Base class of touch controls that act on the local player's skater. Deactivates its node if there is no skater when
/// it starts.
class PawnTouchControl : public UIHUDWidget {
protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, HudPriority); }
  /// Looks up the skater. Call this first in OnStart. `control` is its name in the error message.
  bool FindPawn(std::string_view control, Logs::Cat category = Logs::Cat::GAMEPLAY);
  /// Returns null before the control has started and after the match has ended.
  const PawnProto* Pawn() const { return m_hasPawn ? LocalPawn() : nullptr; }
  bool Uses(ControlSettings control) const;
  /// Returns whether the pixel lies in the zone or on its border.
  static bool Covers(const Ref<RectTransform>& zone, Vec2 pixel);

private:
  bool m_hasPawn = false;
};

}  // namespace Zanter
