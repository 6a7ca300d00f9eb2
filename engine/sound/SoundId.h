#pragma once
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

/// The id of a sound, a parameter or a switch: the 32-bit FNV-1 hash of its lower-case name, which files, logs and
/// other programs use as well. `constexpr SoundId Jump = "Jump";` is computed at compile time.
class SoundId {
public:
  constexpr SoundId() = default;
  constexpr SoundId(const char* name) : SoundId(std::string_view(name)) {}
  constexpr SoundId(std::string_view name) : m_value(2166136261) {
    for (const char c : name) m_value = m_value * 16777619 ^ uint8_t(c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c);
  }
  SoundId(const std::string& name) : SoundId(std::string_view(name)) {}
  /// Wraps a raw id that was read from a data file.
  static constexpr SoundId Of(uint32_t value) {
    SoundId id;
    id.m_value = value;
    return id;
  }

  constexpr uint32_t Value() const { return m_value; }
  constexpr explicit operator bool() const { return m_value != 0; }
  constexpr auto operator<=>(const SoundId&) const = default;

private:
  uint32_t m_value = 0;
};

}  // namespace Engine
