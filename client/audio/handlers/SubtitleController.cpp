#include "client/audio/handlers/SubtitleController.h"

#include "client/foundation/events/UIEvents.h"
#include "client/startup/settings/ParseValue.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

void SubtitleController::OnVoiceMarker(const Tessaryn::Sound::CallbackInfo& marker) {
  SendSubtitle(marker.m_eventID, ParseNumber<int32_t>(marker.m_label).value_or(LocalizationDB::InvalidID));
}

void SubtitleController::SendSubtitle(uint32_t, int32_t lineId) {
  if (lineId != LocalizationDB::InvalidID)
    EventsContainer::UI::FireSubtitleEvent(LocalizationDB::LocalizeFormat(lineId));
}

}  // namespace Zanter
