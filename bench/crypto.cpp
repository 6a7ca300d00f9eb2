// Sealing and opening a packet as the connection does: 1024 bytes, a new nonce for each, 8 bytes of header.
#include "engine/data/AesGcm.h"

#include <benchmark/benchmark.h>
#include <cstring>

namespace {

using namespace Engine;

constexpr size_t Packet = 1024;
const Buffer s_key(32, 1), s_header(8, 2), s_message(Packet, 7);

void Seal1k(benchmark::State& state) {
  AesGcm cipher = *AesGcm::Make(s_key);
  Buffer nonce(12), sealed(Packet + AesGcm::TagSize);
  for (uint64_t count = 0; auto _ : state) {
    std::memcpy(nonce.data(), &++count, 8);
    if (!cipher.Seal(nonce, s_header, s_message, sealed)) state.SkipWithError("not sealed");
    benchmark::ClobberMemory();
  }
}
BENCHMARK(Seal1k);

void Open1k(benchmark::State& state) {
  AesGcm cipher = *AesGcm::Make(s_key);
  Buffer nonce(12), sealed(Packet + AesGcm::TagSize), opened(Packet);
  cipher.Seal(nonce, s_header, s_message, sealed);
  for (auto _ : state) {
    if (!cipher.Open(nonce, s_header, sealed, opened)) state.SkipWithError("not opened");
    benchmark::ClobberMemory();
  }
}
BENCHMARK(Open1k);

}  // namespace

BENCHMARK_MAIN();
