#pragma once
#include "shared/abilities/system/AbilityStatus.h"

#include <memory>

namespace Zanter {

class AbilityPoolManager;
class BaseAbility;
class BaseAbilityData;
struct BaseAbilityStateMessageData;

enum class AbilityOrigin : int32_t { Unknown, Permananent, Self, External };

/// Asks a pawn to start an ability, to give it an input or to stop it, in its next tick. Requests are pooled; each is
/// filled by one of the builders.
class AbilityRequest {
public:
  using Type = AbilityRequestType;
  enum class RequestTarget : int32_t { SpecifiedAbility, AbilitiesFromOrigin };

  /// The pools lend it a state record and number it.
  explicit AbilityRequest(AbilityPoolManager& pools) : m_Pools(&pools) {}

  /// With a state, it concerns the run of that state and keeps a copy.
  void BuildAbilityRequest(ClientAbilityStatus status, Type type, const BaseAbilityData* data,
                           const BaseAbilityStateMessageData* state);
  void BuildAbilityRequest(Type type, const BaseAbilityData* data);
  void BuildStartAbilityRequest(const BaseAbilityData* data, AbilityOrigin origin) {
    BuildStartAbilityRequest(data, {}, origin);
  }
  void BuildStartAbilityRequest(const BaseAbilityData* data, AbilityHandle parameters, AbilityOrigin origin);
  void BuildAbilityRequestForTargetsOfOrigin(Type type, AbilityOrigin origin);
  void Reset();
  // For their pool
  static auto InitAbilityRequest(AbilityPoolManager& pools) { return std::make_unique<AbilityRequest>(pools); }
  static void ResetAbilityRequest(AbilityRequest& request) { request.Reset(); }

  /// Logs what is wrong with it.
  bool Validate() const;
  /// Abilities keep no origin, so a request for those of an origin matches none.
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
