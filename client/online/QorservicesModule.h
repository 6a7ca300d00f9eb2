#pragma once
#include "client/online/OnlineModule.h"

namespace Zanter {

/// Signs the player in to the online services.
class QorservicesModule : public OnlineModule {
public:
  explicit QorservicesModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Qorservices_Disabled) {}

private:
  // There are no services to sign in to yet.
  Transition UpdateInit(float) override { return NotInitialized(Code::Module_Qorservices_InitSessionCreationFailed); }
};

}  // namespace Zanter
