#include "engine/log/StackTrace.h"

#include "engine/text/Format.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <unordered_map>
#include <vector>

// libbacktrace is part of g++, and so is its header. As clang doesn't find the header, these are its declarations.
extern "C" {
struct backtrace_state;
using OnError = void (*)(void* data, const char* message, int number);
using OnFunction = int (*)(void* data, uintptr_t pc, const char* file, int line, const char* function);
using OnSymbol = void (*)(void* data, uintptr_t pc, const char* symbol, uintptr_t value, uintptr_t size);
backtrace_state* backtrace_create_state(const char* program, int threaded, OnError, void* data);
int backtrace_pcinfo(backtrace_state*, uintptr_t pc, OnFunction, OnError, void* data);
int backtrace_syminfo(backtrace_state*, uintptr_t pc, OnSymbol, OnError, void* data);
}

namespace Engine {
namespace {

/// Looks up function names in the program's debug information. Only one thread at a time can do so.
class Names {
public:
  /// Returns one line for each function at this address. There are several if functions were inlined. Empty if the
  /// address is unknown.
  const std::string& Lines(const void* frame) {
    std::lock_guard lock(m_lock);
    static auto& known = *new std::unordered_map<const void*, std::string>;  // cached, as most errors occur repeatedly
    const auto [entry, isNew] = known.try_emplace(frame);
    if (isNew) entry->second = LookUp(frame);
    return entry->second;
  }

private:
  std::string LookUp(const void* frame) {
    // A frame is the return address, which is after the call.
    const uintptr_t call = reinterpret_cast<uintptr_t>(frame) - 1;
    std::vector<Function> functions;
    if (!m_state) m_state = backtrace_create_state(nullptr, false, IgnoreError, nullptr);
    backtrace_pcinfo(m_state, call, AddFunction, IgnoreError, &functions);
    if (functions.empty()) functions.emplace_back();
    // The last function contains the others, which were inlined. Its symbol is more detailed than its debug
    // information.
    backtrace_syminfo(m_state, call, SetSymbol, IgnoreError, &functions.back());
    std::string lines;
    for (const Function& function : functions) {
      // The names of the standard library's templates are long and of little use.
      const bool isLibrary = function.m_location.find("/include/c++/") != std::string::npos;
      if (!function.m_name.empty() && !isLibrary) lines += function.m_name + function.m_location + "\n";
    }
    return lines;
  }

  struct Function {
    std::string m_name, m_location;
  };
  static int AddFunction(void* functions, uintptr_t, const char* file, int line, const char* name) {
    if (!name) return 0;
    std::string location;
    if (file) {
      std::string_view path = file;
      while (path.starts_with("../")) path.remove_prefix(3);  // the path is relative to the build folder
      location = Format(" (at {0}:{1})", path, line);
    }
    static_cast<std::vector<Function>*>(functions)->push_back({Readable(name), location});
    return 0;
  }
  static void SetSymbol(void* function, uintptr_t, const char* name, uintptr_t, uintptr_t) {
    if (name) static_cast<Function*>(function)->m_name = Readable(name);
  }
  static std::string Readable(const char* name) {
    const std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(name, nullptr, nullptr, nullptr), std::free);
    return text ? text.get() : name;
  }
  static void IgnoreError(void*, const char*, int) {}

  std::mutex m_lock;
  backtrace_state* m_state = nullptr;
};
constinit Names s_names;

}  // namespace

StackTrace StackTrace::CaptureFrom(const void* returnAddress) {
  void* frames[MaxFrames + 8];
  void** const end = frames + backtrace(frames, std::size(frames));
  void** begin = std::find(frames, end, returnAddress);
  if (begin == end) begin = frames;
  StackTrace stack;
  stack.m_count = std::min(int(end - begin), MaxFrames);
  std::copy_n(begin, stack.m_count, stack.m_frames);
  return stack;
}

size_t StackTrace::Hash() const {
  return std::hash<std::string_view>()({reinterpret_cast<const char*>(m_frames), size_t(m_count) * sizeof m_frames[0]});
}

std::string StackTrace::ToString() const {
  std::string text;
  for (int i = 0; i < m_count; ++i) {
    const std::string& lines = s_names.Lines(m_frames[i]);
    text += lines;
    if (lines.starts_with("main")) break;  // callers of main belong to the system
  }
  return text;
}

void LoadDebugSymbols() { s_names.Lines(__builtin_return_address(0)); }

}  // namespace Engine
