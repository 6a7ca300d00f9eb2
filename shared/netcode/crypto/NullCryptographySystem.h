#pragma once
#include "shared/netcode/crypto/BaseCryptographySystem.h"

namespace Zanter {

/// For connections in the clear: trusts every server, and changes no byte.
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
