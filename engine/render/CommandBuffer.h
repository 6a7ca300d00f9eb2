#pragma once
#include "engine/render/Material.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

#include <array>
#include <memory>
#include <span>

namespace Engine {

class Mesh;
class Model;

/// Textures into which the current camera's picture is rendered (the G-buffer and the result). See Renderer::GetBuffer.
enum class PictureBuffer : uint8_t {
  Colours,  // surface colours; the alpha is the strength of their emission
  Normals,  // normals, roughness and metalness
  Depth,    // a copy, which can be read while others write depth
  Light,    // the lit picture in linear colours, whose values can exceed 1
};

/// A recorded list of drawing commands, usually recorded again in each frame. It runs at a PicturePoint of a camera, or
/// immediately with Renderer::Run:
///
///     m_glow.Begin();
///     const Ref<Texture> mask = m_glow.Temporary(width, height);
///     m_glow.SetTargets({mask});
///     m_glow.Clear(Colour::Transparent);
///     m_glow.Draw(*mesh, 0, *m_white, 0, transform);
///     m_glow.SetTargets();                       // back to the camera's picture
///     m_glow.Blit(mask, nullptr, *m_glowOver, 0);
///
/// The commands refer to the objects passed to them, and use their state at the time when they run. Objects that were
/// destroyed by then are skipped.
class CommandBuffer : public Object {
public:
  /// Removes all commands, to record new ones.
  void Begin();

  /// Sets the textures to draw on. Without arguments: the camera's picture and its depth.
  void SetTargets(std::initializer_list<Ref<Texture>> colours = {}, Ref<Texture> depth = {});
  /// Fills all colour targets with this colour, and the depth target with the greatest depth.
  void Clear(Colour colour);
  /// Returns a texture owned by these commands. Calls in the same order return the same textures in each recording.
  Ref<Texture> Temporary(int width, int height, Texture::Format format = Texture::Format::Rgba8);

  void Draw(const Mesh& mesh, int submesh, const Material& material, int pass, const Mat4& transform);
  /// Draws the model with the pose and bones that it has when the commands run.
  void Draw(const Model& model, int submesh, const Material& material, int pass);
  void DrawInstanced(const Mesh& mesh, int submesh, const Material& material, int pass,
                     std::span<const Mat4> transforms);
  /// Runs a compute kernel in x * y * z work groups.
  void Dispatch(const Shader& shader, int kernel, int x, int y, int z);
  /// Sets a value for all shaders that run later in these commands.
  void SetGlobal(NameId name, const ShaderValue& value);
  /// Draws a full-screen pass of the material on `to`, with `source` as its input. If `to` is null, draws on the
  /// current targets.
  void Blit(Ref<Texture> source, Ref<Texture> to, const Material& material, int pass);
  /// Copies a texture, scaled to the target's size.
  void Copy(Ref<Texture> source, Ref<Texture> to);

  /// Returns how many calls of Draw and DrawInstanced were recorded.
  int CountDraws() const;

private:
  friend class GlPainter;
  struct Command {
    enum class Kind : uint8_t { Targets, Clear, Draw, DrawModel, Dispatch, Global, Blit };
    Kind m_kind;
    std::array<Ref<Texture>, 4> m_textures;  // the targets, or a source and a target
    Ref<Texture> m_depth;
    Ref<const Mesh> m_mesh;
    Ref<const Model> m_model;
    Ref<const Material> m_material;
    Ref<const Shader> m_shader;
    int m_submesh = 0, m_pass = 0;  // `m_pass` can also be a kernel
    size_t m_first = 0;             // index of the first matrix or of the global value
    int m_count = 0;                // number of matrices or targets
    std::array<int, 3> m_groups{};
    Colour m_colour;
  };
  Command& Add(Command::Kind kind);

  const Material m_copy{"copy"};
  std::vector<Command> m_commands;
  std::vector<Mat4> m_transforms;
  std::vector<std::pair<NameId, ShaderValue>> m_globals;
  std::vector<std::unique_ptr<Texture>> m_temporaries;
  size_t m_temporariesUsed = 0;
};

/// Command buffers that run at one PicturePoint or after a shadow map, in the order in which they were attached. The
/// list doesn't own them; destroyed ones are skipped.
class CommandBufferList {
public:
  void Attach(CommandBuffer& commands) {
    std::erase(m_all, nullptr);
    m_all.push_back(&commands);
  }
  void Detach(const CommandBuffer& commands) { std::erase(m_all, &commands); }
  const std::vector<Ref<CommandBuffer>>& All() const { return m_all; }

private:
  std::vector<Ref<CommandBuffer>> m_all;
};

}  // namespace Engine
