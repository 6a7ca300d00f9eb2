#include "base/utils/ObjectId.h"

#include "engine/data/Crypto.h"
#include "engine/type/Schema.h"

#include <unistd.h>

#include <array>
#include <stdexcept>

namespace Tessaryn::Utilities {
namespace {

void Put(std::span<uint8_t> bytes, uint32_t number) {
  for (size_t i = bytes.size(); i-- > 0; number >>= 8) bytes[i] = uint8_t(number);
}
uint32_t Take(Engine::Bytes bytes) {
  uint32_t number = 0;
  for (const uint8_t byte : bytes) number = number << 8 | byte;
  return number;
}

void RequireSize(size_t size) {
  if (size < ObjectId::Size) throw std::out_of_range("Byte array must be have at least 12 bytes left.");
}

}  // namespace

void ObjectId::Describe(Engine::Schema<ObjectId>& schema) {
  schema.Fields<&ObjectId::Timestamp, &ObjectId::Machine, &ObjectId::Pid, &ObjectId::Increment>();
}

ObjectId ObjectId::Create(std::chrono::sys_seconds time, uint32_t increment) {
  char name[256] = {};
  gethostname(name, sizeof name - 1);
  const auto digest = Engine::Md5(Engine::BytesOf(name));
  return {int32_t(time.time_since_epoch().count()), Take(Engine::Bytes(digest).first(3)), uint16_t(getpid()),
          increment & 0xFFFFFF};
}

ObjectId ObjectId::Unpack(Engine::Bytes bytes) {
  RequireSize(bytes.size());
  return {int32_t(Take(bytes.first(4))), Take(bytes.subspan(4, 3)), uint16_t(Take(bytes.subspan(7, 2))),
          Take(bytes.subspan(9, 3))};
}

void ObjectId::Pack(std::span<uint8_t> bytes) const {
  RequireSize(bytes.size());
  Put(bytes.first(4), uint32_t(Timestamp));
  Put(bytes.subspan(4, 3), Machine);
  Put(bytes.subspan(7, 2), Pid);
  Put(bytes.subspan(9, 3), Increment);
}

std::string ObjectId::ToString() const {
  std::array<uint8_t, Size> bytes;
  Pack(bytes);
  return Engine::ToHex(bytes);
}

}  // namespace Tessaryn::Utilities
