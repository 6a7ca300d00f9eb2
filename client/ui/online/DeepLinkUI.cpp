#include "client/ui/online/DeepLinkUI.h"

#include "client/game/online/social/DeepLinkManager.h"
#include "engine/canvas/debug/DebugGui.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void DeepLinkUI::Describe(Schema<DeepLinkUI>& schema) {
  schema.Fields<&DeepLinkUI::appID, &DeepLinkUI::appData, &DeepLinkUI::m_sharedKey>();
}

void DeepLinkUI::WhenWoken() { GetWorld().Get<Input>()->m_raw.Add(Bind<&DeepLinkUI::OnInput>(this)); }

void DeepLinkUI::OnInput(const InputEvent& event) {
  if (!m_edited) return;
  if (event.m_kind == InputKind::Text) *m_edited += event.m_text;
  if (event.m_element != Element::Backspace || event.m_value == 0) return;
  // Remove the whole UTF-8 character.
  while (!m_edited->empty() && (m_edited->back() & 0xC0) == 0x80) m_edited->pop_back();
  if (!m_edited->empty()) m_edited->pop_back();
}

void DeepLinkUI::EachFrame() {
  if (m_edited) GetWorld().Get<Device>()->ExpectText();
  auto& platform = Velk::Corvale::DeepLink::DeepLinkManager::Instance(GetWorld());
  DebugGui& gui = DebugGui::Of(GetWorld());
  const auto row = [&](float y) { return DebugGui::PixelRect{100, y, gui.ScreenSize().x - 200, 40}; };
  const auto field = [&](float y, std::string& text) {
    if (gui.Button(row(y), m_edited == &text ? text + "|" : text)) m_edited = &text;
  };
  gui.Text(row(100), "App: " + platform.GetAppName());
  gui.Text(row(120), "Recieved data: " + platform.GetLinkData(m_sharedKey).value_or(""));
  gui.Text(row(140), "Pure deep: " + platform.GetDeepLink().value_or(""));
  gui.Text(row(160), "Application ID:");
  field(180, appID);
  gui.Text(row(220), "Data to send");
  field(240, appData);
  gui.Text(row(280), "Debug console:");
  gui.Box(row(300), areaContent);
  if (gui.Button(row(350), "Is application installed")) {
    areaContent = Format("{0} exists= {1}\r\n", appID, platform.ApplicationExists(appID));
  }
  if (gui.Button(row(400), "Open application")) {
    const bool isOpened = platform.OpenApplication(appID, appData, m_sharedKey);
    areaContent = Format("{0} open with data {1} = {2}\r\n", appID, appData, isOpened);
  }
  if (gui.Button(row(450), "Open in app store")) platform.OpenAppStore(appID);
}

}  // namespace Zanter
