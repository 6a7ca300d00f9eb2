// The message with 100 fields with which all packers are measured: about 170 bytes when bit-packed.
#pragma once
#include <cstdint>
#include <cstring>

struct Message {
  bool flag[20];     // 1 bit each
  int32_t tiny[20];  // 0 .. 15
  int32_t mid[20];   // -512 .. 511
  int32_t big[10];   // 0 .. 1'000'000
  float pos[20];     // -256 .. 256 in steps of 0.01
  float raw[6];      // 32 bits each
  uint64_t id[2];    // 64 bits each
  char name[16];     // at most 15 characters and a zero
  uint8_t blob[16];  // plain bytes
};

inline Message sampleMessage(uint32_t seed = 1) {
  Message m{};
  auto next = [&seed] { return seed = seed * 1664525u + 1013904223u, seed >> 8; };
  for (auto& v : m.flag) v = next() & 1;
  for (auto& v : m.tiny) v = int32_t(next() % 16);
  for (auto& v : m.mid) v = int32_t(next() % 1024) - 512;
  for (auto& v : m.big) v = int32_t(next() % 1'000'001);
  for (auto& v : m.pos) v = float(next() % 51200) * 0.01f - 256.0f;
  for (auto& v : m.raw) v = float(next()) * 0.37f;
  for (auto& v : m.id) v = next(), v = v << 32 | next();
  std::memcpy(m.name, "player_0042", 12);
  for (auto& v : m.blob) v = uint8_t(next());
  return m;
}
