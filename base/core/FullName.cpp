#include "base/core/FullName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <string_view>

namespace Zanter {

std::string FullName(const std::type_info& type) {
  const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                        std::free);
  std::string name = readable ? readable.get() : type.name();
  for (const std::string_view scope : {"Zanter::", "(anonymous namespace)::"}) {
    for (size_t at = 0; (at = name.find(scope, at)) != name.npos;) name.erase(at, scope.size());
  }
  return name;
}

}  // namespace Zanter
