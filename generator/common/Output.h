#pragma once
#include "engine/geometry/Mesh.h"
#include "engine/math/Colour.h"

#include <filesystem>
#include <functional>
#include <string>

namespace Generator {

using namespace Engine;

/// Writes the files of one generator step. Names are relative to the folder of generated content. Throws if a file
/// can't be written.
class Output {
public:
  /// Removes the files that the step wrote the last time.
  Output(const std::filesystem::path& folder, const std::string& step);

  void Write(const std::string& name, std::string_view bytes);
  /// Writes Meshes/NAME. `fields` are additional members of its JSON file, each preceded by a comma.
  void WriteMesh(const std::string& name, const MeshData& mesh, const char* fields = "");
  /// Writes a square texture as Textures/NAME. The y axis points up.
  void WriteTexture(const std::string& name, int size, const std::function<Colour(int x, int y)>& colourAt,
                    const char* fields = "");
  /// Writes the list of this step's files. The build uses it to find out whether the step has run.
  void Finish() const;

private:
  std::filesystem::path m_folder;
  std::string m_listName, m_list;
};

/// Each step defines this function. It runs in the step's source folder.
void Generate(Output& out);

}  // namespace Generator
