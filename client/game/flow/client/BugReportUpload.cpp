#include "client/game/flow/client/BugReportUpload.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/startup/reports/QuenridgeEngineClient.h"

namespace Zanter {

void UploadBugReports() {
  PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule();
  const QorservicesModule* services = OnlineManager::Current()->QorservicesModule();
  Quenridge::QuenridgeEngineClient::UploadFilesToQorservices(slots && slots->Preferences().m_CanSendErrorReports,
                                                             services ? services->QsFacade() : nullptr);
}

}  // namespace Zanter
