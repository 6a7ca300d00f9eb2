#pragma once

namespace Zanter {

/// Sends the bug reports that wait in files to the services, if the player has agreed to that.
void UploadBugReports();

}  // namespace Zanter
