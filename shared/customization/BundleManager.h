#pragma once
#include "engine/content/Content.h"
#include "engine/world/World.h"
#include "shared/customization/Bundle.h"

namespace Zanter {

/// Finds what players wear by the ids under which the store and other players know it. Such an id may be anything, so
/// it is only looked up, and what isn't listed doesn't exist.
class BundleManager {
public:
  /// The list: which id leads to which file.
  static constexpr std::string_view File = "Cosmetics/Bundles";

  /// Where a routine leaves its answer. It may outlive whoever has asked.
  template <class T> using Answer = std::shared_ptr<T>;

  /// Whether the id is listed. The list is read on another thread the first time.
  static Routine ExistAsync(World& world, std::string bundleId, Answer<bool> exists);
  /// None for an unknown id, which is no error.
  template <class T> static Ref<T> Load(Content& content, const std::string& bundleId) {
    const std::string path = PathOf(content, bundleId);
    return path.empty() ? nullptr : LoadFile<T>(content, path);
  }
  /// The same while frames go on. It ends in a later frame.
  template <class T> static Routine LoadAsync(World& world, std::string bundleId, Answer<Ref<T>> loaded) {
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
  /// Has other threads read them, all at once. It ends in a later frame, also when there is nothing to read.
  static Routine ReadFiles(World& world, std::vector<std::string> paths);
  /// None, and an error line, for a file that can't be used.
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
