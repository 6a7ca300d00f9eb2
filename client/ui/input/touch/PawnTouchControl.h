#pragma once
#include "base/logging/Logs.h"
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/canvas/core/Rect.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

/// A control that only works for the player's skater. Without one at its start, it switches its node off.
class PawnTouchControl : public UIHUDWidget {
protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, HudPriority); }
  /// Call it first in OnStart. `who` begins the error line.
  bool TakePawn(std::string_view who, Logs::Cat category = Logs::Cat::GAMEPLAY);
  /// None before the start, and once the match is over.
  const PawnProto* Pawn() const { return m_hasPawn ? OwnPawn() : nullptr; }
  bool Uses(ControlSettings control) const;
  /// With its borders.
  static bool Covers(const Ref<Rect>& zone, Vec2 pixel);

private:
  bool m_hasPawn = false;
};

}  // namespace Zanter
