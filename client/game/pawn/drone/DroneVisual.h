#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Pose.h"

#include <optional>
#include <vector>

namespace Zanter {

struct DroneStateClass;

/// The visible parts of a spectator's drone. Its eye follows the spectator's view; its rotors and hologram rotate.
class DroneVisual : public ZanterBehaviour {
public:
  /// Applies the state that the server has sent. Values that aren't finite are ignored. The drone glides to its new
  /// position within a tenth of a second, so that an irregular connection doesn't shake the spectator's view.
  void OnDroneState(const DroneStateClass& state);
  void ShowDrone(bool show);

  static void Describe(Schema<DroneVisual>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  float m_rotorSpeed = 2, m_holoSpeed = 2;  // degrees per second
  Ref<Node> m_droneHierarchy, m_droneVisualHierarchy, m_droneSpotLightBeam;
  std::vector<Ref<Node>> m_rotors;
  Ref<Node> m_eye, m_twitchHolo;
  Vec3 m_eyeLookAt;
  std::optional<Pose> m_pose;  // the last one that the server has sent
};

/// Rotates its node around its up axis.
class DroneRotorRotate : public ZanterBehaviour {
public:
  static void Describe(Schema<DroneRotorRotate>&) {}

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
};

}  // namespace Zanter
