#include "shared/customization/BundleManager.h"

#include "base/results/ZanterResult.h"
#include "engine/content/Manifest.h"

namespace Zanter {

Routine BundleManager::ExistAsync(World& world, std::string bundleId, Result<bool> exists) {
  Content& content = *world.Get<Content>();
  auto reading = content.Prepare(std::string(File));
  co_await reading;
  *exists = !PathOf(content, bundleId).empty();
}

Routine BundleManager::ReadFiles(World& world, std::vector<std::string> paths) {
  std::vector<RoutineHandle> reads;
  for (const std::string& path : paths) reads.push_back(world.Run(world.Get<Content>()->Prepare(path)));
  co_await NextFrame();
  for (RoutineHandle& read : reads) co_await read;
}

std::string BundleManager::PathOf(Content& content, const std::string& bundleId) {
  const Ref<Manifest> bundles = content.Load<Manifest>(File);
  return bundles ? std::string(bundles->PathOf(bundleId)) : "";
}

void BundleManager::ReportBroken(const std::string& path) {
  ZanterResult(ZanterResult::Code::Bundle_Error).LogError(Logs::Cat::CCC, "Can't load the bundle {0}", path);
}

}  // namespace Zanter
