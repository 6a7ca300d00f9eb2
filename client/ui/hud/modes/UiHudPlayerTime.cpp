#include "client/ui/hud/modes/UiHudPlayerTime.h"

#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"

namespace Zanter {

void UiHudPlayerTime::Describe(Schema<UiHudPlayerTime>& schema) {
  schema.Fields<&UiHudPlayerTime::m_txtPlayerName, &UiHudPlayerTime::m_txtPlayerTime>();
}

void UiHudPlayerTime::Initialize(std::string_view playerName, std::string_view time) {
  ShowName(*m_txtPlayerName, playerName);
  m_txtPlayerTime->SetText(time);
}

}  // namespace Zanter
