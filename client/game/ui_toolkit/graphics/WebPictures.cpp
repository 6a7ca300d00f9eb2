#include "client/game/ui_toolkit/graphics/WebPictures.h"

#include "base/settings/Settings.h"
#include "base/utils/Utils.h"
#include "client/game/online/services/AWS4Signer.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/net/Http.h"

namespace Zanter {

Routine DownloadAndApplyImage(std::string url, Ref<Image> image) {
  if (url.empty()) co_return;
  HttpRequest request{.m_url = url, .m_maxBytes = 16 << 20};
  Fetch fetch(std::move(request));
  const HttpResponse response = co_await fetch;
  Utils::ApplyWWWImage(response, url, image);
  if (image && image->m_sprite) image->SetEnabled(true);
}

std::string AvatarUrlOf(std::string_view profileId) {
  const std::string service(Settings::Online::KelvoAvatarUrl.Value());
  if (service.empty() || profileId.empty()) return {};
  return service + HttpHelpers::UrlEncode(profileId) + "/avatar_256.png";
}

}  // namespace Zanter
