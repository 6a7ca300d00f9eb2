#pragma once
#include "shared/abilities/data/AbilityPoolID.h"
#include "shared/abilities/effects/GameplayEffectData.h"
#include "shared/abilities/phases/PhaseDataContainer.h"
#include "shared/bots/data/AbilityAIMetadata.h"

namespace Engine {
class Sprite;
}

namespace Zanter {

/// Defines an ability: when it can start, what it costs, and its phase containers. Each kind of ability has a derived
/// class with its own containers.
class BaseAbilityData : public Asset {
public:
  AbilityTags m_ActivationRequiredTags = AbilityTags::None, m_ActivationBlockedTags = AbilityTags::None;
  AbilityTags m_LockedAbilityTags = AbilityTags::None;  // not used at present
  AbilityAIMetadata m_AIMetaData;
  GameplayEffectList m_CostAtStart;

  // Cooldowns are managed by the server and replicated to clients.
  bool m_HasCooldown = false;
  float m_CoolDownDuration = 0.1f;     // seconds
  bool m_HasCooldownOnStart = false;   // not used at present
  bool m_StartCooldownOnStop = false;  // if false, the cooldown starts with the ability

  // Button on the HUD
  bool m_IsAimable = false;
  Ref<Sprite> m_AbilityUp, m_AbilityPressed, m_AbilityCooldown, m_AbilityUnavailable;

  virtual AbilityPoolID GetPoolID() const = 0;
  /// All tags that the ability can set. The ability is locked if any of them is locked.
  virtual AbilityTags GetAllTags() const = 0;

  bool HasPhaseDataContainers() const { return !m_PhaseDataContainers.empty(); }
  /// State records identify a container by its index in this list.
  std::span<const PhaseDataContainer* const> PhaseDataContainers() const { return m_PhaseDataContainers; }
  /// Returns null if the index is out of range, which can happen with values from the network.
  const PhaseDataContainer* GetPhaseDataContainer(int32_t index) const {
    return size_t(index) < m_PhaseDataContainers.size() ? m_PhaseDataContainers[size_t(index)] : nullptr;
  }
  /// Returns -1 if the container doesn't belong to this ability.
  int32_t IndexOf(const PhaseDataContainer& container) const;

  /// Builds the list of containers. Call this for data that wasn't loaded from a file.
  void OnAfterDeserialize() { OnInitialize(); }

  static void Describe(Schema<BaseAbilityData>& schema);

protected:
  virtual void OnInitialize() = 0;

  std::vector<const PhaseDataContainer*> m_PhaseDataContainers;  // pointers to members of the derived class

private:
  void WhenLoaded() final { OnAfterDeserialize(); }
};

}  // namespace Zanter
