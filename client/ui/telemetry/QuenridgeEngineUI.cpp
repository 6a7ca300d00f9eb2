#include "client/ui/telemetry/QuenridgeEngineUI.h"

#include "client/game/startup/reports/QuenridgeEngineConfiguration.h"
#include "client/ui/diagnostics/DeveloperFocus.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/text/Format.h"
#include "engine/world/World.h"

namespace Quenridge {
namespace {

constexpr float ReferenceSize = 1024;
constexpr Colour FieldGrey{0.75f, 0.75f, 0.75f}, LabelGrey{32 / 255.0f, 32 / 255.0f, 32 / 255.0f};

/// The element fills its parent, unless the parent arranges its children.
Node& ExpandTransform(Node& node, Vec2 margin = {}) {
  node.Add<RectTransform>()->Fill(margin);
  return node;
}

/// Adds an element to a row or column. `share` is its share of the remaining space.
Node& AddMember(Node& parent, const char* name, float height, float share = 0) {
  Node& node = *parent.AddChild(name);
  RectTransform& transform = *node.Add<RectTransform>();
  transform.m_size = {0, height};
  transform.m_share = share;
  return node;
}

Node& AddRow(Node& parent, const char* name, float height) {
  Node& node = AddMember(parent, name, height);
  Row& row = *node.Add<Row>();
  row.m_spacing = 16;
  row.m_stretch = true;
  return node;
}

}  // namespace

QuenridgeEngineUI::QuenridgeEngineUI() = default;
QuenridgeEngineUI::~QuenridgeEngineUI() = default;

void QuenridgeEngineUI::WhenWoken() {
  m_client = GetNode().Find<QuenridgeEngineClient>();
  m_client->m_FlagPopupRequested.Add(Bind<&QuenridgeEngineUI::ShowPopup>(this));
  auto node = std::make_unique<Node>("QuenridgeCanvas");
  Canvas& canvas = *node->Add<Canvas>();
  canvas.m_order = 10000;
  canvas.m_referenceSize = Vec2::One * ReferenceSize;
  canvas.m_fits = true;
  if (m_client->Config().m_showFlagButton) CreateFlagButton(*node);
  CreatePopupUI(*node);
  GetNode().AddChild(std::move(node));
}

float QuenridgeEngineUI::LineHeight() const { return float(m_client->Config().m_uiFontSize) * 1.2f * 1.3f; }

void QuenridgeEngineUI::CreateFlagButton(Node& canvas) {
  m_flagButtonObject = canvas.AddChild("ReportButton");
  RectTransform& transform = *m_flagButtonObject->Add<RectTransform>();
  transform.m_anchorMin = transform.m_anchorMax =
      transform.m_pivot = {m_client->Config().m_flagButtonPosX, m_client->Config().m_flagButtonPosY};
  transform.m_size = {64, 64};
  m_flagButtonObject->Add<Image>()->m_tint = Colour::White.WithAlpha(64 / 255.0f);
  m_flagButtonObject->Add<Button>()->m_clicked.Add(Bind<&QuenridgeEngineUI::OnFlagButton>(this));
}

void QuenridgeEngineUI::CreatePopupUI(Node& canvas) {
  m_popupObject = &ExpandTransform(*canvas.AddChild("PopUp"));
  m_popupObject->SetActive(false);
  m_popupObject->Add<Zanter::DeveloperFocus>(true);
  ExpandTransform(*m_popupObject->AddChild("Background")).Add<Image>()->m_tint = Colour::Black.WithAlpha(192 / 255.0f);

  Node& contents = ExpandTransform(*m_popupObject->AddChild("Contents"));
  const Vec2 screen = Renderer::Of(GetWorld()).ScreenSize();
  RectTransform& transform = *contents.Find<RectTransform>();
  transform.m_anchorMin = screen.y < screen.x ? Vec2{0.15f, 0.05f} : Vec2{0.05f, 0.15f};
  transform.m_anchorMax = Vec2::One - transform.m_anchorMin;
  contents.Add<Column>()->m_spacing = 10;
  CreatePopupContentUI(contents);
}

void QuenridgeEngineUI::CreatePopupContentUI(Node& contents) {
  CreateLabel("Title", "Send a report", contents);

  Node& automatic = AddRow(contents, "AutoDescription", 204);
  m_screenshotImage =
      ExpandTransform(*AddMember(automatic, "ScreenshotPanel", 0, 1).AddChild("Screenshot")).Add<Image>();
  m_screenshotImage->m_keepProportions = true;
  const DeviceInfo& device = GetWorld().Get<Device>()->Info();
  CreateLabel("Text", "Model:    " + device.m_model + "\nDevice: " + device.m_name + "\nOS:     " + device.m_system,
              automatic);

  m_shortDescription = &CreateInput("ShortDesc", "Short Description", contents, false);
  m_reproRate = &CreateSlider("ReproSlider", contents);
  m_description = &CreateInput("Description", "Description, Repro steps, etc.", contents, true);

  Node& buttons = AddRow(contents, "Buttons", LineHeight());
  CreateButton("Cancel", buttons).m_clicked.Add(Bind<&QuenridgeEngineUI::HidePopup>(this));
  CreateButton("Send", buttons).m_clicked.Add(Bind<&QuenridgeEngineUI::Send>(this));
}

Label& QuenridgeEngineUI::CreateText(const char* name, Node& parent, Colour colour) const {
  Label& label = *ExpandTransform(*parent.AddChild(name)).Add<Label>();
  label.m_font = m_client->Config().m_uiFont;
  label.m_size = float(m_client->Config().m_uiFontSize);
  label.m_tint = colour;
  label.m_tags = false;
  label.m_alignY = AlignY::Middle;
  return label;
}

Label& QuenridgeEngineUI::CreateLabel(const char* name, std::string_view content, Node& parent) const {
  Node& node = AddMember(parent, name, LineHeight(), parent.Find<Row>() ? 1 : 0);
  node.Add<Image>()->m_tint = LabelGrey;
  Label& label = CreateText("Text", node, Colour::White);
  label.m_minSize = float(m_client->Config().m_uiFontSize / 3);
  label.m_alignX = AlignX::Centre;
  label.SetText(content);
  return label;
}

Button& QuenridgeEngineUI::CreateButton(const char* name, Node& parent) const {
  return *CreateLabel(name, name, parent).GetNode().Parent()->Add<Button>();
}

TextInput& QuenridgeEngineUI::CreateInput(const char* name, const char* placeholder, Node& parent,
                                          bool hasLines) const {
  Node& node = AddMember(parent, name, LineHeight(), hasLines ? 1 : 0);
  node.Add<Image>()->m_tint = FieldGrey;
  Node& window = ExpandTransform(*node.AddChild("Window"), {8, 4});
  window.Add<Clip>();
  Label &text = CreateText("Text", window, Colour::Black),
        &hint = CreateText("Placeholder", window, {0.5f, 0.5f, 0.5f});
  text.m_alignY = hint.m_alignY = hasLines ? AlignY::Top : AlignY::Middle;
  hint.SetText(placeholder);

  Node& caret = *window.AddChild("Caret");
  RectTransform& transform = *caret.Add<RectTransform>();
  transform.m_anchorMin = transform.m_anchorMax = {0, hasLines ? 1 : 0.5f};
  transform.m_size = {2, text.m_size};
  caret.Add<Image>()->m_tint = Colour::Black;

  TextInput& input = *node.Add<TextInput>();
  input.m_hasLines = hasLines;
  input.m_text = &text;
  input.m_placeholder = &hint.GetNode();
  input.m_caret = &transform;
  return input;
}

Slider& QuenridgeEngineUI::CreateSlider(const char* name, Node& parent) {
  Node& row = AddRow(parent, name, LineHeight());
  const Ref<Label> label = &CreateLabel("Label", "Repro rate: 1/5", row);
  Node& node = AddMember(row, "Slider", LineHeight(), 1);
  node.Add<Image>()->m_tint = FieldGrey;
  Node& handle = *ExpandTransform(*node.AddChild("HandleArea"), {16, 0}).AddChild("Handle");
  handle.Add<RectTransform>()->m_size = {32, LineHeight()};
  handle.Add<Image>()->m_tint = Colour::Black;

  Slider& slider = *node.Add<Slider>();
  slider.m_wholeNumbers = true;
  slider.m_handle = handle.Find<RectTransform>();
  slider.SetRange(1, 5);
  slider.m_changed.Add(Bind(this, [label](float value) { label->SetText(Format("Repro rate: {0}/5", value)); }));
  return slider;
}

void QuenridgeEngineUI::OnFlagButton() {
  const double now = GetWorld().GetTime().RealTotal();
  m_clicks = now - std::exchange(m_lastClick, now) < 0.25 ? m_clicks + 1 : 1;
  if (m_clicks == 3) ShowPopup();
}

void QuenridgeEngineUI::ShowPopup() {
  if (m_beforePauseTimeScale) return;
  m_beforePauseTimeScale = GetWorld().GetTime().Scale();
  GetWorld().GetTime().SetScale(0);
  if (m_flagButtonObject) m_flagButtonObject->SetActive(false);
  Run(CaptureAndShow());
}

Routine QuenridgeEngineUI::CaptureAndShow() {
  co_await EndOfFrame();
  if (!m_beforePauseTimeScale) co_return;
  if (std::optional<Picture> picture = m_client->CaptureScreen()) {
    m_screenShotBytes = WriteJpeg(*picture);
    m_screenshot = std::make_unique<Texture>(std::move(*picture));
  }
  m_screenshotImage->m_texture = m_screenshot.get();
  m_popupObject->SetActive(true);
}

void QuenridgeEngineUI::HidePopup() {
  m_popupObject->SetActive(false);
  if (m_flagButtonObject) m_flagButtonObject->SetActive(true);
  if (const auto scale = std::exchange(m_beforePauseTimeScale, {})) GetWorld().GetTime().SetScale(*scale);
  m_screenShotBytes.clear();
  m_screenshot.reset();
}

void QuenridgeEngineUI::Send() {
  m_client->SendFlag(m_screenShotBytes, m_shortDescription->Text(), m_description->Text(),
                     int32_t(m_reproRate->Value()));
  m_shortDescription->SetText("");
  m_description->SetText("");
  HidePopup();
}

}  // namespace Quenridge
