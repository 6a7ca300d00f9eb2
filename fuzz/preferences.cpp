// Reads arbitrary preferences files, which the player may have edited. Valid options are used, and the options that are
// saved must be the same at the next start.
#include "client/game/startup/config/GameOptionsConfig.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/content/Files.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"

#include <unistd.h>

#include <filesystem>

using namespace Zanter;

namespace {

struct Nothing : IGameOptionsTarget {
  void SetVolume(Volume, float) override {}
  void SetQualityLevel(int) override {}
  void SetVSync(int) override {}
  void SetMotionBlur(bool) override {}
  bool IsInMatch() const override { return true; }
  void ShowSubtitles(bool) override {}
};

/// A folder in memory, which is deleted at the end.
struct Folder {
  const std::string m_path = Format("/dev/shm/fuzz-preferences-{0}", getpid());
  ~Folder() { std::filesystem::remove_all(m_path); }
};

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const Folder folder;
  static const Files files(folder.m_path);
  static Device device;
  static const InputMap map;
  static Input input(device, map);
  static Nothing target;
  static const LaunchCommandLineParams launchOptions;

  files.WriteAtomically("preferences.json", {reinterpret_cast<const char*>(data), size});
  std::string saved[2];
  for (std::string& bytes : saved) {
    Preferences preferences(files);
    GameOptionsConfig options({preferences, device, input, target, launchOptions});
    options.LoadAndApply();
    options.Save();
    bytes = files.Read("preferences.json").m_bytes;
  }
  files.Remove("preferences.json.bad");
  if (saved[0] != saved[1]) __builtin_trap();
  return 0;
}
