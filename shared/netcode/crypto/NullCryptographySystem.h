#pragma once
#include "shared/netcode/crypto/BaseCryptographySystem.h"

namespace Zanter {

/// For unencrypted connections. It accepts every server and leaves packets unchanged.
class NullCryptographySystem : public BaseCryptographySystem {
public:
  bool IsActivated() const override { return true; }
  void SetActivated(bool) override {}
  ZanterResult Init() override { return {}; }
  ZanterResult GenerateKeyAndCreateCypherBlock(Bytes, Bytes, std::string_view, uint32_t) override { return {}; }
  void ShutDown() override {}
  Bytes Encrypt(Bytes message) override { return message; }
  Bytes Decrypt(Bytes packet) override { return packet; }
};

}  // namespace Zanter
