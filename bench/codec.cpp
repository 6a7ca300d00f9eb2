// The message of bench/peers/message.h in our own wire format, beside bench/peers/pack.cpp.
#include "bench/peers/message.h"
#include "client/netcode/ZanterMessageData.h"

#include <benchmark/benchmark.h>

#include <cmath>

using namespace Zanter;

namespace {

struct HundredFields : Zanter::Message<HundredFields> {
  ::Message m = sampleMessage();

  template <class Packet> void SerializeInternal(Packet& packet) {
    static constexpr CompressorInt tiny{0, 15}, mid{-512, 511}, big{0, 1'000'000}, length{0, 15};
    static constexpr CompressorFloat pos{-256, 256, 0.01f};
    for (bool* v = m.flag; v < m.flag + 20; v += 5) packet.SerializeBools(v[0], v[1], v[2], v[3], v[4]);
    All(m.tiny, [&](auto&... v) { packet.SerializeInts(tiny, v...); });
    All(m.mid, [&](auto&... v) { packet.SerializeInts(mid, v...); });
    All(m.big, [&](auto&... v) { packet.SerializeInts(big, v...); });
    All(m.pos, [&](auto&... v) { Values(packet, pos, v...); });
    Plain(packet, m.raw);
    Plain(packet, m.id);
    auto size = int32_t(Packet::IsWriter ? std::strlen(m.name) : 0);
    packet.SerializeCount(size, length);
    Text(packet, m.name, size_t(size));
    Plain(packet, m.blob);
  }

  /// Hands over all elements of an array at once.
  template <class T, size_t N, class F> static void All(T (&array)[N], F f) {
    [&]<size_t... I>(std::index_sequence<I...>) { f(array[I]...); }
    (std::make_index_sequence<N>());
  }
  template <class... T> static void Values(ZanterPacketWriter& packet, const CompressorFloat& range, T&... values) {
    WriteValues(packet, range, values...);
  }
  template <class... T> static void Values(ZanterPacketReader& packet, const CompressorFloat& range, T&... values) {
    if (!ReadValues(packet, range, values...)) packet.SetOverrun();
  }
  template <class T> static void Plain(ZanterPacketWriter& packet, T& field) {
    for (size_t i = 0; i < sizeof(T); i += 8) {
      uint64_t eight;
      std::memcpy(&eight, reinterpret_cast<char*>(&field) + i, 8);
      packet.Put(64, eight);
    }
  }
  template <class T> static void Plain(ZanterPacketReader& packet, T& field) {
    for (size_t i = 0; i < sizeof(T); i += 8) {
      const uint64_t eight = packet.Take(64);
      std::memcpy(reinterpret_cast<char*>(&field) + i, &eight, 8);
    }
  }
  static void Text(ZanterPacketWriter& packet, char* text, size_t size) {
    packet.WriteBytes({reinterpret_cast<uint8_t*>(text), size});
  }
  static void Text(ZanterPacketReader& packet, char* text, size_t size) {
    packet.ReadBytes({reinterpret_cast<uint8_t*>(text), size});
    text[size] = 0;
  }
};

void HundredFields_Write(benchmark::State& state) {
  HundredFields message;
  ZanterPacketWriter packet(250);
  for (auto _ : state) {
    benchmark::DoNotOptimize(&message);
    benchmark::ClobberMemory();
    packet.Clear();
    message.SerializeInternal(packet);
    benchmark::ClobberMemory();
  }
  state.counters["bytes"] = packet.PackedBytes();
}
BENCHMARK(HundredFields_Write);

void HundredFields_Read(benchmark::State& state) {
  HundredFields sent, got;
  ZanterPacketWriter writer(250);
  ZanterPacketReader reader(250);
  Buffer frame;
  sent.Write(frame, writer);
  reader.Unpack(frame);
  got.m = {};
  for (auto _ : state) {
    benchmark::ClobberMemory();
    reader.SetReadPos(0);
    got.SerializeInternal(reader);
    if (reader.HasOverrun()) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(&got);
    benchmark::ClobberMemory();
  }
  const ::Message &a = sent.m, &b = got.m;
  const bool isSame = a.id[1] == b.id[1] && a.big[9] == b.big[9] && !std::strcmp(a.name, b.name) &&
                      std::abs(a.pos[19] - b.pos[19]) < 0.006f && !std::memcmp(a.blob, b.blob, sizeof a.blob) &&
                      !std::memcmp(a.tiny, b.tiny, sizeof a.tiny);
  if (!isSame) state.SkipWithError("not the same message");
}
BENCHMARK(HundredFields_Read);

}  // namespace

BENCHMARK_MAIN();
