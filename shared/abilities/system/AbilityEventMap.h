#pragma once
#include "engine/event/Event.h"
#include "shared/abilities/data/AbilityTags.h"
#include "shared/abilities/system/AbilityStatus.h"

#include <vector>

namespace Zanter {
using namespace Engine;

class AbilityLaunchTable;
class BaseAbilityData;

/// Everything that can happen to an ability: the values of AbilityStatus, those of ClientAbilityStatus, and locking.
enum class AbilityEventType : int32_t {
  Pending,
  Running,
  Done,
  Stopped,
  Failed,
  Invalid,
  FirstClientType = Invalid,
  ServerInitiated,
  ServerStopped,
  ClientPending,
  ClientApproved,
  ClientRejected,
  AbilityLocked,
  AbilityUnlocked,
};

struct AbilityEventMapEntry {
  const BaseAbilityData* m_AbilityData = nullptr;
  Event<AbilityStatus> m_StatusCallback;
  Event<AbilityEventType> m_EventCallback;
  Event<int32_t, int32_t> m_AbilitySubStateCallback;  // previous and next sub-state, numbered by the kind of ability
};

/// Lets the HUD, game modes and tutorials subscribe to what the abilities of one pawn do. Only abilities in the pawn's
/// launch table are known; subscriptions and events for others are ignored.
class AbilityEventMap {
public:
  using StatusCallback = Callback<void(AbilityStatus)>;
  using EventCallback = Callback<void(AbilityEventType)>;
  using SubStateCallback = Callback<void(int32_t previous, int32_t next)>;

  void Initialize(const AbilityLaunchTable* table);

  void RegisterAbilityStatusCallback(const BaseAbilityData* data, const StatusCallback& callback);
  void UnregisterAbilityStatusCallback(const BaseAbilityData* data, const StatusCallback& callback);
  void RegisterAbilityEventCallback(const BaseAbilityData* data, const EventCallback& callback);
  void UnregisterAbilityEventCallback(const BaseAbilityData* data, const EventCallback& callback);
  void RegisterAbilitySubStateCallback(const BaseAbilityData* data, const SubStateCallback& callback);
  void UnregisterAbilitySubStateCallback(const BaseAbilityData* data, const SubStateCallback& callback);

  void OnAbilityStatusChange(const BaseAbilityData* data, AbilityStatus status);
  void OnAbilityClientStatusChange(const BaseAbilityData* data, ClientAbilityStatus status);
  void OnAbilitySubStateChange(const BaseAbilityData* data, int32_t previous, int32_t next);
  void OnAbilityLockedTagsChange(AbilityTags previous, AbilityTags next);

private:
  AbilityEventMapEntry* Find(const BaseAbilityData* data);

  std::vector<AbilityEventMapEntry> m_EventEntries;  // in the launch table's order; searched linearly
};

}  // namespace Zanter
