#include "engine/canvas/debug/DebugGui.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/render/Texture.h"
#include "engine/world/World.h"

#include <numbers>

namespace Engine {

struct DebugGui::Element {
  explicit Element(Node& node) : m_transform(node.Add<RectTransform>()), m_image(node.Add<Image>()) {
    m_transform->m_anchorMin = m_transform->m_anchorMax = {0, 1};
    m_label = node.Add<Label>();
    m_label->m_size = 14;
    m_label->m_tags = m_label->m_takesPointer = false;
    m_button = node.Add<Engine::Button>();
    m_button->m_selectable = false;
    m_button->m_clicked.Add(Bind(this, [this] { m_isClicked = true; }));
    m_group = node.Add<Group>();
  }

  Ref<RectTransform> m_transform;
  Ref<Image> m_image;
  Ref<Label> m_label;
  Ref<Engine::Button> m_button;
  Ref<Group> m_group;
  bool m_isClicked = false;
};

DebugGui::DebugGui(World& world) : m_world(world), m_canvas(world.Create("DebugGui")) {
  m_canvas->KeepAcrossScenes();
  Canvas* canvas = m_canvas->Add<Canvas>();
  canvas->m_order = CanvasOrder;
  canvas->m_referenceSize = {};
  world.At(FramePhase::Effects).Add(Bind<&DebugGui::HideUnused>(this));
}

DebugGui::~DebugGui() = default;

DebugGui& DebugGui::Of(World& world) {
  if (DebugGui* gui = world.Get<DebugGui>()) return *gui;
  return world.Provide(std::make_shared<DebugGui>(world));
}

Vec2 DebugGui::ScreenSize() const { return Canvases::Of(m_world).ScreenSize(); }

DebugGui::Element& DebugGui::Next(const PixelRect& rect, Colour background, std::string_view text) {
  if (m_used == m_elements.size()) m_elements.push_back(std::make_unique<Element>(*m_canvas->AddChild("element")));
  Element& element = *m_elements[m_used++];
  element.m_transform->GetNode().SetActive(true);
  element.m_transform->GetNode().SetLocalRotation({});
  element.m_transform->m_size = {rect.width, rect.height};
  element.m_transform->m_offset = {rect.x + rect.width / 2, -rect.y - rect.height / 2};
  element.m_image->m_tint = background;
  element.m_image->m_texture = nullptr;
  element.m_label->SetText(text);
  element.m_label->m_tint = {};
  element.m_label->m_alignX = AlignX::Centre;
  element.m_label->m_alignY = AlignY::Top;
  element.m_group->m_stopsPointer = false;
  return element;
}

void DebugGui::Text(const PixelRect& rect, std::string_view text, Colour colour) {
  Label& label = *Next(rect, Colour::Transparent, text).m_label;
  label.m_tint = colour;
  label.m_alignX = AlignX::Left;
}

void DebugGui::Box(const PixelRect& rect, std::string_view text) { Next(rect, {0, 0, 0, 0.7f}, text); }

void DebugGui::Fill(const PixelRect& rect, Colour colour, const Ref<Texture>& texture) {
  Next(rect, colour, {}).m_image->m_texture = texture;
}

void DebugGui::Line(Vec2 from, Vec2 to, Colour colour, float width) {
  const Vec2 direction = to - from, middle = (from + to) / 2;
  const float length = direction.Length(),
              degrees = std::atan2(-direction.y, direction.x) * 180 / std::numbers::pi_v<float>;
  const Element& element = Next({middle.x - length / 2, middle.y - width / 2, length, width}, colour, {});
  element.m_transform->GetNode().SetLocalRotation(Quat::FromEuler(0, 0, degrees));
}

bool DebugGui::Button(const PixelRect& rect, std::string_view text) {
  Element& element = Next(rect, {0.25f, 0.28f, 0.33f}, text);
  element.m_label->m_alignY = AlignY::Middle;
  element.m_group->m_stopsPointer = true;
  return std::exchange(element.m_isClicked, false);
}

void DebugGui::HideUnused() {
  for (size_t i = std::exchange(m_used, 0); i < m_elements.size(); ++i) {
    m_elements[i]->m_transform->GetNode().SetActive(false);
    m_elements[i]->m_isClicked = false;
  }
}

}  // namespace Engine
