#include "engine/text/Pattern.h"

#include "engine/log/Log.h"
#include "engine/text/Format.h"

#include <re2/re2.h>

namespace Engine {
namespace {

const re2::RE2& Compiled(const std::shared_ptr<const void>& pattern) {
  return *static_cast<const re2::RE2*>(pattern.get());
}

}  // namespace

Pattern::Pattern(std::string_view expression) {
  re2::RE2::Options options;
  options.set_log_errors(false);
  auto compiled = std::make_shared<re2::RE2>(re2::StringPiece(expression.data(), expression.size()), options);
  if (compiled->ok()) {
    m_compiled = std::move(compiled);
  } else {
    Log(LogKind::Error, Format("Invalid regular expression \"{0}\": {1}", expression, compiled->error()));
  }
}

bool Pattern::IsIn(std::string_view text) const {
  return m_compiled && re2::RE2::PartialMatch(re2::StringPiece(text.data(), text.size()), Compiled(m_compiled));
}

std::vector<std::string_view> Pattern::Find(std::string_view text) const {
  if (!m_compiled) return {};
  const re2::RE2& pattern = Compiled(m_compiled);
  std::vector<re2::StringPiece> groups(size_t(pattern.NumberOfCapturingGroups()) + 1);
  const re2::StringPiece whole(text.data(), text.size());
  if (!pattern.Match(whole, 0, text.size(), re2::RE2::UNANCHORED, groups.data(), int(groups.size()))) return {};
  std::vector<std::string_view> found;
  found.reserve(groups.size());
  for (const re2::StringPiece& group : groups) found.emplace_back(group.data(), group.size());
  return found;
}

}  // namespace Engine
