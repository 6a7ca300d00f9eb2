/*
 * Hands the collected reports to the upload, together with the player's consent and the online
 * services; it needs a current OnlineManager.
 */
#include "client/flow/client/BugReportUpload.h"

#include "client/online/core/OnlineManager.h"
#include "client/online/profile/PlayerSlotModule.h"
#include "client/online/services/QorservicesModule.h"
#include "client/telemetry/reports/QuenridgeEngineClient.h"

namespace Zanter {

void UploadBugReports() {
  PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule();
  const QorservicesModule* services = OnlineManager::Current()->QorservicesModule();
  // Consent defaults to no: without a slot module the flag is false, whatever the player once
  // chose. Without the services module the facade is null.
  Quenridge::QuenridgeEngineClient::UploadFilesToQorservices(slots && slots->Preferences().m_CanSendErrorReports,
                                                             services ? services->QsFacade() : nullptr);
}

}  // namespace Zanter
