#pragma once
#include "shared/pawn/core/PawnBlackboard.h"
#include "shared/pawn/core/PawnInfo.h"
#include "shared/pawn/core/PawnNetworkComponent.h"

namespace Zanter {

class DroneAttributesAsset;
class DroneNetworkComponent;
class DroneVisual;
struct DroneStateClass;

class DroneBlackboard final : public PawnBlackboard {
public:
  Ref<DroneNetworkComponent> m_droneNetwork;
  Ref<DroneAttributesAsset> m_DAA;
  Ref<Zanter::DroneVisual> m_droneVisualScript;
};

/// The pawn of a spectator: a flying camera. The server moves it. The client only sets its position and rotates its
/// parts.
class DroneBHV final : public PawnBase {
public:
  void Initialize(Node& owner);
  const DroneBlackboard& DroneBB() const { return m_DroneBlackboard; }
  DroneBlackboard& DroneBB() { return m_DroneBlackboard; }

  const std::string& GetName() const override;
  Vec3 GetVelocity() const override { return {}; }

private:
  DroneBlackboard m_DroneBlackboard;
};

class DroneInfo final : public PawnInfo {
public:
  struct CCCDroneInfo {
    Ref<DroneAttributesAsset> m_DroneAttributesAsset;
    static void Describe(Schema<CCCDroneInfo>& schema);
  };
  CCCDroneInfo m_CCCDroneInfoData;

  static void Describe(Schema<DroneInfo>& schema);
};

/// Makes the pawn of a template a drone. Its node must also have a DroneInfo and a DroneVisual.
class DroneNetworkComponent final : public PawnNetworkComponent {
public:
  void InitializePawn(const SpawnInfoMessageData& spawnInfo) override;
  /// `enableLocalPrediction` is ignored, because drones are never predicted.
  void GiveControl(bool enableLocalPrediction) override;
  void OnDroneState(const DroneStateClass& state);

  DroneBHV* Drone() const { return m_droneBHV.get(); }
  PawnBase* Pawn() const override { return Drone(); }
  PawnBlackboard* BlackBoard() const override { return m_droneBHV ? &m_droneBHV->DroneBB() : nullptr; }

  static void Describe(Schema<DroneNetworkComponent>&) {}

private:
  std::unique_ptr<DroneBHV> m_droneBHV;
};

}  // namespace Zanter
