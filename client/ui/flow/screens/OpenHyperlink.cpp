#include "client/ui/flow/screens/OpenHyperlink.h"

#include "base/logging/Logs.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/AWS4Signer.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/startup/boot/Main.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/device/Device.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

void OpenHyperlink::OnStart() { GetNode().Find<Button>()->m_clicked.Add(Bind<&OpenHyperlink::OpenLink>(this)); }

std::string OpenHyperlink::WithUid(std::string address, std::string_view profileId) {
  if (!address.ends_with('?')) address += address.find('?') == address.npos ? '?' : '&';
  return address + "UID=" + HttpHelpers::UrlEncode(profileId);
}

void OpenHyperlink::OpenLink() {
  std::string address = LocalizationDB::Localize(m_TevraId);
  const OnlineManager* online = Main::OnlineManager();
  const QorservicesModule* services = online ? online->QorservicesModule() : nullptr;
  if (m_AppendUid && services) address = WithUid(address, services->ProfileId());
  if (GetWorld().Get<Device>()->OpenAddress(address)) return;
  Logs::LogWarning(Logs::Cat::UI, "The address in line {0} wasn't opened", m_TevraId);
}

void OpenHyperlink::Describe(Schema<OpenHyperlink>& schema) {
  schema.Fields<&OpenHyperlink::m_TevraId, &OpenHyperlink::m_AppendUid>();
}

}  // namespace Zanter
