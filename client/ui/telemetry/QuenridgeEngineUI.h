#pragma once
#include "client/game/startup/reports/QuenridgeEngineClient.h"
#include "engine/math/Colour.h"

#include <optional>

namespace Engine {
class Button;
class Image;
class Label;
class Slider;
class TextInput;
class Texture;
}  // namespace Engine

namespace Quenridge {

/// Bug reporter. It has an almost invisible button; tapping it three times opens a popup in which the player writes a
/// report. The game is paused while the popup is open. The UI is created in code so that it works even if the content
/// is broken.
class QuenridgeEngineUI : public Component {
public:
  QuenridgeEngineUI();
  ~QuenridgeEngineUI() override;

  void ShowPopup();
  void HidePopup();

private:
  void WhenWoken() override;
  void CreateFlagButton(Node& canvas);
  void CreatePopupUI(Node& canvas);
  void CreatePopupContentUI(Node& contents);
  Label& CreateLabel(const char* name, std::string_view content, Node& parent) const;
  Button& CreateButton(const char* name, Node& parent) const;
  TextInput& CreateInput(const char* name, const char* placeholder, Node& parent, bool hasLines) const;
  Slider& CreateSlider(const char* name, Node& parent);
  Label& CreateText(const char* name, Node& parent, Colour colour) const;
  float LineHeight() const;

  void OnFlagButton();
  Routine CaptureAndShow();
  void Send();

  Ref<QuenridgeEngineClient> m_client;
  Ref<Node> m_popupObject, m_flagButtonObject;
  Ref<Image> m_screenshotImage;
  Ref<TextInput> m_shortDescription, m_description;
  Ref<Slider> m_reproRate;
  std::unique_ptr<Texture> m_screenshot;
  Buffer m_screenShotBytes;
  std::optional<float> m_beforePauseTimeScale;  // has a value while the popup is open or opening
  int m_clicks = 0;
  double m_lastClick = -1;
};

}  // namespace Quenridge
