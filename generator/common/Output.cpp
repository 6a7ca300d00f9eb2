#include "generator/common/Output.h"

#include "engine/data/Picture.h"

#include <fstream>
#include <stdexcept>

namespace Generator {

Output::Output(const std::filesystem::path& folder, const std::string& step)
    : m_folder(folder), m_listName(step + ".list") {
  std::ifstream list(folder / m_listName);
  for (std::string name; std::getline(list, name);) std::filesystem::remove(folder / name);
  std::filesystem::remove(folder / m_listName);
}

/// Writes the file in place, without the care that the player's files need: if the program crashes, the step's list is
/// missing, so the step runs again.
void Output::Write(const std::string& name, std::string_view bytes) {
  const std::filesystem::path path = m_folder / name;
  std::filesystem::create_directories(path.parent_path());
  if (!(std::ofstream(path, std::ios::binary) << bytes).flush()) throw std::runtime_error(name + " can't be written");
  m_list += name + "\n";
}

void Output::WriteMesh(const std::string& name, const MeshData& mesh, const char* fields) {
  Write("Meshes/" + name + ".json", std::string("{ \"type\": \"Mesh\"") + fields + " }\n");
  Write("Meshes/" + name + ".mesh", TextOf(mesh.Write()));
}

void Output::WriteTexture(const std::string& name, int size, const std::function<Colour(int, int)>& colourAt,
                          const char* fields) {
  Picture picture{size, size, {}};
  for (int y = size - 1; y >= 0; --y) {
    for (int x = 0; x < size; ++x) {
      const Colour c = colourAt(x, y);
      for (const float channel : {c.r, c.g, c.b, c.a})
        picture.m_pixels.push_back(uint8_t(Clamp01(channel) * 255 + 0.5f));
    }
  }
  Write("Textures/" + name + ".json", std::string("{ \"type\": \"Texture\"") + fields + " }\n");
  Write("Textures/" + name + ".png", TextOf(WritePng(picture)));
}

void Output::Finish() const {
  if (!(std::ofstream(m_folder / m_listName) << m_list).flush())
    throw std::runtime_error(m_listName + " can't be written");
}

}  // namespace Generator
