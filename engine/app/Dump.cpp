#include "engine/app/Dump.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/object/IDebugText.h"
#include "engine/type/Names.h"
#include "engine/world/World.h"

namespace Engine {
namespace {

std::string Describe(const Component& component) {
  std::string text = ClassName(component);
  const auto* debugText = dynamic_cast<const IDebugText*>(&component);
  if (const std::string more = debugText ? debugText->DebugText() : ""; !more.empty()) text += " " + more;
  return component.IsEnabled() ? text : "(" + text + ")";
}

void DumpNode(const Node& node, const Node* selected, size_t depth, std::string& to) {
  to.append(depth * 2, ' ');
  to += node.IsActive() ? node.Name() : "(" + node.Name() + ")";
  const char* separator = ": ";
  for (const auto& component : node.Components()) {
    to += separator + Describe(*component);
    separator = ", ";
  }
  if (&node == selected) to += " <- selected";
  to += '\n';
  for (const auto& child : node.Children()) DumpNode(*child, selected, depth + 1, to);
}

}  // namespace

std::string Dump(const World& world) {
  const Canvases* canvases = world.Get<Canvases>();
  const Node* selected = canvases ? canvases->m_selection.Get().Get() : nullptr;
  std::string text;
  for (const auto& root : world.Roots()) DumpNode(*root, selected, 0, text);
  return text;
}

}  // namespace Engine
