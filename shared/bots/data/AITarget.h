#pragma once
#include "engine/math/Vec3.h"
#include "engine/object/Object.h"
#include "shared/abilities/data/AbilityTags.h"
#include "shared/pawn/data/FightAttitude.h"

#include <cstdint>
#include <span>
#include <typeinfo>
#include <vector>

namespace Engine {
class Node;
}

namespace Zanter {

using namespace Engine;

class AIPatrolMapData;
class PawnProto;
class WayPoint;
enum class ZoneStates : int32_t;

/// An object that a bot can choose as its target.
class IAITarget {
public:
  virtual ~IAITarget() = default;
  virtual Node& GetTransform() const = 0;
  Vec3 GetPosition() const;
};

class IPawnAITarget : public IAITarget {
public:
  virtual float GetHealthRatio() const = 0;
  virtual Vec3 GetVelocity() const = 0;
  virtual AbilityTags GetAbilityTags() const = 0;
  virtual FightAttitude GetFightAttitude(const PawnProto& other) const = 0;
  virtual bool IsBot() const = 0;
  virtual uint8_t GetTeamId() const = 0;
};

class IControlZoneAITarget : public IAITarget {
public:
  struct CapturedStateInfo {
    uint8_t m_TeamId = 0;
    bool m_ZoneIsCaptured = false;
  };

  virtual CapturedStateInfo GetControlZoneCapturedStateInfo() const = 0;
  virtual ZoneStates CurrentZoneState() const = 0;
  virtual Ref<AIPatrolMapData> GetPatrolMap() const = 0;
  virtual std::span<const Ref<WayPoint>> GetChokePoints() const = 0;
  virtual bool IsPawnInsideTarget(const PawnProto& pawn) const = 0;
  /// Returns the living pawns in the zone.
  virtual std::vector<const PawnProto*> GetPawnsInsideTarget() const = 0;

  uint8_t GetOwnerTeam() const { return GetControlZoneCapturedStateInfo().m_TeamId; }
  bool InferTeamInZone(uint8_t team) const;
  /// Fraction of the pawns in the zone that don't belong to its owner. 0 if the zone is empty.
  float GetContestedRatio() const;
};

class IActivableAITarget : public IAITarget {
public:
  virtual bool IsActive() const = 0;
};

/// A type of target, as the tasks of behaviour trees name it.
struct SerializableAITargetTypeSelector {
  enum class AITargetTypeEnum : int32_t { Any, Pawn, ControlZone, Activable };

  AITargetTypeEnum m_TargetType = AITargetTypeEnum::Any;

  /// Returns the interface of this type of target, or null for an invalid value.
  const std::type_info* ResolveType() const;
  void Reset() { m_TargetType = AITargetTypeEnum::Any; }

  static void Describe(Schema<SerializableAITargetTypeSelector>& schema);
};

}  // namespace Zanter
