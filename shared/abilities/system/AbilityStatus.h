#pragma once
#include "base/pools/IndexedPoolHandle.h"
#include "shared/abilities/data/AbilityPoolID.h"

namespace Zanter {

/// The result of an ability's update. Listeners of AbilityEventMap receive it as well.
enum class AbilityStatus : int32_t { Pending, Running, Done, Stopped, Failed };

/// Whether client and server agree on a run of an ability. Runs that the client starts itself begin as ClientPending.
enum class ClientAbilityStatus : int32_t {
  Invalid,
  ServerInitiated,
  ServerStopped,
  ClientPending,
  ClientApproved,
  ClientRejected,
};

/// Starting a primary ability stops all other primary ones. Parallel abilities run at the same time as any others.
enum class RunType : int32_t { Primary, Parallel };

enum class AbilityRequestType : int32_t { Invalid, Start, Input, Stop };

/// Identifies an ability, a state record or parameters in the match's pools.
using AbilityHandle = IndexedPoolHandle<AbilityPoolID>;

}  // namespace Zanter
