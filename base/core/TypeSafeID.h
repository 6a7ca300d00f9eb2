#pragma once
#include "base/core/FullName.h"
#include "engine/type/Names.h"

#include <compare>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace Zanter {
using namespace Engine;

/// Returns the CRC-32 of the name. If that is 0, which is no valid id, logs an error.
uint32_t IdOfName(std::string_view name);

/// An id computed from a name that client and server both know, so the server needn't send the ids of its objects. T
/// only keeps ids of different kinds apart.
template <class T> class TypeSafeID {
public:
  static constexpr uint32_t InvalidID = 0;

  TypeSafeID() = default;
  explicit TypeSafeID(std::string_view name) : m_Value(IdOfName(name)) {}

  bool IsValid() const { return m_Value != InvalidID; }
  uint32_t GetHashCode() const { return m_Value; }
  std::string ToString() const { return FullName<T>() + "(" + std::to_string(m_Value) + ")"; }
  auto operator<=>(const TypeSafeID&) const = default;

  /// Writes or reads the id, depending on the direction of the packet.
  template <class Packet> void Serialize(Packet& packet) { packet.SerializeUInt(m_Value); }

private:
  uint32_t m_Value = InvalidID;
};

}  // namespace Zanter

template <class T> struct std::hash<Zanter::TypeSafeID<T>> {
  size_t operator()(const Zanter::TypeSafeID<T>& id) const { return id.GetHashCode(); }
};
