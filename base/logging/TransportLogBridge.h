#pragma once

namespace Zanter {

/// Forwards the log of the network transport to the category TRANSPORTNETWORKING.
struct TransportLogBridge {
  static void Initialize();
};

}  // namespace Zanter
