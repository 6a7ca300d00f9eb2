#include "client/root/devtools/panel/DebugPanelViewport.h"

#include "client/root/devtools/panel/DebugPanelBehaviour.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Font.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/object/Node.h"

#include <algorithm>

namespace Zanter {
namespace {

constexpr float ControlSize = 60, CategoryOpacity = 0.6f;
constexpr Colour SystemColor{0.4f, 1, 0.6f}, WarningColor{0.9f, 0.9f, 0.4f}, ErrorColor{1, 0.4f, 0.4f};
constexpr Colour ControlColor{1, 1, 1, 0.5f};

/// Adds an element whose height follows its content.
RectTransform& AddFittedElement(Node& parent, std::string name) {
  RectTransform& transform = *parent.AddChild(std::move(name))->Add<RectTransform>();
  transform.m_fitHeight = true;
  return transform;
}

template <class T> T& Arrange(const RectTransform& transform, Vec4 padding, float spacing) {
  T& arrangement = *transform.GetNode().Add<T>();
  arrangement.m_padding = padding;
  arrangement.m_spacing = spacing;
  return arrangement;
}

Label& AddPlainLabel(const RectTransform& transform, std::string_view text, float size) {
  Label& label = *transform.GetNode().Add<Label>();
  label.SetText(text);
  label.m_size = size;
  label.m_tags = false;
  return label;
}

Colour CategoryButtonColor(std::string_view name, bool isShown) {
  const Colour colour = DebugPanelViewport::GetColorbyCategory(name);
  const float shade = isShown ? 1 : 0.5f;
  return {colour.r * shade, colour.g * shade, colour.b * shade, CategoryOpacity};
}

}  // namespace

// A row

const std::string& DebugPanelField::Name() const { return GetNode().Name(); }
void DebugPanelField::SetColor(Colour color) { m_title->m_tint = m_value->m_tint = color; }

void DebugPanelField::WhenWoken() {
  Arrange<Row>(*RectTransform::Of(GetNode()), {5, 0, 5, 0}, 5);
  RectTransform &title = AddFittedElement(GetNode(), "Title"), &value = AddFittedElement(GetNode(), "Value");
  m_title = &AddPlainLabel(title, Name(), 10);
  m_title->m_bold = true;
  title.m_size.x = std::max(100.0f, std::ceil(m_title->PreferredWidth()));
  m_value = &AddPlainLabel(value, "", 10);
  value.m_share = 1;
}

void DebugPanelField::EachFrame() {
  DebugPanel::Field* field = DebugPanel::GetField(m_category, Name());
  if (!field || !DebugPanel::s_categories.find(m_category)->second.m_Shown) {
    return DebugPanelViewport::RemoveField(m_category, Name());
  }
  m_value->SetText(field->GetValue());
  field->m_updates = 0;
}

// Building the overlay

void DebugPanelViewport::WhenWoken() {
  main = this;
  m_WindowUIRoot = GetNode().AddChild("ViewportDebugPanel");
  m_WindowUIRoot->SetSiblingIndex(0);
  Canvas& canvas = *m_WindowUIRoot->Add<Canvas>();
  canvas.m_order = 32767;
  canvas.m_referenceSize = {800, 600};
  canvas.m_matchHeight = 0.7f;
  m_rootGroup = m_WindowUIRoot->Add<Group>();
  CreatePanel();
  CreateControls();
  Lock(m_uiLock);
  IgnoreDefLog(DebugPanel::IsIgnoringDefLog());
  SetVisible(DebugPanel::Enabled());
  DebugPanel::LoggingToggled.Add(Bind<&DebugPanelViewport::SetVisible>(this));
}

void DebugPanelViewport::CreatePanel() {
  RectTransform& panel = AddFittedElement(*m_WindowUIRoot, "Panel");
  panel.m_anchorMin = panel.m_pivot = {0, 1};
  panel.m_anchorMax = {1, 1};
  panel.m_size = {};
  panel.GetNode().Add<Image>()->m_tint = m_panel.m_bgColor;
  m_panelGroup = panel.GetNode().Add<Group>();
  Arrange<Column>(panel, {0, 0, ControlSize + 5, 0}, 0);

  RectTransform& categories = AddFittedElement(panel.GetNode(), "Categories");
  Arrange<Grid>(categories, {5, 5, 5, 5}, 4).m_cell = {100, 40};
  m_categoriesRect = &categories.GetNode();
  m_hiddenByLock.push_back(m_categoriesRect);

  RectTransform& fields = AddFittedElement(panel.GetNode(), "Fields");
  Arrange<Column>(fields, {5, 5, 5, 0}, 3);
  m_fieldsRect = &fields.GetNode();
}

void DebugPanelViewport::CreateControls() {
  RectTransform& controls = AddFittedElement(*m_WindowUIRoot, "Controls");
  controls.m_anchorMin = controls.m_anchorMax = controls.m_pivot = {1, 1};
  controls.m_fitWidth = true;
  Arrange<Column>(controls, {5, 5, 5, 5}, 3);
  const auto add = [&](const std::string& name, std::string_view label, auto click) {
    return &CreateButton(controls.GetNode(), name, label, ControlColor, Bind(this, click));
  };
  add("Options", "OPTIONS", [this] { Lock(); });
  m_hiddenByLock.push_back(add("Clear", "CLEAR", [] { DebugPanel::Clear(); }));
  m_hiddenByLock.push_back(
      add("IgnoreDefLog", "IGNORE\nDEFLOG", [this] { IgnoreDefLog(!DebugPanel::IsIgnoringDefLog()); }));
  m_ignoreButtonImg = m_hiddenByLock.back()->Find<Image>();
  m_hiddenByLock.push_back(add("ShowAll", "SHOW\nALL", [] { DebugPanel::TurnAll(true); }));
  m_hiddenByLock.push_back(add("HideAll", "HIDE\nALL", [] { DebugPanel::TurnAll(false); }));
}

Node& DebugPanelViewport::CreateButton(Node& parent, const std::string& name, std::string_view label, Colour colour,
                                       const Callback<void()>& click) const {
  Node& node = *parent.AddChild(name);
  node.Add<RectTransform>()->m_size = {ControlSize, ControlSize};
  node.Add<Image>()->m_tint = colour;
  Button& button = *node.Add<Button>();
  button.m_selectable = false;  // pads can select only the game's own screens
  button.m_clicked.Add(click);

  RectTransform& inside = *node.AddChild("Label")->Add<RectTransform>();
  inside.Fill();
  Label& text = AddPlainLabel(inside, label, 12);
  text.m_font = m_panel.m_panelFont;
  text.m_minSize = 7;
  text.m_tint = {0, 0, 0};
  text.m_alignX = AlignX::Centre;
  text.m_alignY = AlignY::Middle;
  return node;
}

Ref<DebugPanelField> DebugPanelViewport::CreateField(const std::string& category, const std::string& name) const {
  const Ref<DebugPanelField> row = AddFittedElement(*m_fieldsRect, name).GetNode().Add<DebugPanelField>(category);
  row->SetColor(GetColorbyCategory(category));
  return row;
}

// Switches

void DebugPanelViewport::SetVisible(bool show) {
  if (m_WindowUIRoot) m_WindowUIRoot->SetActive(show);
}

void DebugPanelViewport::Lock(bool locked) {
  m_uiLock = locked;
  for (const Ref<Node>& node : m_hiddenByLock) node->SetActive(!locked);
  m_panelGroup->m_stopsPointer = !locked;
  m_rootGroup->m_opacity = locked ? m_panel.m_lockAlphaMultiplier : 1;
}

/// The buttons of the removed categories disappear with the next refresh.
void DebugPanelViewport::IgnoreDefLog(bool ignore) {
  DebugPanel::IgnoreDefLog(ignore);
  m_ignoreButtonImg->m_tint = ignore ? SystemColor : ControlColor;
}

void DebugPanelViewport::ToggleCategory(const std::string& name) {
  const auto log = DebugPanel::s_categories.find(name);
  if (log == DebugPanel::s_categories.end()) return;
  log->second.m_Shown = !log->second.m_Shown;
  m_categories.at(name).m_Button->Find<Image>()->m_tint = CategoryButtonColor(name, log->second.m_Shown);
}

Colour DebugPanelViewport::GetColorbyCategory(std::string_view name) {
  return name == "System" ? SystemColor : name == "Warning" ? WarningColor : name == "Error" ? ErrorColor : Colour();
}

Ref<DebugPanelField> DebugPanelViewport::GetField(std::string_view category, std::string_view name) const {
  const auto log = m_categories.find(category);
  if (log == m_categories.end()) return {};
  const auto row = log->second.m_fields.find(name);
  return row == log->second.m_fields.end() ? nullptr : row->second;
}

void DebugPanelViewport::RemoveField(std::string_view category, std::string_view name) {
  if (const Ref<DebugPanelField> row = main->GetField(category, name)) row->GetNode().SetActive(false);
}

// Following the values

void DebugPanelViewport::EachFrame() {
  if (!m_WindowUIRoot->IsSwitchedOn()) return;
  UpdateCategories(DebugPanel::s_categories);
  UpdateFields();
}

void DebugPanelViewport::UpdateCategories(const DebugPanel::Categories& logs) {
  const auto isWanted = [&](const std::string& name) {
    return !name.empty() && logs.contains(name) && !(DebugPanel::IsIgnoringDefLog() && DebugPanel::IsDeflog(name));
  };
  std::erase_if(m_categories, [&](const auto& category) {
    if (isWanted(category.first)) return false;
    DestroyNow(category.second.m_Button);
    for (const auto& [name, row] : category.second.m_fields) DestroyNow(row->GetNode());
    return true;
  });
  const size_t before = m_categories.size();
  for (const auto& [name, log] : logs) {
    if (m_categories.contains(name) || !isWanted(name)) continue;
    m_categories[name].m_Button = &CreateButton(*m_categoriesRect, name, name, CategoryButtonColor(name, true),
                                                Bind(this, [this, name = name] { ToggleCategory(name); }));
  }
  if (m_categories.size() != before) SortCategories();
}

/// The order is Warning, Error, System, and then all others from Z to A.
void DebugPanelViewport::SortCategories() {
  for (const auto& [name, category] : m_categories) category.m_Button->SetSiblingIndex(0);
  for (const std::string_view name : {"System", "Error", "Warning"}) {
    const auto category = m_categories.find(name);
    if (category != m_categories.end()) category->second.m_Button->SetSiblingIndex(0);
  }
}

void DebugPanelViewport::UpdateFields() {
  bool hasNewRows = false;
  for (auto& [name, category] : m_categories) {
    std::erase_if(category.m_fields, [](const auto& row) {
      Node& node = row.second->GetNode();
      if (node.IsSwitchedOn()) return false;
      DestroyNow(node);
      return true;
    });
    const DebugPanel::CategoryLog& log = DebugPanel::s_categories.find(name)->second;
    if (!log.m_Shown) continue;
    for (const auto& [fieldName, field] : log.m_parameters) {
      if (category.m_fields.contains(fieldName)) continue;
      category.m_fields[fieldName] = CreateField(name, fieldName);
      hasNewRows = true;
    }
  }
  if (hasNewRows) SortFields();
}

/// Keeps the rows of a category together, sorted by name.
void DebugPanelViewport::SortFields() {
  for (const auto& [name, category] : m_categories) {
    size_t index = 0;
    for (const auto& [fieldName, row] : category.m_fields) row->GetNode().SetSiblingIndex(index++);
  }
}

}  // namespace Zanter
