#pragma once
#include "engine/world/Routine.h"

namespace Engine {
class Image;
}

namespace Zanter {

using namespace Engine;

/// Shows the picture at an http or https address, and enables the image. One that can't be had, or is huge, leaves the
/// image as it is. So does an empty address, without a warning.
Routine DownloadAndApplyImage(std::string url, Ref<Image> image);

/// Empty when there is no avatar service, or no profile.
std::string AvatarUrlOf(std::string_view profileId);

}  // namespace Zanter
