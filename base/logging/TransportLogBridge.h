#pragma once

namespace Zanter {

/// Files what the transport has to say under TRANSPORTNETWORKING.
struct TransportLogBridge {
  static void Initialize();
};

}  // namespace Zanter
