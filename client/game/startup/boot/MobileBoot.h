#pragma once
#include "engine/content/Files.h"
#include "engine/event/Callback.h"
#include "engine/object/Component.h"

#include <string>

namespace Zanter {
using namespace Engine;

class LaunchCommandLineParams;

/// Waits until the platform has delivered the link that launched the game.
class MobileBoot : public Component {
public:
  void Init(LaunchCommandLineParams& launchOptions, const Callback<void()>& callback);
  /// The platform calls this method by its name.
  void OnDeepLinkReceived(std::string link);
  const std::string& LaunchLink() const { return m_LaunchLink; }

  /// Always empty: a link opens a page of the menus, and never contains launch options.
  static std::string GetLaunchCommandLineParams(std::string_view /*link*/) { return {}; }
  static std::string GetCommandLineFileName(const Files& dataFolder) { return dataFolder.PathOf("commandline.txt"); }

  static void Describe(Schema<MobileBoot>& schema);

private:
  LaunchCommandLineParams* m_LaunchCommandLineParams = nullptr;
  Callback<void()> m_Callback;
  std::string m_LaunchLink;
};

}  // namespace Zanter
