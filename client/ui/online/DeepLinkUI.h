#pragma once
#include "engine/object/Component.h"

#include <string>

namespace Engine {
struct InputEvent;
}

namespace Zanter {
using namespace Engine;

/// Developer panel for testing the platform's deep links. A click on a text field gives it the keyboard focus.
class DeepLinkUI : public Component {
public:
  static void Describe(Schema<DeepLinkUI>& schema);

private:
  void WhenWoken() override;
  void EachFrame() override;
  void OnInput(const InputEvent& event);

  std::string areaContent, appID, appData = "DATA_TO_SEND";
  std::string m_sharedKey;  // 32 letters and digits; users of the panel must enter their own key
  std::string* m_edited = nullptr;
};

}  // namespace Zanter
