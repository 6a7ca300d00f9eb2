#include "engine/canvas/core/CanvasSearch.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/text/Label.h"

namespace Engine {
namespace {

bool IsCalled(const Node& node, std::string_view name) {
  const size_t cut = name.rfind('/');
  if (node.Name() != name.substr(cut + 1)) return false;
  if (cut == name.npos) return true;
  for (const Node* above = node.Parent(); above; above = above->Parent()) {
    if (IsCalled(*above, name.substr(0, cut))) return true;
  }
  return false;
}

bool CanBeSeen(const ShownElement& element) {
  return element.m_opacity > 0 && !Intersection(element.m_transform->PlaneRect(), element.m_clip).IsEmpty();
}

/// Explains why a tap can't reach the element. Call it only for such an element.
std::string WhyOutOfReach(Canvases& canvases, const RectTransform& element) {
  const Canvases::Hit hit = canvases.HitAt(element.ScreenRect().Centre());
  if (!hit.m_transform) return "it is out of reach";
  return hit.m_takesInput && Group::TakesInput(element.GetNode()) ? "it is behind " + hit.m_transform->GetNode().Path()
                                                                  : "it takes no input";
}

template <class F> bool AnyElement(Canvases& canvases, F matches) {
  canvases.Layout();
  return std::ranges::any_of(canvases.Layers(),
                             [&](const Layer* layer) { return std::ranges::any_of(layer->m_elements, matches); });
}

}  // namespace

bool CanvasSearch::IsInReach(const RectTransform& element) {
  const Canvases::Hit hit = Canvases::Of(element.GetWorld()).HitAt(element.ScreenRect().Centre());
  const Node& node = element.GetNode();
  return hit.m_transform && hit.m_takesInput && hit.m_transform->GetNode().IsWithin(node) && Group::TakesInput(node);
}

std::optional<Vec2> CanvasSearch::PixelOf(std::string_view name, std::string& problem) {
  std::optional<Vec2> pixel;
  problem = "there is none";
  AnyElement(m_canvases, [&](const ShownElement& element) {
    const RectTransform& transform = *element.m_transform;
    if (!IsCalled(transform.GetNode(), name)) return false;
    IsInReach(transform) ? void(pixel = transform.ScreenRect().Centre())
                         : void(problem = WhyOutOfReach(m_canvases, transform));
    return pixel.has_value();
  });
  return pixel;
}

std::optional<Vec2> CanvasSearch::PositionOf(std::string_view name, std::string& problem) {
  std::optional<Vec2> pixel = PixelOf(name, problem);
  if (pixel && m_canvases.m_pointers.IgnoresPressAt(*pixel)) {
    pixel.reset();
    problem = "a click there would count as a double-click";
  }
  const Vec2 screen = m_canvases.ScreenSize();
  return pixel ? std::optional(Vec2{pixel->x / screen.x, pixel->y / screen.y}) : std::nullopt;
}

bool CanvasSearch::ShowsElement(std::string_view name) {
  return AnyElement(m_canvases, [&](const ShownElement& element) {
    return IsCalled(element.m_transform->GetNode(), name) && CanBeSeen(element);
  });
}

bool CanvasSearch::ShowsText(std::string_view text) {
  const auto shows = [text](const std::unique_ptr<Component>& component) {
    const auto* label = component->IsEnabled() ? dynamic_cast<const Label*>(component.get()) : nullptr;
    return label && label->PlainText().find(text) != std::string::npos;
  };
  return AnyElement(m_canvases, [&](const ShownElement& element) {
    return CanBeSeen(element) && std::ranges::any_of(element.m_transform->GetNode().Components(), shows);
  });
}

}  // namespace Engine
