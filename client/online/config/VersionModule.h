#pragma once
#include "client/online/core/OnlineModule.h"

#include <memory>

namespace Zanter {

/// The last step of signing in: the services say whether this build may still play. The player is signed in exactly
/// while this module runs.
class VersionModule : public OnlineModule {
public:
  explicit VersionModule(OnlineManager& manager);
  ~VersionModule() override;

private:
  class VersionRequest_Check;

  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
  void Cleanup() override;

  std::unique_ptr<VersionRequest_Check> m_VersionCheckRequest;
};

}  // namespace Zanter
