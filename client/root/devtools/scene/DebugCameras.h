#pragma once
#include "client/root/devtools/scene/SceneTool.h"
#include "engine/math/Quat.h"
#include "engine/physics/Body.h"

namespace Engine {
class Material;
}

namespace Zanter {

/// Moves a camera through a list of positions in an endless loop.
class TravelingDebugCamera : public SceneTool {
public:
  struct Destination {
    Ref<Node> m_transform;
    // In seconds; the camera travels to the destination first and then stays there.
    float m_stayDuration = 0, m_travelDuration = 0;
    static void Describe(Schema<Destination>& schema);
  };

  Ref<Node> m_Camera;  // optional; if null, the game's own camera is used
  std::vector<Destination> m_Destinations;

  void WhenLoaded() override;
  void OnLateUpdate(float deltatime) override;

  static void Describe(Schema<TravelingDebugCamera>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, -1, -1, 2000); }

  float m_CurrentLoopTime = 0;
};

/// Lets a developer fly with the game's camera: WASD, Space and left Ctrl accelerate it, Tab stops it, and the right
/// mouse button turns it.
class MoveCamera : public SceneTool {
public:
  static void Describe(Schema<MoveCamera>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000, 1000); }
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  void OnFixedUpdate(float deltatime) override;
  void LookRotation(float right, float up);

  Ref<Node> m_root;                              // has the physics body, and the camera as a child
  float m_XSensitivity = 2, m_YSensitivity = 2;  // degrees per ten pixels
  float m_camSpeed = 1;                          // increase in speed per physics step, in m/s

  Ref<Body> m_rb;
  float m_thrust = 0, m_steer = 0, m_vert = 0;
  Quat m_CharacterTargetRot, m_CameraTargetRot;
};

/// Draws the direction that its node faces, with the line component on the same node.
class CameraDebug : public SceneTool {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
};

/// Camera settings for a server with a window. The client only stores the values.
class ServerCam : public SceneTool {
public:
  enum class CamMode : int32_t { Off, FollowPawn, TopView };

  CamMode m_CamMode = CamMode::Off;
  Vec3 m_CamTopViewPos = {0, 100, -40};
  Quat m_CamTopViewRot = {0.6f, 0, 0, 0.8f};
  Vec3 m_FollowCamOffset = {0, 0, -10}, m_FollowCamLookatOffset;

  static void Describe(Schema<ServerCam>& schema);
};

/// Material with which a server with a window draws colliders. The client only stores it.
class ServerCollisionViewer : public SceneTool {
public:
  Ref<Material> m_CollisionMaterial;  // optional

  static void Describe(Schema<ServerCollisionViewer>& schema);
};

}  // namespace Zanter
