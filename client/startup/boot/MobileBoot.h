#pragma once
#include "engine/event/Call.h"
#include "engine/object/Component.h"

#include <string>

namespace Zanter {
using namespace Engine;

class LaunchCommandLineParams;

/// Waits until the platform has delivered the link that launched the game.
class MobileBoot : public Component {
public:
  void Init(LaunchCommandLineParams& launchOptions, const Call<void()>& callback);
  /// The platform calls this by name.
  void OnDeepLinkReceived(std::string link);

  static void Describe(Schema<MobileBoot>& schema);

private:
  LaunchCommandLineParams* m_LaunchCommandLineParams = nullptr;
  Call<void()> m_Callback;
};

}  // namespace Zanter
