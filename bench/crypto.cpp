// Encrypts and decrypts a packet of 1024 bytes, with the cipher alone and with everything that a connection does.
#include "shared/netcode/crypto/AesGcmBlockCypher.h"

#include <benchmark/benchmark.h>
#include <cstring>

namespace {

using namespace Engine;

constexpr size_t Packet = 1024;
const Buffer s_key(32, 1), s_header(16, 2), s_message(Packet, 7);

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

void EncryptPacket1k(benchmark::State& state) {
  Zanter::AesGcmBlockCypher cypher;
  if (cypher.Init(s_key, 1).IsFailed()) state.SkipWithError("no cypher");
  Buffer packet;
  for (auto _ : state) {
    if (cypher.Encrypt(s_message, packet).IsFailed()) state.SkipWithError("not encrypted");
    benchmark::ClobberMemory();
  }
}
BENCHMARK(EncryptPacket1k);

void DecryptPacket1k(benchmark::State& state) {
  Zanter::AesGcmBlockCypher cypher;
  Buffer packet, message;
  if (cypher.Init(s_key, 1).IsFailed() || cypher.Encrypt(s_message, packet).IsFailed())
    state.SkipWithError("no packet");
  for (auto _ : state) {
    if (cypher.Decrypt(packet, message).IsFailed()) state.SkipWithError("not decrypted");
    benchmark::ClobberMemory();
  }
}
BENCHMARK(DecryptPacket1k);

}  // namespace

BENCHMARK_MAIN();
