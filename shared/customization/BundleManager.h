#pragma once
#include "engine/content/Content.h"
#include "engine/world/World.h"
#include "shared/customization/Bundle.h"

namespace Zanter {

/// Loads cosmetic items by the ids that the store and other players send. An id from outside can have any content. It
/// is therefore only looked up in a list, and unknown ids are treated as missing items.
class BundleManager {
public:
  /// The file that maps ids to files.
  static constexpr std::string_view File = "Cosmetics/Bundles";

  /// Receives the result of a routine. It may outlive the caller.
  template <class T> using Result = std::shared_ptr<T>;

  /// Sets `exists` to whether the id is in the list. The first call reads the list on another thread.
  static Routine ExistAsync(World& world, std::string bundleId, Result<bool> exists);
  /// Returns null for an unknown id, without logging an error.
  template <class T> static Ref<T> Load(Content& content, const std::string& bundleId) {
    const std::string path = PathOf(content, bundleId);
    return path.empty() ? nullptr : LoadFile<T>(content, path);
  }
  /// Loads the bundle without blocking the frame. Completes in a later frame.
  template <class T> static Routine LoadAsync(World& world, std::string bundleId, Result<Ref<T>> loaded) {
    Content& content = *world.Get<Content>();
    const auto exists = std::make_shared<bool>();
    auto looking = ExistAsync(world, bundleId, exists);
    co_await looking;
    std::vector<std::string> files;
    if (*exists) files.push_back(PathOf(content, bundleId));
    auto reading = ReadFiles(world, files);
    co_await reading;
    *loaded = Load<T>(content, bundleId);
  }
  /// Reads the files in parallel on other threads. Completes in a later frame, even if there are no files.
  static Routine ReadFiles(World& world, std::vector<std::string> paths);
  /// Logs an error and returns null if the file can't be loaded.
  template <class T> static Ref<T> LoadFile(Content& content, const std::string& path) {
    const Ref<T> loaded = content.Load<T>(path);
    if (!loaded) ReportBroken(path);
    return loaded;
  }

private:
  static std::string PathOf(Content& content, const std::string& bundleId);
  static void ReportBroken(const std::string& path);
};

}  // namespace Zanter
