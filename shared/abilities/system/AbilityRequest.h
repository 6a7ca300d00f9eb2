#pragma once
#include "shared/abilities/system/AbilityStatus.h"

#include <memory>

namespace Zanter {

class AbilityPoolManager;
class BaseAbility;
class BaseAbilityData;
struct BaseAbilityStateMessageData;

enum class AbilityOrigin : int32_t { Unknown, Permananent, Self, External };

/// Requests that a pawn starts an ability, sends it an input or stops it in the pawn's next tick. Requests are pooled;
/// a caller fills one with one of the Build functions.
class AbilityRequest {
public:
  using Type = AbilityRequestType;
  enum class RequestTarget : int32_t { SpecifiedAbility, AbilitiesFromOrigin };

  /// The pools provide the request's state record and the ability's id.
  explicit AbilityRequest(AbilityPoolManager& pools) : m_Pools(&pools) {}

  /// If `state` isn't null, the request keeps a copy of it: a start request starts the ability with this state.
  void BuildAbilityRequest(ClientAbilityStatus status, Type type, const BaseAbilityData* data,
                           const BaseAbilityStateMessageData* state);
  void BuildAbilityRequest(Type type, const BaseAbilityData* data);
  void BuildStartAbilityRequest(const BaseAbilityData* data, AbilityOrigin origin) {
    BuildStartAbilityRequest(data, {}, origin);
  }
  void BuildStartAbilityRequest(const BaseAbilityData* data, AbilityHandle parameters, AbilityOrigin origin);
  void BuildAbilityRequestForTargetsOfOrigin(Type type, AbilityOrigin origin);
  void Reset();
  // Callbacks of the object pool.
  static auto InitAbilityRequest(AbilityPoolManager& pools) { return std::make_unique<AbilityRequest>(pools); }
  static void ResetAbilityRequest(AbilityRequest& request) { request.Reset(); }

  /// Returns whether the request is valid, and logs what is wrong.
  bool Validate() const;
  /// Returns whether the request applies to that ability. Abilities don't store their origin, so a request for all
  /// abilities of an origin matches none.
  bool IsAMatch(const BaseAbility& ability) const;

  const BaseAbilityData* RequestedAbilityData() const { return m_RequestedAbilityData; }
  int32_t AbilityId() const { return m_AbilityId; }
  Type RequestType() const { return m_RequestType; }
  AbilityOrigin StartRequestOrigin() const { return m_StartRequestOrigin; }
  RequestTarget Target() const { return m_Target; }
  AbilityOrigin TargetOrigin() const { return m_TargetOrigin; }
  ClientAbilityStatus ClientStatus() const { return m_ClientStatus; }
  const BaseAbilityStateMessageData* AbilityState() const { return m_AbilityState; }
  BaseAbilityStateMessageData* AbilityState() { return m_AbilityState; }
  AbilityHandle AbilityParametersHandle() const { return m_AbilityParametersHandle; }

private:
  AbilityPoolManager* m_Pools;
  const BaseAbilityData* m_RequestedAbilityData = nullptr;
  int32_t m_AbilityId = -1;
  Type m_RequestType = Type::Invalid;
  AbilityOrigin m_StartRequestOrigin = AbilityOrigin::Unknown, m_TargetOrigin = AbilityOrigin::Unknown;
  RequestTarget m_Target = RequestTarget::SpecifiedAbility;
  ClientAbilityStatus m_ClientStatus = ClientAbilityStatus::Invalid;
  AbilityHandle m_AbilityStatePoolHandle, m_AbilityParametersHandle;
  BaseAbilityStateMessageData* m_AbilityState = nullptr;
};

}  // namespace Zanter
