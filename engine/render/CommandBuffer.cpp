#include "engine/render/CommandBuffer.h"

#include "engine/geometry/Mesh.h"
#include "engine/render/Model.h"

#include <algorithm>

namespace Engine {

void CommandBuffer::Begin() {
  m_commands.clear();
  m_transforms.clear();
  m_globals.clear();
  m_temporariesUsed = 0;
}

CommandBuffer::Command& CommandBuffer::Add(Command::Kind kind) {
  m_commands.push_back({.m_kind = kind});
  return m_commands.back();
}

void CommandBuffer::SetTargets(std::initializer_list<Ref<Texture>> colours, Ref<Texture> depth) {
  Command& c = Add(Command::Kind::Targets);
  c.m_count = int(std::min(colours.size(), c.m_textures.size()));
  std::copy_n(colours.begin(), c.m_count, c.m_textures.begin());
  c.m_depth = depth;
}

void CommandBuffer::Clear(Colour colour) { Add(Command::Kind::Clear).m_colour = colour; }

Ref<Texture> CommandBuffer::Temporary(int width, int height, Texture::Format format) {
  if (m_temporariesUsed == m_temporaries.size()) m_temporaries.emplace_back();
  auto& texture = m_temporaries[m_temporariesUsed++];
  if (!texture || texture->GetFormat() != format) texture = std::make_unique<Texture>(width, height, format);
  texture->Resize(width, height);
  return texture.get();
}

void CommandBuffer::Draw(const Mesh& mesh, int submesh, const Material& material, int pass, const Mat4& transform) {
  DrawInstanced(mesh, submesh, material, pass, {&transform, 1});
}

void CommandBuffer::Draw(const Model& model, int submesh, const Material& material, int pass) {
  Command& c = Add(Command::Kind::DrawModel);
  c.m_model = &model;
  c.m_material = &material;
  c.m_submesh = submesh;
  c.m_pass = pass;
}

void CommandBuffer::DrawInstanced(const Mesh& mesh, int submesh, const Material& material, int pass,
                                  std::span<const Mat4> transforms) {
  Command& c = Add(Command::Kind::Draw);
  c.m_mesh = &mesh;
  c.m_material = &material;
  c.m_submesh = submesh;
  c.m_pass = pass;
  c.m_first = m_transforms.size();
  c.m_count = int(transforms.size());
  m_transforms.insert(m_transforms.end(), transforms.begin(), transforms.end());
}

void CommandBuffer::Dispatch(const Shader& shader, int kernel, int x, int y, int z) {
  Command& c = Add(Command::Kind::Dispatch);
  c.m_shader = &shader;
  c.m_pass = kernel;
  c.m_groups = {x, y, z};
}

void CommandBuffer::SetGlobal(NameId name, const ShaderValue& value) {
  Add(Command::Kind::Global).m_first = m_globals.size();
  m_globals.emplace_back(name, value);
}

void CommandBuffer::Blit(Ref<Texture> source, Ref<Texture> to, const Material& material, int pass) {
  Command& c = Add(Command::Kind::Blit);
  c.m_textures = {source, to};
  c.m_material = &material;
  c.m_pass = pass;
}

void CommandBuffer::Copy(Ref<Texture> source, Ref<Texture> to) { Blit(source, to, m_copy, 0); }

int CommandBuffer::CountDraws() const {
  return int(std::ranges::count_if(m_commands, [](const Command& c) { return bool(c.m_mesh) || bool(c.m_model); }));
}

}  // namespace Engine
