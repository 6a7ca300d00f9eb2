/*
 * Turns bundle ids into file paths through the manifest, and reports files that can't be loaded.
 */
#include "client/customization/data/BundleManager.h"

#include "client/startup/results/ZanterResult.h"
#include "engine/content/Manifest.h"

namespace Zanter {

std::string BundleManager::PathOf(Content& content, const std::string& bundleId) {
  const Ref<Manifest> bundles = content.Load<Manifest>(File);
  // Without the manifest each id counts as unknown. The path is copied, so it doesn't depend on
  // how long `bundles` lives.
  return bundles ? std::string(bundles->PathOf(bundleId)) : "";
}

void BundleManager::ReportBroken(const std::string& path) {
  ZanterResult(ZanterResult::Code::Bundle_Error).LogError(Logs::Cat::CCC, "Can't load the bundle {0}", path);
}

}  // namespace Zanter
