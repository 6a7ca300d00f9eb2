#pragma once
#include "engine/object/Component.h"

#include <string>

namespace Engine {
struct InputEvent;
}

namespace Zanter {
using namespace Engine;

/// A developers' panel to try the platform's deep links with. A click on a field gives it the keyboard.
class DeepLinkUI : public Component {
public:
  static void Describe(Schema<DeepLinkUI>& schema);

private:
  void WhenWoken() override;
  void EachFrame() override;
  void OnInput(const InputEvent& event);

  std::string areaContent, appID, appData = "DATA_TO_SEND";
  std::string m_sharedKey;  // 32 letters and digits; whoever uses the panel brings his own
  std::string* m_edited = nullptr;
};

}  // namespace Zanter
