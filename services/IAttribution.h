#pragma once
#include <map>
#include <string>

namespace Attribution {

using Values = std::map<std::string, std::string>;

/// The service that finds out which campaign an install is owed to. The program may provide the world with one; this
/// one tells nobody.
class ISdk {
public:
  virtual ~ISdk() = default;
  virtual void SetCustomerUserId(const std::string&) {}
  virtual void Configure(const std::string& /*developerKey*/, const std::string& /*applicationId*/, bool /*isDebug*/) {}
  /// Reports the install, or else the launch.
  virtual void Initialize(const std::string& /*developerKey*/) {}
  virtual void SetCollectHardwareId(bool) {}
  virtual void SetDeviceTrackingDisabled(bool) {}
  virtual void StopTracking(bool) {}
  virtual void TrackRichEvent(const std::string& /*name*/, const Values&) {}
};

}  // namespace Attribution
