#include "client/ui/input/touch/PawnTouchControl.h"

#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

bool PawnTouchControl::FindPawn(std::string_view control, Logs::Cat category) {
  m_hasPawn = LocalPawn() != nullptr;
  if (m_hasPawn) return true;
  SetVisible(false);
  Logs::LogError(category, "{0} has a null local PawnProto. This is not expected behaviour.", control);
  return false;
}

bool PawnTouchControl::Uses(ControlSettings control) const {
  return Pawn() && (int32_t(Pawn()->Settings().m_ControlsSettings) & int32_t(control)) != 0;
}

bool PawnTouchControl::Covers(const Ref<RectTransform>& zone, Vec2 pixel) {
  return zone && zone->ScreenRect().Contains(Rect{pixel, pixel});
}

}  // namespace Zanter
