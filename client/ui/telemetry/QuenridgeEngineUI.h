#pragma once
#include "client/game/startup/reports/QuenridgeEngineClient.h"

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

/// On the bug reporter's node: a faint button that opens, at a triple tap, the popup in which a player writes a report.
/// It is built in code, so that it works whatever is wrong with the content. The game stands still while it is open.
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
  std::optional<float> m_beforePauseTimeScale;  // while it is open or opening
  int m_clicks = 0;
  double m_lastClick = -1;
};

}  // namespace Quenridge
