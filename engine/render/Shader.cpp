#include "engine/render/Shader.h"

#include <algorithm>
#include <sstream>

namespace Engine {
namespace {

int Find(const std::vector<Shader::Pass>& passes, std::string_view name) {
  const auto found = std::ranges::find(passes, name, &Shader::Pass::m_name);
  return found == passes.end() ? -1 : int(found - passes.begin());
}

}  // namespace

Shader::Shader(std::string name, std::string_view source) : m_name(std::move(name)) {
  // Text before the first section is part of all sections, and text at the beginning of a pass is part of its shaders.
  std::string shared = "#line 1\n", sharedInPass;
  std::string* to = &shared;
  std::istringstream lines{std::string(source)};
  int number = 1;  // number of the next line, so that the compiler's errors refer to lines of the file
  for (std::string line; std::getline(lines, line);) {
    const std::string mark = "#line " + std::to_string(++number) + '\n';
    std::istringstream words(line);
    std::string section, word;
    words >> section;
    if (section == "#pass" || section == "#kernel") {
      const bool isKernel = section == "#kernel";
      Pass& pass = (isKernel ? m_kernels : m_passes).emplace_back();
      words >> pass.m_name;
      while (words >> word) {
        pass.m_isFullscreen |= word == "fullscreen";
        pass.m_isSky |= word == "sky";
        pass.m_testsGreater |= word == "depthGreater";
        pass.m_ignoresDepth |= word == "noDepthTest";
        pass.m_cullsFront |= word == "cullFront";
      }
      pass.m_isFullscreen |= pass.m_isSky;
      to = isKernel ? &pass.m_fragment : &sharedInPass;
      *to = isKernel ? shared + mark : mark;
    } else if ((section == "#vertex" || section == "#fragment") && !m_passes.empty()) {
      to = section == "#vertex" ? &m_passes.back().m_vertex : &m_passes.back().m_fragment;
      *to = shared + sharedInPass + mark;
    } else {
      *to += line + '\n';
    }
  }
}

int Shader::FindPass(std::string_view name) const { return Find(m_passes, name); }
int Shader::FindKernel(std::string_view name) const { return Find(m_kernels, name); }

}  // namespace Engine
