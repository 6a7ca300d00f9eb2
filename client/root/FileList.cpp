#include "client/root/FileList.h"

#include <fstream>

namespace Zanter {

std::string FileList::FindMissing(const std::filesystem::path& folder) {
  std::ifstream list(folder / Name);
  std::string file;
  for (std::uintmax_t size = 0; list >> size && std::getline(list >> std::ws, file);) {
    std::error_code error;
    const std::uintmax_t found = std::filesystem::file_size(folder / file, error);
    if (error || found < size) return file;
  }
  return file == Name ? "" : Name;
}

}  // namespace Zanter
