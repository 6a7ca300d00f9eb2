#pragma once
#include "engine/world/Routine.h"

namespace Engine {
class Image;
}

namespace Zanter {

using namespace Engine;

/// Downloads an image from an http or https URL, shows it and enables the image element. If the download fails or the
/// image is too large, logs a warning and leaves the element unchanged. Does nothing if the URL is empty.
Routine DownloadAndApplyImage(std::string url, Ref<Image> image);

/// Returns an empty string if there is no avatar service or `profileId` is empty.
std::string AvatarUrlOf(std::string_view profileId);

}  // namespace Zanter
