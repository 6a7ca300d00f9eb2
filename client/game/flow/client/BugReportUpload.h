#pragma once

namespace Zanter {

/// Uploads the saved bug reports to the online services, if the player has agreed to that.
void UploadBugReports();

}  // namespace Zanter
