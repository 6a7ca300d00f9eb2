#pragma once
#include <string_view>

namespace Engine::Detail {

/// Calls `each` with the last part of each template argument's name in a __PRETTY_FUNCTION__, such as `m_x` or `One`.
/// g++ writes the arguments as `M = {&A::m_x, A::One}`, clang as `M = <…>`. `parameter` is "M = " here.
template <class F> constexpr void EachTemplateArgument(std::string_view function, std::string_view parameter, F each) {
  const size_t open = function.find(parameter) + parameter.size();
  const std::string_view list = function.substr(open + 1, function.rfind(function[open] == '{' ? '}' : '>') - open - 1);
  int depth = 0;
  size_t name = 0;
  for (size_t i = 0; i < list.size(); ++i) {
    const char c = list[i];
    if (c == '<' || c == '(') ++depth;
    if (c == '>' || c == ')') --depth;
    if (c == ':') name = i + 1;
    if (c != ',' || depth > 0) continue;
    each(list.substr(name, i - name));
    name = i + 2;
  }
  if (!list.empty()) each(list.substr(name));
}

}  // namespace Engine::Detail
