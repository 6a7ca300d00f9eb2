#pragma once
#include "client/game/online/core/OnlineModule.h"

#include <memory>

namespace Zanter {

/// What the services say of a build. `Patch`: there is a newer one, but this one may still play.
enum class VersionStatus { Allowed, Patch, Denied, Over };

/// The last step of signing in: the services say whether this build may still play. The player is signed in exactly
/// while this module runs.
class VersionModule : public OnlineModule {
public:
  explicit VersionModule(OnlineManager& manager);
  ~VersionModule() override;

  /// The last answer; Allowed without one.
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
