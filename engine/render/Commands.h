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

/// The textures in which the picture of the camera at hand comes into being. See Renderer::GetBuffer.
enum class PictureBuffer : uint8_t {
  Colours,  // of surfaces; the alpha tells how much they glow
  Normals,  // and roughness and metal
  Depth,    // a copy, to read while others draw
  Light,    // the lit picture, brighter than white where it shines
};

/// Drawing that an owner prepares, mostly in each frame, and that runs at a point of a camera's picture, or at once:
///
///     m_glow.Begin();
///     const Ref<Texture> mask = m_glow.Temporary(width, height);
///     m_glow.SetTargets({mask});
///     m_glow.Fill(Colour::Clear);
///     m_glow.Draw(*mesh, 0, *m_white, 0, place);
///     m_glow.SetTargets();                       // the picture again
///     m_glow.Blit(mask, nullptr, *m_glowOver, 0);
///
/// What it names is used as it is when the commands run; what was destroyed by then is left out.
class Commands : public Object {
public:
  /// Forgets everything, for a new recording.
  void Begin();

  /// Without any: the picture as far as it has come, with its depth.
  void SetTargets(std::initializer_list<Ref<Texture>> colours = {}, Ref<Texture> depth = {});
  /// All targets get that colour, and the greatest depth.
  void Fill(Colour colour);
  /// Belongs to these commands. Asked for in the same order, it is the same one each time.
  Ref<Texture> Temporary(int width, int height, Texture::Format format = Texture::Format::Colours);

  void Draw(const Mesh& mesh, int part, const Material& material, int pass, const Mat4& place);
  /// As it stands, and with its bones as they are, when the commands run.
  void Draw(const Model& model, int part, const Material& material, int pass);
  void DrawInstanced(const Mesh& mesh, int part, const Material& material, int pass, std::span<const Mat4> places);
  void Dispatch(const Shader& shader, int kernel, int x, int y, int z);
  /// For all shaders that run later in these commands.
  void SetGlobal(NameId name, const ShaderValue& value);
  /// Covers a target, without one the picture, with what the material makes of `source`.
  void Blit(Ref<Texture> source, Ref<Texture> to, const Material& material, int pass);
  /// The same as it is, stretched to the target's size.
  void Copy(Ref<Texture> source, Ref<Texture> to);

  /// Calls of Draw and DrawInstanced so far.
  int CountDraws() const;

private:
  friend class GlPainter;
  struct Command {
    enum class Kind : uint8_t { Targets, Fill, Draw, DrawModel, Dispatch, Global, Blit };
    Kind m_kind;
    std::array<Ref<Texture>, 4> m_textures;  // targets; or a source and a target
    Ref<Texture> m_depth;
    Ref<const Mesh> m_mesh;
    Ref<const Model> m_model;
    Ref<const Material> m_material;
    Ref<const Shader> m_shader;
    int m_part = 0, m_pass = 0;  // or a kernel
    size_t m_first = 0;          // place, or the global
    int m_count = 0;             // of places or targets
    std::array<int, 3> m_groups{};
    Colour m_colour;
  };
  Command& Add(Command::Kind kind);

  const Material m_copy{"copy"};
  std::vector<Command> m_commands;
  std::vector<Mat4> m_places;
  std::vector<std::pair<NameId, ShaderValue>> m_globals;
  std::vector<std::unique_ptr<Texture>> m_temporaries;
  size_t m_temporariesUsed = 0;
};

/// Commands that run at one point, in the order in which they were attached. They aren't owned: those that are gone no
/// longer run.
class CommandList {
public:
  void Attach(Commands& commands) {
    std::erase(m_all, nullptr);
    m_all.push_back(&commands);
  }
  void Detach(const Commands& commands) { std::erase(m_all, &commands); }
  const std::vector<Ref<Commands>>& All() const { return m_all; }

private:
  std::vector<Ref<Commands>> m_all;
};

}  // namespace Engine
