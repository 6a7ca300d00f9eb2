#include "base/results/ZanterResult.h"

#include <algorithm>

namespace Zanter {

struct ZanterResult::Entry {
  Code m_code;
  int32_t m_line;
  void (*m_log)(Logs::Cat, std::string_view);
};

const ZanterResult::Entry* ZanterResult::Find(Code code) {
  static constexpr Entry ms_TevraDescriptions[] = {
#define CODE(name, value, line) {Code::name, line, &ZanterResult::name},
#include "base/results/ResultCodes.def"
#undef CODE
  };
  const auto* found = std::ranges::lower_bound(ms_TevraDescriptions, code, {}, &Entry::m_code);
  return found != std::end(ms_TevraDescriptions) && found->m_code == code ? found : nullptr;
}

int32_t ZanterResult::GetTevraId(Code code) {
  const Entry* entry = Find(code);
  return entry ? entry->m_line : -1;
}

std::string ZanterResult::ToString() const {
  return m_description.empty() ? Format("{0}", Id()) : Format("{0}, {1}", Id(), m_description);
}

void ZanterResult::LogErrorText(Logs::Cat category, std::string text) const {
  text += Format(" - Code: {0}, {1}", Id(), m_resultCode);
  if (!m_description.empty()) text += " \"" + m_description + "\"";
  const Entry* entry = Find(m_resultCode);
  (entry ? entry->m_log : &UnknownResultCode)(category, text);
}

// The assembler statement after the call stops the compiler from replacing the call by a jump, which would leave no
// stack frame, and from merging the functions.
#define CODE(name, value, line)                                                          \
  [[gnu::noinline]] void ZanterResult::name(Logs::Cat category, std::string_view text) { \
    Logs::LogError(category, text);                                                      \
    asm volatile("" ::"i"(value));                                                       \
  }
#include "base/results/ResultCodes.def"
CODE(UnknownResultCode, -1, -1)
#undef CODE

}  // namespace Zanter
