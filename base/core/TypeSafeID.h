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

/// The id that belongs to a name; 0, and an error line, for the few names that have none.
uint32_t IdOfName(std::string_view name);

/// An id made of a name that both ends of a match know: the client needn't be told the ids of the server's objects. T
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

  /// Writes or reads, as the packet does.
  template <class Packet> void Serialize(Packet& packet) { packet.SerializeUInt(m_Value); }

private:
  uint32_t m_Value = InvalidID;
};

}  // namespace Zanter

template <class T> struct std::hash<Zanter::TypeSafeID<T>> {
  size_t operator()(const Zanter::TypeSafeID<T>& id) const { return id.GetHashCode(); }
};
