// Encrypts and decrypts a packet of 1024 bytes with AES-256-GCM (12-byte nonce, 16-byte tag, 8 bytes of header
// authenticated).
#include <benchmark/benchmark.h>
#include <openssl/evp.h>
#include <cstring>

namespace {

constexpr int packet = 1024;
const unsigned char key[32] = {1, 2, 3}, header[8] = {4, 5, 6};

bool seal(EVP_CIPHER_CTX* c, const unsigned char* nonce, const unsigned char* in, unsigned char* out) {
  int n = 0;
  return EVP_EncryptInit_ex(c, nullptr, nullptr, nullptr, nonce) && EVP_EncryptUpdate(c, nullptr, &n, header, 8) &&
         EVP_EncryptUpdate(c, out, &n, in, packet) && EVP_EncryptFinal_ex(c, out + n, &n) &&
         EVP_CIPHER_CTX_ctrl(c, EVP_CTRL_GCM_GET_TAG, 16, out + packet);
}

bool open(EVP_CIPHER_CTX* c, const unsigned char* nonce, unsigned char* in, unsigned char* out) {
  int n = 0;
  return EVP_DecryptInit_ex(c, nullptr, nullptr, nullptr, nonce) && EVP_DecryptUpdate(c, nullptr, &n, header, 8) &&
         EVP_DecryptUpdate(c, out, &n, in, packet) && EVP_CIPHER_CTX_ctrl(c, EVP_CTRL_GCM_SET_TAG, 16, in + packet) &&
         EVP_DecryptFinal_ex(c, out + n, &n) > 0;
}

void OpenSSL_Seal1k(benchmark::State& state) {
  EVP_CIPHER_CTX* c = EVP_CIPHER_CTX_new();
  EVP_EncryptInit_ex(c, EVP_aes_256_gcm(), nullptr, key, nullptr);
  unsigned char in[packet] = {7}, out[packet + 16], nonce[12] = {};
  for (uint64_t sequence = 0; auto _ : state) {
    std::memcpy(nonce, &++sequence, 8);
    if (!seal(c, nonce, in, out)) state.SkipWithError("not sealed");
    benchmark::ClobberMemory();
  }
  EVP_CIPHER_CTX_free(c);
}
BENCHMARK(OpenSSL_Seal1k);

void OpenSSL_Open1k(benchmark::State& state) {
  EVP_CIPHER_CTX *e = EVP_CIPHER_CTX_new(), *d = EVP_CIPHER_CTX_new();
  EVP_EncryptInit_ex(e, EVP_aes_256_gcm(), nullptr, key, nullptr);
  EVP_DecryptInit_ex(d, EVP_aes_256_gcm(), nullptr, key, nullptr);
  unsigned char in[packet] = {7}, sealed[packet + 16], out[packet], nonce[12] = {9};
  seal(e, nonce, in, sealed);
  for (auto _ : state) {
    if (!open(d, nonce, sealed, out)) state.SkipWithError("not opened");
    benchmark::ClobberMemory();
  }
  EVP_CIPHER_CTX_free(e);
  EVP_CIPHER_CTX_free(d);
}
BENCHMARK(OpenSSL_Open1k);

// The same with a new context and key for every packet.
void OpenSSL_Seal1k_NewContext(benchmark::State& state) {
  unsigned char in[packet] = {7}, out[packet + 16], nonce[12] = {};
  for (uint64_t sequence = 0; auto _ : state) {
    std::memcpy(nonce, &++sequence, 8);
    EVP_CIPHER_CTX* c = EVP_CIPHER_CTX_new();
    EVP_EncryptInit_ex(c, EVP_aes_256_gcm(), nullptr, key, nullptr);
    if (!seal(c, nonce, in, out)) state.SkipWithError("not sealed");
    EVP_CIPHER_CTX_free(c);
  }
}
BENCHMARK(OpenSSL_Seal1k_NewContext);

}  // namespace
