#pragma once
#include "engine/geometry/Mesh.h"
#include "engine/math/Colour.h"

#include <filesystem>
#include <functional>
#include <string>

namespace Generator {

using namespace Engine;

/// Where a step puts its files. Names count from the folder of generated content. Throws when one can't be written.
class Output {
public:
  /// Removes what the last run of that step has written.
  Output(const std::filesystem::path& folder, const std::string& step);

  void Write(const std::string& name, std::string_view bytes);
  /// As Meshes/NAME. `fields` go into its JSON file, each after a comma.
  void WriteMesh(const std::string& name, const MeshData& mesh, const char* fields = "");
  /// A square one, as Textures/NAME. y counts upwards.
  void WriteTexture(const std::string& name, int size, const std::function<Colour(int x, int y)>& colourAt,
                    const char* fields = "");
  /// Writes the list of this step's files, by which the build knows that it has run.
  void Finish() const;

private:
  std::filesystem::path m_folder;
  std::string m_listName, m_list;
};

/// Each step defines it. It runs in the step's own folder of the sources.
void Generate(Output& out);

}  // namespace Generator
