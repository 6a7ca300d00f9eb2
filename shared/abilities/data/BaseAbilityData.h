#pragma once
#include "shared/abilities/data/AbilityPoolID.h"
#include "shared/abilities/effects/GameplayEffectData.h"
#include "shared/abilities/phases/PhaseDataContainer.h"
#include "shared/bots/data/AbilityAIMetadata.h"

namespace Engine {
class Sprite;
}

namespace Zanter {

/// What an ability is: when it may start, what it costs, and the phase containers that it runs through. Each kind of
/// ability has a class of its own, which names its containers.
class BaseAbilityData : public Asset {
public:
  AbilityTags m_ActivationRequiredTags = AbilityTags::None, m_ActivationBlockedTags = AbilityTags::None;
  AbilityTags m_LockedAbilityTags = AbilityTags::None;
  AbilityAIMetadata m_AIMetaData;
  GameplayEffectList m_CostAtStart;

  // The server runs cooldowns; clients mirror them.
  bool m_HasCooldown = false;
  float m_CoolDownDuration = 0.1f;  // seconds
  bool m_HasCooldownOnStart = false;
  bool m_StartCooldownOnStop = false;  // else it begins with the ability

  // Its button on the HUD
  bool m_IsAimable = false;
  Ref<Sprite> m_AbilityUp, m_AbilityPressed, m_AbilityCooldown, m_AbilityUnavailable;

  virtual AbilityPoolID GetPoolID() const = 0;
  /// Every tag that it can raise. It is locked when one of them is.
  virtual AbilityTags GetAllTags() const = 0;

  bool HasPhaseDataContainers() const { return !m_PhaseDataContainers.empty(); }
  /// State records name a container by its index in this list.
  std::span<const PhaseDataContainer* const> PhaseDataContainers() const { return m_PhaseDataContainers; }
  /// None for an index outside the list: it may come from the network.
  const PhaseDataContainer* GetPhaseDataContainer(int32_t index) const {
    return size_t(index) < m_PhaseDataContainers.size() ? m_PhaseDataContainers[size_t(index)] : nullptr;
  }
  /// -1 for a container that isn't one of its own.
  int32_t IndexOf(const PhaseDataContainer& container) const;

  /// Lists the containers. Data that wasn't read from a file needs the call too.
  void OnAfterDeserialize() { OnInitialize(); }

  static void Describe(Schema<BaseAbilityData>& schema);

protected:
  virtual void OnInitialize() = 0;

  std::vector<const PhaseDataContainer*> m_PhaseDataContainers;  // members of the derived class

private:
  void WhenLoaded() final { OnAfterDeserialize(); }
};

}  // namespace Zanter
