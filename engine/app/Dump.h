#pragma once
#include <string>

namespace Engine {

class World;

/// Describes a world as text: each scene with its nodes, one on each line and indented, followed by their components
/// and what these show. Inactive nodes and disabled components are in parentheses. For example:
///
///     btnPlay: RectTransform, Image, Button <- selected
///       caption: RectTransform, Label "Play"
std::string Dump(const World& world);

}  // namespace Engine
