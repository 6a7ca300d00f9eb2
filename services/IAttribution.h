#pragma once
#include <map>
#include <string>

namespace Attribution {

using Values = std::map<std::string, std::string>;

/// A service that determines which marketing campaign led to an installation. The program can provide an
/// implementation to the world. This default implementation does nothing.
class ISdk {
public:
  virtual ~ISdk() = default;
  virtual void SetCustomerUserId(const std::string&) {}
  virtual void Configure(const std::string& /*developerKey*/, const std::string& /*applicationId*/, bool /*isDebug*/) {}
  /// Reports the installation on the first start, and a launch on later starts.
  virtual void Initialize(const std::string& /*developerKey*/) {}
  virtual void SetCollectHardwareId(bool) {}
  virtual void SetDeviceTrackingDisabled(bool) {}
  virtual void StopTracking(bool) {}
  virtual void TrackRichEvent(const std::string& /*name*/, const Values&) {}
};

}  // namespace Attribution
