// Small things that make an arena look alive.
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

/// Is always turned as the game's camera is.
class CameraFacingBillboard : public ZanterBehaviour {
private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
};

/// A figure of the crowd, beside an animator and a SpriteModel. It moves in one of several ways.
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

/// The banner behind an advertising plane. Its camera paints the text into the banner's texture, and only when told.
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

/// Shows effects one after the other, with a pause after the last.
class FXShowroomSpawnerVFX : public ZanterBehaviour {
public:
  struct VfxTemplateObject {
    Ref<Node> m_templateObject;
    Vec3 m_spawningOffset;  // a place in the world

    static void Describe(Schema<VfxTemplateObject>& schema);
  };

  void SpawnVFXandSetupNextLoop();
  /// It is destroyed a second before the next one comes.
  void SpawnVFXTemplate(const Ref<Node>& original, Vec3 offset);

  static void Describe(Schema<FXShowroomSpawnerVFX>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnDestroying() override {}
  void OnStart() override;

  float m_LoopTime = 5;  // seconds
  std::vector<VfxTemplateObject> m_VFXTemplateObjects;
  size_t m_CurrentLoop = 0;
};

}  // namespace Zanter
