#include "engine/render/gl/GlPainter.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/object/Node.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "engine/type/Enum.h"

#include <bit>

namespace Engine {
namespace {

void Switch(GLenum what, bool isOn) { isOn ? glEnable(what) : glDisable(what); }

void SetBlend(Blend blend) {
  Switch(GL_BLEND, blend != Blend::Opaque);
  // In the colour buffer, the alpha is the strength of a surface's own glow, which decals keep. In the light buffer, it
  // is how much the background is covered.
  if (blend == Blend::Decal) glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
  if (blend == Blend::Transparent)
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  if (blend == Blend::Additive) glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
}

/// Returns the pass with which cameras draw a material. -1 if there is none.
int PassFor(const Shader& shader, Blend blend) {
  const int pass = shader.FindPass(NameOf(blend));
  return pass < 0 && blend == Blend::Additive ? shader.FindPass(NameOf(Blend::Transparent)) : pass;
}

}  // namespace

GlPainter::GlPainter(Renderer& renderer) : m_renderer(renderer) {
  glClipControl(GL_LOWER_LEFT, GL_ZERO_TO_ONE);
  glEnable(GL_TEXTURE_CUBE_MAP_SEAMLESS);
}

void GlPainter::SetTargets(const GlTargets& targets) {
  m_targets = targets;
  for (const Texture*& colour : m_targets.m_colours) colour = m_textures.Resolve(colour);
  m_targets.m_depth = m_textures.Resolve(m_targets.m_depth);
  std::array<GLenum, 4> used;
  for (GLuint i = 0; i < used.size(); ++i) {
    const Texture* colour = m_targets.m_colours[i];
    used[i] = colour ? GL_COLOR_ATTACHMENT0 + i : GL_NONE;
    glNamedFramebufferTexture(m_framebuffer, GL_COLOR_ATTACHMENT0 + i, colour ? m_textures.Get(colour).m_object : 0, 0);
  }
  glNamedFramebufferDrawBuffers(m_framebuffer, GLsizei(used.size()), used.data());
  const Texture* depth = m_targets.m_depth;
  if (depth && depth->GetFormat() == Texture::Format::Shadow) {
    glNamedFramebufferTextureLayer(m_framebuffer, GL_DEPTH_ATTACHMENT, m_textures.Get(depth).m_object, 0,
                                   targets.m_layer);
  } else {
    glNamedFramebufferTexture(m_framebuffer, GL_DEPTH_ATTACHMENT, depth ? m_textures.Get(depth).m_object : 0, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
  if (const Texture* any = m_targets.m_colours[0] ? m_targets.m_colours[0] : depth) {
    glViewport(0, 0, any->Width(), any->Height());
  }
}

void GlPainter::Clear(Colour colour) {
  glDepthMask(GL_TRUE);
  for (GLint i = 0; i < 4; ++i) {
    if (m_targets.m_colours[size_t(i)]) glClearNamedFramebufferfv(m_framebuffer, GL_COLOR, i, &colour.r);
  }
  const float far = 1;
  if (m_targets.m_depth) glClearNamedFramebufferfv(m_framebuffer, GL_DEPTH, 0, &far);
}

bool GlPainter::Use(const Shader& shader, int pass, const RenderState& state,
                    std::initializer_list<const ShaderValues*> values, int firstBone) {
  if (pass < 0 || pass >= int(shader.Passes().size())) return false;
  GlProgram& program = m_programs.Get(shader, pass);
  if (!program) return false;
  program.Use(values, m_textures, m_storage);
  program.SetFirstBone(firstBone);

  const Shader::Pass& source = shader.Passes()[size_t(pass)];
  SetBlend(state.m_blend);
  const bool testsDepth = source.m_isFullscreen ? source.m_isSky || source.m_testsGreater : !source.m_ignoresDepth;
  Switch(GL_DEPTH_TEST, m_targets.m_depth && testsDepth);
  glDepthFunc(source.m_testsGreater ? GL_GREATER : GL_LEQUAL);
  glDepthMask(state.m_blend == Blend::Opaque && !source.m_isFullscreen);
  Switch(GL_POLYGON_OFFSET_FILL, state.m_blend == Blend::Decal);
  glPolygonOffset(-1, -1);
  Switch(GL_CULL_FACE, !state.m_isTwoSided && !source.m_isFullscreen);
  glCullFace(source.m_cullsFront ? GL_FRONT : GL_BACK);
  glFrontFace(state.m_isMirrored ? GL_CCW : GL_CW);
  return true;
}

const Shader& GlPainter::BuiltInShader(const char* name) const { return *m_renderer.FindShader(name); }

void GlPainter::Draw(const DrawQueue& queue, DrawQueue::Stage stage) {
  const auto batches = queue.Batches(stage);
  if (!batches.empty()) m_meshes.Upload(queue.Transforms(), queue.Bones(), queue.Vertices());
  for (const DrawQueue::Batch& batch : batches) {
    const Material& material = *batch.m_material;
    const Ref<Shader> shader = m_renderer.FindShader(material.ShaderName());
    if (!shader) continue;
    const RenderState state{material.GetBlend(), material.IsTwoSided() || !batch.m_mesh, batch.m_isMirrored};
    if (!Use(*shader, PassFor(*shader, state.m_blend), state,
             {batch.m_overrides, &material.Values(), &m_renderer.Globals(), &m_values}, batch.m_firstBone)) {
      continue;
    }
    if (batch.m_mesh) {
      m_meshes.Draw(*batch.m_mesh, batch.m_submesh, batch.m_first, batch.m_count);
    } else {
      m_meshes.DrawQuads(batch.m_first, batch.m_count);
    }
  }
}

void GlPainter::DrawDepth(const DrawQueue& queue) {
  const Shader& shader = BuiltInShader("shadow");
  m_meshes.Upload(queue.Transforms(), queue.Bones(), queue.Vertices());
  for (const DrawQueue::Batch& batch : queue.Batches(DrawQueue::Stage::Opaque)) {
    if (!batch.m_mesh || !Use(shader, 0, {.m_isTwoSided = true}, {}, batch.m_firstBone)) continue;
    // Moves the depth slightly away from the light. Otherwise sloping surfaces would cast shadows on themselves.
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(2, 2);
    m_meshes.Draw(*batch.m_mesh, batch.m_submesh, batch.m_first, batch.m_count);
  }
}

void GlPainter::DrawFullscreen(const char* shader, const char* pass, const ShaderValues& values, Blend blend) {
  DrawProcedural(shader, pass, values, blend, 3);
}

void GlPainter::DrawProcedural(const char* shader, const char* pass, const ShaderValues& values, Blend blend,
                               int count) {
  const Shader& builtIn = BuiltInShader(shader);
  if (Use(builtIn, builtIn.FindPass(pass), {blend}, {&values, &m_values})) {
    m_meshes.DrawProcedural(count == 3 ? GL_TRIANGLES : GL_TRIANGLE_STRIP, count);
  }
}

void GlPainter::Draw(const Layer& layer, const Mat4& toClip) {
  m_vertices.clear();
  for (const Layer::Batch& batch : layer.m_batches) {
    const Texture* texture = batch.m_texture.Get();
    const Vec2 size = texture ? Vec2{float(texture->Width()), float(texture->Height())} : Vec2::One;
    for (uint32_t i = batch.m_begin; i < batch.m_end; ++i) {
      // The vertices of canvas quads go around the quad, and their texture coordinates are pixels from the upper left.
      for (const size_t vertex : {0, 1, 3, 2}) {
        const auto& [position, uv, tint] = layer.m_quads[i][vertex];
        m_vertices.push_back(
            {{position.x, position.y, 0}, {uv.x / size.x, 1 - uv.y / size.y}, std::bit_cast<uint32_t>(tint)});
      }
    }
  }
  if (m_vertices.empty()) return;
  m_meshes.Upload({}, {}, m_vertices);

  const Shader& shader = BuiltInShader("canvas");
  uint32_t first = 0;
  for (const Layer::Batch& batch : layer.m_batches) {
    const uint32_t count = 4 * (batch.m_end - batch.m_begin);
    m_canvasValues.Set("canvasToClip", toClip);
    m_canvasValues.Set("colourMap", batch.m_texture);
    m_canvasValues.Set("isMask", batch.m_texture && batch.m_texture->GetFormat() == Texture::Format::R8 ? 1.0f : 0.0f);
    const bool canDraw = batch.m_texture && Use(shader, 0, {Blend::Transparent, true}, {&m_canvasValues});
    if (canDraw) m_meshes.DrawQuads(first, count);
    first += count;
  }
}

/// Setting the viewport matters: software drivers notice a new window size only then.
void GlPainter::BlitToWindow(int width, int height) {
  const Texture& from = *m_targets.m_colours[0];
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, width, height);
  glBlitNamedFramebuffer(m_framebuffer, 0, 0, 0, from.Width(), from.Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT,
                         GL_LINEAR);
  glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
  glViewport(0, 0, from.Width(), from.Height());
}

// Commands

void GlPainter::Run(const CommandBuffer& commands, const GlTargets& picture) {
  using Kind = CommandBuffer::Command::Kind;
  m_commandValues.Clear();
  SetTargets(picture);
  for (const CommandBuffer::Command& c : commands.m_commands) {
    switch (c.m_kind) {
      case Kind::Targets: SetTargets(c, picture); break;
      case Kind::Clear: Clear(c.m_colour); break;
      case Kind::Global:
        m_commandValues.Set(commands.m_globals[c.m_first].first, commands.m_globals[c.m_first].second);
        break;
      case Kind::Draw: Draw(c, std::span(commands.m_transforms).subspan(c.m_first, size_t(c.m_count))); break;
      case Kind::DrawModel: DrawModel(c); break;
      case Kind::Blit: Blit(c); break;
      case Kind::Dispatch: Dispatch(c); break;
    }
  }
}

void GlPainter::SetTargets(const CommandBuffer::Command& c, const GlTargets& picture) {
  GlTargets targets{.m_depth = c.m_depth.Get()};
  for (size_t i = 0; i < c.m_textures.size(); ++i) targets.m_colours[i] = c.m_textures[i].Get();
  SetTargets(c.m_count || targets.m_depth ? targets : picture);
}

bool GlPainter::Use(const CommandBuffer::Command& c, const ShaderValues* values, int firstBone) {
  const Material* material = c.m_material.Get();
  const Ref<Shader> shader = material ? m_renderer.FindShader(material->ShaderName()) : nullptr;
  return shader && Use(*shader, c.m_pass, {material->GetBlend(), material->IsTwoSided()},
                       {values, &material->Values(), &m_commandValues, &m_renderer.Globals(), &m_values}, firstBone);
}

void GlPainter::Draw(const CommandBuffer::Command& c, std::span<const Mat4> transforms) {
  if (!c.m_mesh || transforms.empty() || !Use(c, nullptr)) return;
  m_meshes.Upload(transforms);
  m_meshes.Draw(*c.m_mesh, c.m_submesh, 0, uint32_t(transforms.size()));
}

void GlPainter::DrawModel(const CommandBuffer::Command& c) {
  const Ref<Mesh> mesh = c.m_model ? c.m_model->GetMesh() : nullptr;
  if (!mesh) return;
  const Mat4 transform = c.m_model->GetNode().WorldPose().Matrix();
  const std::span<const Mat4> bones = c.m_model->SkinningMatrices();
  if (!Use(c, nullptr, bones.empty() ? -1 : 0)) return;
  m_meshes.Upload({&transform, 1}, bones);
  m_meshes.Draw(*mesh, c.m_submesh, 0, 1);
}

void GlPainter::Blit(const CommandBuffer::Command& c) {
  const Texture* source = m_textures.Resolve(c.m_textures[0].Get());
  if (!source) return;
  const GlTargets before = m_targets;
  if (const Texture* to = c.m_textures[1].Get()) SetTargets({.m_colours = {to}});
  m_blitValues.Clear();
  m_blitValues.Set("source", c.m_textures[0]);
  m_blitValues.Set("texel", Vec2{1 / float(source->Width()), 1 / float(source->Height())});
  if (Use(c, &m_blitValues)) m_meshes.DrawProcedural(GL_TRIANGLES, 3);
  if (c.m_textures[1]) SetTargets(before);
}

void GlPainter::Dispatch(const CommandBuffer::Command& c) {
  if (!c.m_shader || c.m_pass < 0 || c.m_pass >= int(c.m_shader->Kernels().size())) return;
  GlProgram& kernel = m_programs.Get(*c.m_shader, c.m_pass, true);
  if (!kernel) return;
  const ShaderValues* values[] = {&m_commandValues, &m_renderer.Globals(), &m_values};
  kernel.Use(values, m_textures, m_storage);
  glDispatchCompute(GLuint(c.m_groups[0]), GLuint(c.m_groups[1]), GLuint(c.m_groups[2]));
  glMemoryBarrier(GL_ALL_BARRIER_BITS);
}

void GlPainter::FreeUnused(uint64_t frame) {
  m_textures.FreeUnused(frame);
  m_meshes.FreeUnused(frame);
  m_storage.FreeUnused();
}

}  // namespace Engine
