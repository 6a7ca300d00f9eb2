// Decorative components that make an arena look alive.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Vec3.h"

#include <vector>

namespace Engine {
class AnimationGraph;
class Animator;
class Camera;
class Label;
class Sprite;
}  // namespace Engine

namespace Zanter {

/// Always has the same rotation as the game's camera.
class CameraFacingBillboard : public ZanterBehaviour {
private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
};

/// A spectator in the crowd. Its node also has an animator and a SpriteModel. The animation is chosen at random.
class SpectatorSpawner : public ZanterBehaviour {
public:
  void setToEmptyBench();
  static void Describe(Schema<SpectatorSpawner>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnDestroying() override {}
  void OnStart() override;

  std::vector<Ref<AnimationGraph>> m_animatorList;
  Ref<Sprite> m_emptyBench;
  Ref<Animator> m_myAnimator;
};

/// The banner behind an advertising plane. A camera renders the text into the banner's texture, but only when the text
/// changes.
class AdplaneTextController : public ZanterBehaviour {
public:
  void UpdatePlayerName(const std::string& name);
  static void Describe(Schema<AdplaneTextController>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  Ref<Label> m_AdPlanePlayerNameText;
  Ref<Camera> m_textCamera;
};

/// Plays effects one after the other in a loop, with a pause after the last.
class FXShowroomSpawnerVFX : public ZanterBehaviour {
public:
  struct VfxTemplateObject {
    Ref<Node> m_templateObject;
    Vec3 m_spawningOffset;  // position in the world

    static void Describe(Schema<VfxTemplateObject>& schema);
  };

  void SpawnVFXandSetupNextLoop();
  /// Creates the effect and destroys it one second before the next one starts.
  void SpawnVFXTemplate(const Ref<Node>& original, Vec3 offset);

  static void Describe(Schema<FXShowroomSpawnerVFX>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnDestroying() override {}
  void OnStart() override;

  float m_LoopTime = 5;  // in seconds
  std::vector<VfxTemplateObject> m_VFXTemplateObjects;
  size_t m_CurrentLoop = 0;
};

}  // namespace Zanter
