#include "engine/app/Dump.h"

#include "engine/type/Names.h"
#include "engine/world/World.h"

namespace Engine {
namespace {

void DumpNode(const Node& node, size_t depth, std::string& to) {
  to.append(depth * 2, ' ');
  to += node.IsActive() ? node.Name() : "(" + node.Name() + ")";
  const char* separator = ": ";
  for (const auto& component : node.Components()) {
    const std::string name = ClassName(*component);
    to += separator + (component->IsEnabled() ? name : "(" + name + ")");
    separator = ", ";
  }
  to += '\n';
  for (const auto& child : node.Children()) DumpNode(*child, depth + 1, to);
}

}  // namespace

std::string Dump(const World& world) {
  std::string text;
  for (const auto& top : world.Tops()) DumpNode(*top, 0, text);
  return text;
}

}  // namespace Engine
