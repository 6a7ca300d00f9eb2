#include "engine/render/BuiltInShaders.h"

#include <utility>

namespace Engine {

// Each included file is a string literal.
std::string_view FindBuiltInShader(std::string_view name) {
  static constexpr std::pair<std::string_view, std::string_view> all[] = {
      {
          "common",
#include "engine/render/shaders/common.glsl"
      },
      {
          "lit",
#include "engine/render/shaders/lit.glsl"
      },
      {
          "unlit",
#include "engine/render/shaders/unlit.glsl"
      },
      {
          "shadow",
#include "engine/render/shaders/shadow.glsl"
      },
      {
          "lighting",
#include "engine/render/shaders/lighting.glsl"
      },
      {
          "canvas",
#include "engine/render/shaders/canvas.glsl"
      },
      {
          "copy",
#include "engine/render/shaders/copy.glsl"
      },
      {
          "effects",
#include "engine/render/shaders/effects.glsl"
      },
  };
  for (const auto& [known, source] : all) {
    if (known == name) return source;
  }
  return {};
}

}  // namespace Engine
