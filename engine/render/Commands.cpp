#include "engine/render/Commands.h"

#include "engine/geometry/Mesh.h"
#include "engine/render/Model.h"

#include <algorithm>

namespace Engine {

void Commands::Begin() {
  m_commands.clear();
  m_places.clear();
  m_globals.clear();
  m_temporariesUsed = 0;
}

Commands::Command& Commands::Add(Command::Kind kind) {
  m_commands.push_back({.m_kind = kind});
  return m_commands.back();
}

void Commands::SetTargets(std::initializer_list<Ref<Texture>> colours, Ref<Texture> depth) {
  Command& c = Add(Command::Kind::Targets);
  c.m_count = int(std::min(colours.size(), c.m_textures.size()));
  std::copy_n(colours.begin(), c.m_count, c.m_textures.begin());
  c.m_depth = depth;
}

void Commands::Fill(Colour colour) { Add(Command::Kind::Fill).m_colour = colour; }

Ref<Texture> Commands::Temporary(int width, int height, Texture::Format format) {
  if (m_temporariesUsed == m_temporaries.size()) m_temporaries.emplace_back();
  auto& place = m_temporaries[m_temporariesUsed++];
  if (!place || place->GetFormat() != format) place = std::make_unique<Texture>(width, height, format);
  place->Resize(width, height);
  return place.get();
}

void Commands::Draw(const Mesh& mesh, int part, const Material& material, int pass, const Mat4& place) {
  DrawInstanced(mesh, part, material, pass, {&place, 1});
}

void Commands::Draw(const Model& model, int part, const Material& material, int pass) {
  Command& c = Add(Command::Kind::DrawModel);
  c.m_model = &model;
  c.m_material = &material;
  c.m_part = part;
  c.m_pass = pass;
}

void Commands::DrawInstanced(const Mesh& mesh, int part, const Material& material, int pass,
                             std::span<const Mat4> places) {
  Command& c = Add(Command::Kind::Draw);
  c.m_mesh = &mesh;
  c.m_material = &material;
  c.m_part = part;
  c.m_pass = pass;
  c.m_first = m_places.size();
  c.m_count = int(places.size());
  m_places.insert(m_places.end(), places.begin(), places.end());
}

void Commands::Dispatch(const Shader& shader, int kernel, int x, int y, int z) {
  Command& c = Add(Command::Kind::Dispatch);
  c.m_shader = &shader;
  c.m_pass = kernel;
  c.m_groups = {x, y, z};
}

void Commands::SetGlobal(NameId name, const ShaderValue& value) {
  Add(Command::Kind::Global).m_first = m_globals.size();
  m_globals.emplace_back(name, value);
}

void Commands::Blit(Ref<Texture> source, Ref<Texture> to, const Material& material, int pass) {
  Command& c = Add(Command::Kind::Blit);
  c.m_textures = {source, to};
  c.m_material = &material;
  c.m_pass = pass;
}

void Commands::Copy(Ref<Texture> source, Ref<Texture> to) { Blit(source, to, m_copy, 0); }

int Commands::CountDraws() const {
  return int(std::ranges::count_if(m_commands, [](const Command& c) { return bool(c.m_mesh) || bool(c.m_model); }));
}

}  // namespace Engine
