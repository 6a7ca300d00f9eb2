#pragma once
#include "engine/object/Object.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A GPU program in GLSL. `Shaders/decal.glsl` in the content folder is the shader `decal`. A file consists of
/// sections, each of which begins with a line such as `#pass`. The text before the first section is part of all
/// sections, and the text after `#pass` is part of both shaders of the pass.
///
///     uniform vec4 tint;             // the material's value of this name, or the global one if it has none
///
///     #pass Opaque                   // options can follow the name: see Shader::Pass
///     #vertex                        // optional; the default draws a mesh, or a full-screen triangle for `fullscreen`
///     void main() { TransformVertex(); }
///     #fragment
///     layout(location = 0) out vec4 colour;
///     void main() { colour = tint; }
///
///     #kernel Blur                   // for CommandBuffer::Dispatch
///     layout(local_size_x = 8, local_size_y = 8) in;
///     void main() {}
///
/// `engine/render/shaders/common.glsl` is inserted before each section. It has the values of the current frame and
/// helper functions.
///
/// Cameras draw a material with the pass that has the name of its Blend: `Opaque`, `Decal`, `Transparent` or
/// `Additive`. Without a pass `Additive`, they use `Transparent` for it. Commands choose passes by their index.
class Shader : public Object {
public:
  struct Pass {
    std::string m_name;
    std::string m_vertex, m_fragment;  // m_fragment also holds the source of a kernel

    // Options after the name of the pass
    bool m_isFullscreen = false;  // `fullscreen`: draws one triangle that covers the target, for CommandBuffer::Blit
    bool m_isSky = false;         // `sky`: like `fullscreen`, but only where no surface was drawn
    bool m_testsGreater = false;  // `depthGreater`: draws only where a surface is nearer (`fullscreen`: any surface)
    bool m_ignoresDepth = false;  // `noDepthTest`: nothing hides it
    bool m_cullsFront = false;    // `cullFront`: draws the back faces, so it is visible with the camera inside it
  };
  Shader(std::string name, std::string_view source);

  const std::string& Name() const { return m_name; }
  const std::vector<Pass>& Passes() const { return m_passes; }
  const std::vector<Pass>& Kernels() const { return m_kernels; }
  /// Returns -1 if there is no such pass or kernel.
  int FindPass(std::string_view name) const;
  int FindKernel(std::string_view name) const;

private:
  const std::string m_name;
  std::vector<Pass> m_passes, m_kernels;
};

}  // namespace Engine
