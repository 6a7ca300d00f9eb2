#pragma once
#include "client/game/online/core/OnlineModule.h"

#include <memory>

namespace Zanter {

/// The services' verdict on a build. `Patch` means that a newer build exists, but this one may still play.
enum class VersionStatus { Allowed, Patch, Denied, Over };

/// Runs the last step of signing in: asks the services whether this build may still play. The player counts as signed
/// in exactly while this module runs.
class VersionModule : public OnlineModule {
public:
  explicit VersionModule(OnlineManager& manager);
  ~VersionModule() override;

  /// Returns the services' last verdict, or Allowed if there is none yet.
  Zanter::VersionStatus VersionStatus() const { return m_VersionStatus; }

private:
  class VersionRequest_Check;

  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
  void Cleanup() override;

  Zanter::VersionStatus m_VersionStatus = VersionStatus::Allowed;
  std::unique_ptr<VersionRequest_Check> m_VersionCheckRequest;
};

}  // namespace Zanter
