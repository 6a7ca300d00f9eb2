#pragma once
#include "base/pools/IndexedPoolHandle.h"
#include "shared/abilities/data/AbilityPoolID.h"

namespace Zanter {

/// What an update of an ability returns, and what the event map tells of its life.
enum class AbilityStatus : int32_t { Pending, Running, Done, Stopped, Failed };

/// How client and server stand to a run of an ability. The client's own begin as ClientPending.
enum class ClientAbilityStatus : int32_t {
  Invalid,
  ServerInitiated,
  ServerStopped,
  ClientPending,
  ClientApproved,
  ClientRejected,
};

/// A primary ability that starts stops the other primary ones. Parallel ones run beside everything.
enum class RunType : int32_t { Primary, Parallel };

enum class AbilityRequestType : int32_t { Invalid, Start, Input, Stop };

/// Names an ability, a state record or parameters in the match's pools.
using AbilityHandle = IndexedPoolHandle<AbilityPoolID>;

}  // namespace Zanter
