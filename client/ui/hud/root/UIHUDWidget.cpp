#include "client/ui/hud/root/UIHUDWidget.h"

#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

std::optional<float> TrailingValue::Advance(float deltatime) {
  if (m_elapsed >= m_seconds) return {};
  const float t = Clamp01((m_elapsed += deltatime) / m_seconds);
  return Lerp(m_from, m_to, t * t * (3 - 2 * t));
}

void ShowName(Label& label, std::string_view name) { label.SetText(label.m_tags ? Escape(name) : std::string(name)); }

void ShowClock(Label& label, std::string_view format, float timer) {
  char buffer[64];
  const int seconds = int(Clamp(timer, 0, 1e6f));
  label.SetText(FormatTo(buffer, format, seconds / 60, seconds % 60));
}

PawnProto* LocalPawn() {
  const Ref<GameManager> match = Main::Instance ? Main::Instance->GameManager() : nullptr;
  return match ? match->LocalPawnProto() : nullptr;
}

std::vector<Ref<ControlZone>> AllControlZones() {
  return Main::Instance->GameModeItemManager().GetAllRegisteredItemsOfType<ControlZone>(GameModeItemType::ControlZone);
}

bool IsLocalPawnIn(const ControlZone& zone) {
  const PawnProto* localPawn = LocalPawn();
  return localPawn && std::ranges::count(localPawn->ControlZonesThatPlayerIsIn(), zone.NetworkId());
}

}  // namespace Zanter
