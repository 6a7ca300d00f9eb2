#pragma once
#include "client/customization/data/Bundle.h"
#include "engine/content/Content.h"

namespace Zanter {

/// Finds what players wear by the ids under which the store and other players know it. Such an id may be anything, so
/// it is only looked up, and what isn't listed doesn't exist.
class BundleManager {
public:
  /// The list: which id leads to which file.
  static constexpr std::string_view File = "Cosmetics/Bundles";

  static bool Exists(Content& content, const std::string& bundleId) { return !PathOf(content, bundleId).empty(); }
  /// None for an unknown id, which is no error.
  template <class T> static Ref<T> Load(Content& content, const std::string& bundleId) {
    const std::string path = PathOf(content, bundleId);
    return path.empty() ? nullptr : LoadFile<T>(content, path);
  }
  /// The same while frames go on: the file is read on another thread. `loaded` must outlive the wait.
  template <class T> static Routine LoadAsync(Content& content, std::string bundleId, Ref<T>& loaded) {
    if (const std::string path = PathOf(content, bundleId); !path.empty()) {
      auto ready = content.Prepare(path);
      co_await ready;
    }
    loaded = Load<T>(content, bundleId);
  }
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
