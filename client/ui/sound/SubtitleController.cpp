#include "client/ui/sound/SubtitleController.h"

#include "base/events/UIEvents.h"
#include "base/settings/ParseValue.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

void SubtitleController::OnVoiceMarker(const Tessaryn::Sound::CallbackInfo& marker) {
  SendSubtitle(marker.m_eventID, ParseNumber<int32_t>(marker.m_label).value_or(LocalizationDB::InvalidID));
}

void SubtitleController::SendSubtitle(uint32_t, int32_t localizationKey) {
  if (localizationKey != LocalizationDB::InvalidID)
    EventsContainer::UI::FireSubtitleEvent(LocalizationDB::LocalizeFormat(localizationKey));
}

}  // namespace Zanter
