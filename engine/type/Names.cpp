#include "engine/type/Names.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace Engine {
namespace {

/// Returns the position at which the last scope in `name` begins. For "Pair<Zone, Pool<int>", it is that of
/// "Pool<int>".
size_t ScopeBegin(std::string_view name) {
  int depth = 0;
  size_t i = name.size();
  for (; i > 0; --i) {
    const char c = name[i - 1];
    if (c == '>' || c == ')' || c == '}') {
      ++depth;
    } else if (c == '<' || c == '(' || c == '{') {
      if (depth-- == 0) break;
    } else if (depth == 0 && (c == ' ' || c == ',' || c == '*' || c == '&')) {
      break;
    }
  }
  return i;
}

std::string WithoutScopes(std::string_view type) {
  std::string name;
  for (size_t i = 0; i < type.size(); ++i) {
    if (type.substr(i, 2) == "::") {
      name.resize(ScopeBegin(name));
      ++i;
    } else {
      name += type[i];
    }
  }
  return name;
}

}  // namespace

std::string Detail::TypeNameIn(std::string_view prettyFunction) {
  const size_t begin = prettyFunction.find("T = ") + 4;
  return WithoutScopes(prettyFunction.substr(begin, prettyFunction.rfind(']') - begin));
}

std::string ClassName(const std::type_info& type) {
  const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                    std::free);
  return WithoutScopes(name ? name.get() : type.name());
}

}  // namespace Engine
