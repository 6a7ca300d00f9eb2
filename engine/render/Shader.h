#pragma once
#include "engine/object/Object.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A program for the GPU, in GLSL. `Shaders/decal.glsl` in the content is the shader `decal`. A file has sections, each
/// begun by a line with a `#`; what stands before the first one belongs to all of them.
///
///     uniform vec4 tint;             // a material's value of that name; a global one, if it has none
///
///     #pass Solid                    // words may follow: see Shader::Pass
///     #vertex                        // may be left out: then it is that of a mesh, or of a picture for `screen`
///     void main() { PlaceVertex(); }
///     #fragment
///     layout(location = 0) out vec4 colour;
///     void main() { colour = tint; }
///
///     #kernel Blur                   // for Commands::Dispatch
///     layout(local_size_x = 8, local_size_y = 8) in;
///     void main() {}
///
/// `engine/render/shaders/common.glsl` stands before each of them: what the frame knows, and helpers.
///
/// Cameras draw a material with the pass that is called like its blend: `Solid`, `Paint`, `Glass`, `Glow` or, for both
/// of the latter, `Clear`. Commands choose passes by number.
class Shader : public Object {
public:
  struct Pass {
    std::string m_name;
    std::string m_vertex, m_fragment;  // or a kernel

    // The words
    bool m_isScreen = false;   // `screen`: covers a picture, in Commands::Blit
    bool m_isSky = false;      // `sky`: a screen, but only where nothing else was drawn
    bool m_isBehind = false;   // `behind`: only where it lies behind what is there. A screen lies behind everything
    bool m_isThrough = false;  // `through`: hidden by nothing
    bool m_isInside = false;   // `inside`: shows the back of surfaces, so a camera may stand within
  };
  Shader(std::string name, std::string_view source);

  const std::string& Name() const { return m_name; }
  const std::vector<Pass>& Passes() const { return m_passes; }
  const std::vector<Pass>& Kernels() const { return m_kernels; }
  /// -1 when there is none.
  int FindPass(std::string_view name) const;
  int FindKernel(std::string_view name) const;

private:
  const std::string m_name;
  std::vector<Pass> m_passes, m_kernels;
};

}  // namespace Engine
