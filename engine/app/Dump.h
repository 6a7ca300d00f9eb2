#pragma once
#include <string>

namespace Engine {

class World;

/// What there is in a world, as a text: each scene with its nodes, one a line, indented, with their components and what
/// these show. What is switched off stands in parentheses. For example:
///
///     btnPlay: Rect, Image, Button <- selected
///       caption: Rect, Label "Play"
std::string Dump(const World& world);

}  // namespace Engine
