#include "engine/canvas/core/Canvases.h"

#include "engine/canvas/drawing/DrawPass.h"
#include "engine/canvas/layout/LayoutPass.h"
#include "engine/canvas/text/Font.h"
#include "engine/canvas/text/GlyphAtlas.h"
#include "engine/content/Content.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Engine {
namespace {

/// Returns false for a canvas inside another one, which is laid out together with that one.
bool IsOutermost(const Canvas& canvas) {
  const auto isCanvas = [](const std::unique_ptr<Component>& c) { return typeid(*c) == typeid(Canvas); };
  for (const Node* node = canvas.GetNode().Parent(); node; node = node->Parent()) {
    if (std::any_of(node->Components().begin(), node->Components().end(), isCanvas)) return false;
  }
  return true;
}

auto SortKeyOf(const Layer& layer) {
  const bool isInWorld = layer.m_root->m_space == Canvas::Space::World;
  return std::tuple(!isInWorld, layer.m_root->m_order, layer.m_rootIndex, layer.m_order);
}

bool RejectsHit(const Node& node, Vec2 pixel) {
  return std::any_of(node.Components().begin(), node.Components().end(), [&](const auto& component) {
    const auto* filter = component->IsEnabled() ? dynamic_cast<const IHitFilter*>(component.get()) : nullptr;
    return filter && filter->RejectsHit(pixel);
  });
}

}  // namespace

Canvases::Canvases(World& world) : m_world(world), m_input(world.Get<Input>()) {
  world.At(FramePhase::Input).Add(Bind<&Canvases::Update>(this));
  world.At(FramePhase::Drawing).Add(Bind<&Canvases::Layout>(this));
  world.ComponentDisabling().Add(Bind(this, [this](Component& component) {
    m_pointers.CancelFor(component);
    m_selection.CancelFor(component);
  }));
  if (m_input) m_input->m_pointers.m_changed.Add(Bind<&PointerRouter::Apply>(&m_pointers));
}

Canvases::~Canvases() {
  if (m_input) m_input->m_pointers.m_changed.RemoveAllOf(&m_pointers);
}

Canvases& Canvases::Of(World& world) {
  if (Canvases* canvases = world.Get<Canvases>()) return *canvases;
  return world.Provide(std::make_shared<Canvases>(world));
}

Vec2 Canvases::ScreenSize() const {
  const Device* device = m_world.Get<Device>();
  const Engine::ScreenSize size = device ? device->GetScreen().m_size : Engine::ScreenSize{1280, 720};
  return {float(size.m_width), float(size.m_height)};
}

/// The app updates the input devices after this call, so the selection reacts one frame after a press.
void Canvases::Update() {
  m_pointers.UpdateHover();
  if (m_input) m_selection.Update(*m_input, m_world.GetTime().RealTotal());
}

Layer& Canvases::AddLayer(Canvas& root, int rootIndex, int order) {
  const size_t used = m_layers.size();
  if (used == m_layerPool.size()) m_layerPool.push_back(std::make_unique<Layer>());
  Layer& layer = *m_layerPool[used];
  layer.m_root = &root;
  layer.m_rootIndex = rootIndex;
  layer.m_order = order;
  layer.m_elements.clear();
  m_layers.push_back(&layer);
  return layer;
}

void Canvases::Layout() {
  m_isDrawn = false;
  m_layers.clear();
  LayoutPass pass(*this);
  for (size_t i = 0; i < m_canvases.size(); ++i) {
    if (!m_canvases[i] || !IsOutermost(*m_canvases[i])) continue;
    try {
      pass.LayOut(*m_canvases[i], int(i));
    } catch (...) { LogCurrentException(m_canvases[i].Get()); }
  }
  std::sort(m_layers.begin(), m_layers.end(),
            [](const Layer* a, const Layer* b) { return SortKeyOf(*a) < SortKeyOf(*b); });
}

std::span<const Layer* const> Canvases::Draw() {
  if (m_isDrawn) return m_layers;
  m_isDrawn = true;
  if (!m_glyphs) m_glyphs = std::make_unique<GlyphAtlas>();
  if (!m_drawing) m_drawing = std::make_unique<DrawPass>(*m_glyphs);
  // If the atlas is full, it is cleared. Quads that were built before would then show wrong glyphs, so all are built
  // again.
  for (int generation = -1, tries = 0; generation != m_glyphs->Generation() && tries < 2; ++tries) {
    generation = m_glyphs->Generation();
    for (size_t i = 0; i < m_layers.size(); ++i) m_drawing->Draw(*m_layerPool[i]);
  }
  return m_layers;
}

Font& Canvases::DefaultFont() {
  if (m_defaultFont) return *m_defaultFont;
  Content* content = m_world.Get<Content>();
  if (content && content->Has(Font::File)) m_defaultFont = content->Load<Font>(Font::File);
  if (!m_defaultFont) m_defaultFont = (m_builtInFont = std::make_unique<Font>()).get();
  return *m_defaultFont;
}

Canvases::Hit Canvases::HitAt(Vec2 pixel) const {
  for (size_t i = m_layers.size(); i-- > 0;) {
    const Layer& layer = *m_layers[i];
    const std::optional<Vec2> at = layer.m_root ? layer.m_root->ToPlane(pixel) : std::nullopt;
    for (size_t j = at ? layer.m_elements.size() : 0; j-- > 0;) {
      const ShownElement& element = layer.m_elements[j];
      if (!element.m_stopsPointer || !element.m_clip.Contains(*at) || !element.m_transform) continue;
      RectTransform& transform = *element.m_transform;
      if (!transform.m_toPlane.Determinant() || !transform.m_localRect.Contains(transform.m_toPlane.Inverse(*at)))
        continue;
      if (!transform.TakesPointer() || !transform.IsActive() || RejectsHit(transform.GetNode(), pixel)) continue;
      return {&transform, element.m_takesInput};
    }
  }
  return {};
}

}  // namespace Engine
