#pragma once
#include "engine/math/Pose.h"
#include "engine/object/Component.h"
#include "engine/object/LayerMask.h"

#include <vector>

namespace Engine {

class Camera;

/// Where a camera stands, and its lens.
struct Shot {
  Pose m_pose;
  float m_fieldOfView = 60, m_near = 0.1f;
};

/// A way to film something. It draws nothing itself: a CameraBrain moves a real camera as it says.
class VirtualCamera : public Component {
public:
  int m_priority = 10;  // the highest is shown; among equals, the one enabled last
  /// Without the first it stays where its node is, without the second it looks where its node looks.
  Ref<Node> m_follow, m_lookAt;
  Vec3 m_followOffset;  // turns with the heading of what is followed
  Vec3 m_lookAtOffset;  // in the world
  float m_damping = 0;  // about the seconds by which it lags behind
  float m_fieldOfView = 60, m_near = 0.1f;
  float m_shake = 0, m_shakeFrequency = 1;  // degrees at most; swings per second

  /// Moves on and tells the result. A negative time puts it in place at once.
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

/// Chooses among the virtual cameras of its children: the highest that has a free view of the target. They use its
/// targets where they have none, and no brain shows them by themselves.
class ClearShot : public VirtualCamera {
public:
  LayerMask m_obstacles = AllLayers;
  float m_minDuration = 1;  // seconds between two cuts

  Shot Update(float seconds) override;
  Ref<VirtualCamera> LiveChild() const { return m_live; }

  static void Describe(Schema<ClearShot>&);

private:
  bool IsClear(Vec3 from, Vec3 to) const;

  Ref<VirtualCamera> m_live;
  float m_shownFor = 0;
};

/// Drives the camera on its node by the virtual camera of the highest priority, and blends when that changes. It cuts
/// to the first one after it was enabled.
class CameraBrain : public Component {
public:
  static constexpr int Order = 50;  // after what it films has moved

  float m_blend = 0.5f;  // seconds

  /// Goes before all priorities, until it is set to none.
  void SetOverride(const Ref<VirtualCamera>& camera, float blend = 0) {
    m_override = camera;
    m_overrideBlend = blend;
  }
  Ref<VirtualCamera> Override() const { return m_override; }
  /// Shown at present, or being blended to.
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
  Shot m_from, m_shown;  // the start of the blend; the last frame
  float m_blendDuration = 0, m_blendTime = 0;
};

}  // namespace Engine
