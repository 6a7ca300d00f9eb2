#pragma once
#include "engine/data/Bytes.h"
#include "engine/object/Object.h"

#include <chrono>
#include <string>

namespace Tessaryn::Utilities {

/// An id that machines can create independently of each other. It has the layout of a BSON object id: 12 bytes, each
/// part in big-endian order.
struct ObjectId {
  static constexpr size_t Size = 12;

  int32_t Timestamp = 0;  // seconds since 1970
  uint32_t Machine = 0;   // 24 bits
  uint16_t Pid = 0;
  uint32_t Increment = 0;  // 24 bits

  static const ObjectId Empty;

  /// Creates an id that contains this machine and process.
  static ObjectId Create(std::chrono::sys_seconds time, uint32_t increment);
  /// Unpack and Pack throw if there are fewer than 12 bytes.
  static ObjectId Unpack(Engine::Bytes bytes);
  void Pack(std::span<uint8_t> bytes) const;

  bool IsValid() const { return *this != Empty; }
  std::chrono::sys_seconds CreationTime() const { return std::chrono::sys_seconds(std::chrono::seconds(Timestamp)); }
  /// Returns the id as 24 hexadecimal digits.
  std::string ToString() const;

  static void Describe(Engine::Schema<ObjectId>& schema);
  bool operator==(const ObjectId&) const = default;
};

inline constexpr ObjectId ObjectId::Empty{};

}  // namespace Tessaryn::Utilities
