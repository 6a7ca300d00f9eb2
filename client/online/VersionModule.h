#pragma once
#include "client/online/OnlineModule.h"

namespace Zanter {

/// The last step of signing in: the services say whether this build may still play.
class VersionModule : public OnlineModule {
public:
  explicit VersionModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Version_Disabled) {}
};

}  // namespace Zanter
