#pragma once
#include <string>

namespace Engine {

class World;

/// What there is in a world, as a text: each scene with its nodes, one a line, indented, with their components. What is
/// switched off stands in parentheses.
std::string Dump(const World& world);

}  // namespace Engine
