#include "client/game/startup/boot/MobileBoot.h"

#include "client/game/startup/boot/DeepLinkListener.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/log/Log.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void MobileBoot::Describe(Schema<MobileBoot>& schema) { schema.Calls<&MobileBoot::OnDeepLinkReceived>(); }

void MobileBoot::Init(LaunchCommandLineParams& launchOptions, const Callback<void()>& callback) {
  m_LaunchCommandLineParams = &launchOptions;
  m_Callback = callback;
  DeepLinkListener(GetWorld()).Init(GetNode().Name(), "OnDeepLinkReceived");
}

void MobileBoot::OnDeepLinkReceived(std::string link) {
  Log(LogKind::Message, "DeepLink received: " + link);
  m_LaunchLink = link;
  if (!link.empty()) m_LaunchCommandLineParams->SetMobileCommandLineParams(GetLaunchCommandLineParams(link));
  std::exchange(m_Callback, {})();
}

}  // namespace Zanter
