#pragma once
#include "engine/math/Pose.h"
#include "engine/object/Component.h"
#include "engine/object/LayerMask.h"

#include <vector>

namespace Engine {

class Camera;

/// Position, rotation and lens settings of a camera.
struct Shot {
  Pose m_pose;
  float m_fieldOfView = 60, m_near = 0.1f;
};

/// Describes how to film something: position, target and lens. It draws nothing itself; a CameraBrain applies it to a
/// real camera.
class VirtualCamera : public Component {
public:
  int m_priority = 10;  // the camera with the highest one is shown; if several have it, the one enabled last
  /// Nodes to follow and to look at. If m_follow is null, the camera stays at its own node; if m_lookAt is null, it
  /// keeps its own node's rotation.
  Ref<Node> m_follow, m_lookAt;
  Vec3 m_followOffset;  // relative to the horizontal direction of the followed node
  Vec3 m_lookAtOffset;  // in world space
  float m_damping = 0;  // approximate delay in following, in seconds
  float m_fieldOfView = 60, m_near = 0.1f;
  float m_shake = 0, m_shakeFrequency = 1;  // maximum angle in degrees; oscillations per second

  /// Advances the camera and returns the result. A negative time moves it to its final position immediately.
  virtual Shot Update(float seconds);

  static void Describe(Schema<VirtualCamera>&);

protected:
  void WhenEnabled() override;
  void WhenDisabled() override;

private:
  friend class ClearShot;
  Shot Film(const Ref<Node>& follow, const Ref<Node>& lookAt, float seconds);

  Vec3 m_velocity;
};

/// Selects one of the virtual cameras on its child nodes. Cameras with an unobstructed view of the target take
/// precedence; of these, the one with the highest priority is selected. Children without their own targets use the
/// targets of this component. CameraBrain ignores the children themselves.
class ClearShot : public VirtualCamera {
public:
  LayerMask m_obstacles = AllLayers;
  float m_minDuration = 1;  // minimum time between two cuts, in seconds

  Shot Update(float seconds) override;

  static void Describe(Schema<ClearShot>&);

private:
  bool IsClear(Vec3 from, Vec3 to) const;

  Ref<VirtualCamera> m_live;
  float m_shownFor = 0;
};

/// Applies the virtual camera with the highest priority to the camera on its own node. When another one gets the
/// highest priority, it blends to that. After it was enabled, it begins with a cut.
class CameraBrain : public Component {
public:
  static constexpr int Order = 50;  // runs after the filmed objects have moved

  float m_blend = 0.5f;  // duration of blends, in seconds

  /// Shows this virtual camera regardless of priorities, until it is called with null.
  void SetOverride(const Ref<VirtualCamera>& camera, float blend = 0) {
    m_override = camera;
    m_overrideBlend = blend;
  }
  Ref<VirtualCamera> Override() const { return m_override; }
  /// Returns the virtual camera that is shown, or the one to which it is blending.
  Ref<VirtualCamera> Live() const { return m_live; }

  static void Describe(Schema<CameraBrain>&);

private:
  void WhenWoken() override;
  void WhenDisabled() override { m_live = nullptr; }
  void EachLateFrame() override;
  Ref<VirtualCamera> Choose() const;

  Ref<Camera> m_camera;
  Ref<VirtualCamera> m_override, m_live;
  float m_overrideBlend = 0;
  Shot m_from, m_shown;  // shot at the beginning of the blend; shot of the last frame
  float m_blendDuration = 0, m_blendTime = 0;
};

}  // namespace Engine
