#pragma once
#include <atomic>
#include <typeinfo>

namespace Engine {

/// Measures the time from its creation to the end of the block, for the profiler: `const ProfileScope
/// scope("Pawn.Tick");`. While the profiler is off, it costs only one comparison.
class ProfileScope {
public:
  /// `name` must be a string literal, as it is used until the program ends.
  explicit ProfileScope(const char* name) : ProfileScope(name, s_sink.load(std::memory_order_relaxed)) {}
  /// Measures a call of an object. The scope has the name of the object's class.
  template <class T> static ProfileScope OfClass(const T& object) {
    const Sink sink = s_sink.load(std::memory_order_relaxed);
    return {sink ? NameOf(typeid(object)) : nullptr, sink};
  }
  ProfileScope(const ProfileScope&) = delete;
  ~ProfileScope() {
    if (m_sink) [[unlikely]]
      m_sink(m_name, false);
  }

  using Sink = void (*)(const char* name, bool begins);
  /// Set by the profiler. Called on the scope's thread at the beginning and end of each scope. Scopes that are open
  /// when the profiler stops still call it at their end.
  static inline std::atomic<Sink> s_sink = nullptr;

private:
  ProfileScope(const char* name, Sink sink) : m_name(name), m_sink(sink) {
    if (m_sink) [[unlikely]]
      m_sink(m_name, true);
  }
  /// Returns the name of a class, which exists until the program ends.
  static const char* NameOf(const std::type_info& type);

  const char* m_name;
  Sink m_sink;
};

}  // namespace Engine
