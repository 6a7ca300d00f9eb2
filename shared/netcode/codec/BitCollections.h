#pragma once
#include "engine/log/Log.h"
#include "engine/type/Names.h"
#include "shared/netcode/codec/BitPacker.h"

#include <concepts>

namespace YrvoBandwidthOptimizer::BitPacking {

/// Requirements for the elements of lists in a stream.
template <class T>
concept IBitSerializable = std::default_initializable<T> && requires(T element, BitPacker& packer) {
  element.Serialize(packer);
  element.Deserialize(packer);
};

/// Writes a whole list. Lists begin with a bit that says how their length is written; ReadAll reads both forms.
template <IBitSerializable T> void WriteAll(BitPacker& packer, std::span<T> list) {
  packer.WriteBool(false);
  packer.WriteUInt(uint32_t(list.size()));
  for (T& element : list) element.Serialize(packer);
}

/// Writes as many elements as fit into a stream of `maxTotalBytes`, but at most 255. Skips elements larger than
/// `maxIndividualBytes`. Returns the number of written elements.
template <IBitSerializable T>
int WriteAllToSize(BitPacker& packer, int maxTotalBytes, int maxIndividualBytes, std::span<T> list) {
  packer.WriteBool(true);
  const int countAt = packer.WritePos();
  packer.WriteByte(0);
  int count = 0;
  for (T& element : list) {
    if (count == 255) break;
    const int bitsBefore = packer.WritePos(), bytesBefore = packer.PackedBytes();
    element.Serialize(packer);
    const bool isTooLarge = packer.PackedBytes() - bytesBefore > maxIndividualBytes;
    const bool isFull = packer.PackedBytes() > maxTotalBytes - 1;  // the stop bit may need a byte
#ifndef RETAIL
    if (isTooLarge)
      Log(LogKind::Warning,
          "Skipping " + TypeName<T>() + " (" + std::to_string(packer.PackedBytes() - bytesBefore) + "B)");
#endif
    if (isTooLarge || isFull) packer.RewindTo(bitsBefore);
    if (isTooLarge) continue;
    if (isFull) break;
    ++count;
  }
  packer.Insert(countAt, 8, uint32_t(count));
  return count;
}

template <IBitSerializable T> std::vector<T> ReadAll(BitPacker& packer) {
  size_t count = packer.ReadBool() ? packer.ReadByte() : packer.ReadUInt();
  if (count > packer.BitsLeft()) packer.SetOverrun();
  std::vector<T> list;
  while (count-- > 0 && !packer.HasOverrun()) list.emplace_back().Deserialize(packer);
  return list;
}

/// Reads a list into existing elements and returns their number. If the list is longer than `list`, reads nothing, sets
/// the overrun flag and returns 0.
template <IBitSerializable T> int ReadAllNonAlloc(BitPacker& packer, std::span<T> list) {
  const size_t count = packer.ReadBool() ? packer.ReadByte() : packer.ReadUInt();
  if (count > list.size()) {
    packer.SetOverrun();
    return 0;
  }
  for (T& element : list.first(count)) element.Deserialize(packer);
  return int(count);
}

}  // namespace YrvoBandwidthOptimizer::BitPacking
