#pragma once
#include "base/math/FloatRollingAverage.h"
#include "shared/netcode/crypto/BaseCryptographySystem.h"
#include "shared/netcode/messages/session/PingMessageData.h"

#include <memory>

namespace Zanter {

/// A connection that the server has accepted or is about to accept.
struct ConnectionInfo {
  explicit ConnectionInfo(std::unique_ptr<BaseCryptographySystem> cryptoSystem);

  std::unique_ptr<BaseCryptographySystem> m_cryptoSystem;
  FloatRollingAverage m_AveragePingInMillis;
  PingMessageData m_LastReivedPingPayload;  // the server's last ping until it is answered
  double m_LastPingTime = 0;

  bool IsCryptographyEnabled() const { return m_cryptoSystem->IsActivated(); }
};

}  // namespace Zanter
