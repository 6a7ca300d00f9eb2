// Writing and reading the message of message.h.
//   Yardstick   a simple 64-bit bit packer defined here, with ranges that are only known at run time. Results
//               of packers that can't be kept in this folder are noted as ratios to it, from the same run
//   MsgPack     Debian's msgpack-cxx, byte-aligned
#include <benchmark/benchmark.h>
#include <bit>
#include <cmath>
#include <msgpack.hpp>
#include <string_view>
#include "message.h"

namespace {

struct Writer {
  static constexpr bool reading = false;
  uint8_t* out;
  uint64_t scratch = 0;
  int used = 0;

  [[gnu::always_inline]] bool bits(uint64_t& v, int n) {
    scratch |= v << used;
    used += n;
    if (used >= 64) {
      std::memcpy(out, &scratch, 8);
      out += 8;
      used -= 64;
      scratch = used ? v >> (n - used) : 0;
    }
    return true;
  }
  size_t finish(const uint8_t* begin) {
    std::memcpy(out, &scratch, 8);
    return size_t(out - begin) + size_t(used + 7) / 8;
  }
};

struct Reader {
  static constexpr bool reading = true;
  const uint8_t* data;
  int64_t left;  // number of bits that weren't read yet; the buffer has 8 spare bytes after its end
  int64_t at = 0;

  [[gnu::always_inline]] bool bits(uint64_t& v, int n) {
    if ((left -= n) < 0) return false;
    uint64_t word;
    std::memcpy(&word, data + (at >> 3), 8);
    v = word >> (at & 7);
    if ((at & 7) + n > 64) v |= uint64_t(data[(at >> 3) + 8]) << (64 - (at & 7));
    if (n < 64) v &= (uint64_t(1) << n) - 1;
    at += n;
    return true;
  }
};

template <class S> bool integer(S& s, int32_t& v, int32_t lo, int32_t hi) {
  uint64_t u = uint64_t(uint32_t(v - lo));
  if (!s.bits(u, std::bit_width(uint32_t(hi - lo)))) return false;
  if constexpr (S::reading) {
    if (u > uint32_t(hi - lo)) return false;
    v = int32_t(u) + lo;
  }
  return true;
}

template <class S> bool quantised(S& s, float& v, float lo, float hi, float step) {
  const auto top = int32_t(std::ceil((hi - lo) / step));
  int32_t q = S::reading ? 0 : int32_t(std::floor((v - lo) / (hi - lo) * float(top) + 0.5f));
  if (!integer(s, q, 0, top)) return false;
  if constexpr (S::reading) v = lo + float(q) / float(top) * (hi - lo);
  return true;
}

template <class S> bool plain(S& s, auto& v, int n) {
  uint64_t u = 0;
  if constexpr (!S::reading) std::memcpy(&u, &v, sizeof v);
  if (!s.bits(u, n)) return false;
  if constexpr (S::reading) std::memcpy(&v, &u, sizeof v);
  return true;
}

template <class S> bool serialise(S& s, Message& m) {
  for (auto& v : m.flag)
    if (!plain(s, v, 1)) return false;
  for (auto& v : m.tiny)
    if (!integer(s, v, 0, 15)) return false;
  for (auto& v : m.mid)
    if (!integer(s, v, -512, 511)) return false;
  for (auto& v : m.big)
    if (!integer(s, v, 0, 1'000'000)) return false;
  for (auto& v : m.pos)
    if (!quantised(s, v, -256.0f, 256.0f, 0.01f)) return false;
  for (auto& v : m.raw)
    if (!plain(s, v, 32)) return false;
  for (auto& v : m.id)
    if (!plain(s, v, 64)) return false;
  int32_t length = S::reading ? 0 : int32_t(std::strlen(m.name));
  if (!integer(s, length, 0, 15)) return false;
  for (int i = 0; i < length; ++i)
    if (!plain(s, m.name[i], 8)) return false;
  if constexpr (S::reading) m.name[length] = 0;
  for (auto& v : m.blob)
    if (!plain(s, v, 8)) return false;
  return true;
}

void Yardstick_Write(benchmark::State& state) {
  Message m = sampleMessage();
  uint8_t buffer[512];
  size_t size = 0;
  for (auto _ : state) {
    benchmark::DoNotOptimize(&m);
    benchmark::ClobberMemory();
    Writer w{buffer};
    serialise(w, m);
    size = w.finish(buffer);
    benchmark::ClobberMemory();
  }
  state.counters["bytes"] = double(size);
}
BENCHMARK(Yardstick_Write);

void Yardstick_Read(benchmark::State& state) {
  Message m = sampleMessage(), got{};
  uint8_t buffer[512]{};
  Writer w{buffer};
  serialise(w, m);
  const auto size = int64_t(w.finish(buffer));
  for (auto _ : state) {
    benchmark::ClobberMemory();
    Reader r{buffer, size * 8};
    if (!serialise(r, got)) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(&got);
    benchmark::ClobberMemory();
  }
  if (got.id[1] != m.id[1] || got.big[9] != m.big[9] || std::strcmp(got.name, m.name) != 0 ||
      std::fabs(got.pos[19] - m.pos[19]) > 0.006f)
    state.SkipWithError("not the same message");
}
BENCHMARK(Yardstick_Read);

void MsgPack_Write(benchmark::State& state) {
  Message m = sampleMessage();
  msgpack::sbuffer out(1024);
  for (auto _ : state) {
    benchmark::DoNotOptimize(&m);
    benchmark::ClobberMemory();
    out.clear();
    msgpack::packer<msgpack::sbuffer> p(out);
    for (auto v : m.flag) p.pack(v);
    for (auto v : m.tiny) p.pack(v);
    for (auto v : m.mid) p.pack(v);
    for (auto v : m.big) p.pack(v);
    for (auto v : m.pos) p.pack(v);
    for (auto v : m.raw) p.pack(v);
    for (auto v : m.id) p.pack(v);
    p.pack(std::string_view(m.name));
    p.pack_bin(sizeof m.blob).pack_bin_body(reinterpret_cast<const char*>(m.blob), sizeof m.blob);
    benchmark::ClobberMemory();
  }
  state.counters["bytes"] = double(out.size());
}
BENCHMARK(MsgPack_Write);

}  // namespace
