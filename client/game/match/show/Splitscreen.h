#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Vec2.h"
#include "engine/world/Routine.h"

#include <optional>
#include <vector>

namespace Engine {
class Animator;
class Camera;
class Canvas;
class PostProcessing;
}  // namespace Engine

namespace Zanter {

class AsymFrustum;
class ISplitscreenAdaptativeCamera;

/// Keeps track of the open split-screen panel and notifies the cameras that adapt to it.
class SplitscreenManager : public ZanterBehaviour {
public:
  enum class SplitscreenType : int32_t { None = -1, OpenFromRight, OpenFromRightCorner };

  /// The manager of the main scene. Null if the scene has none.
  static inline Ref<SplitscreenManager> Instance;

  /// If a panel is open or closing, the camera is notified immediately.
  void RegisterAdaptativeCamera(const Ref<ISplitscreenAdaptativeCamera>& camera);
  void UnregisterAdaptativeCamera(const Ref<ISplitscreenAdaptativeCamera>& camera);
  void NotifyOpenSplitscreen(SplitscreenType type);
  /// Called when the panel starts to close.
  void NotifyCloseSplitscreen();
  void NotifySplitscreenClosed();
  SplitscreenType CurrentSplitscreenType() const { return m_currentSplitscreenType; }

  static void Describe(Schema<SplitscreenManager>&) {}

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}

  std::vector<Ref<ISplitscreenAdaptativeCamera>> m_splitscreenAdaptativeCameras;
  SplitscreenType m_currentSplitscreenType = SplitscreenType::None;
};

class ISplitscreenAdaptativeCamera {
public:
  virtual ~ISplitscreenAdaptativeCamera() = default;
  virtual void OnOpenSplitscreen(SplitscreenManager::SplitscreenType type) = 0;
  virtual void OnCloseSplitscreen() = 0;
  virtual void OnSplitscreenClosed() = 0;
};

struct AsymFrustumOffsetConfig {
  SplitscreenManager::SplitscreenType m_SplitscreenType = SplitscreenManager::SplitscreenType::OpenFromRight;
  Vec2 m_SplitscreenOffset;    // see AsymFrustum::SetProjectionOffset
  float m_OffsetSpeed = 0.5f;  // duration of the shift in seconds
  bool m_ResetOffsetOnCloseSplitscreen = true;
  bool m_DisablePostEffects = false;

  static void Describe(Schema<AsymFrustumOffsetConfig>& schema);
};

/// Shifts its camera's image, so that the action stays in the middle of the area that the panel leaves free.
class SplitscreenAdaptativeCamera : public ZanterBehaviour, public ISplitscreenAdaptativeCamera {
public:
  void OnOpenSplitscreen(SplitscreenManager::SplitscreenType type) override;
  void OnCloseSplitscreen() override;
  void OnSplitscreenClosed() override;

  static void Describe(Schema<SplitscreenAdaptativeCamera>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void MoveOffsetTo(Vec2 end, float duration);
  Routine AnimateOffset(Vec2 start, Vec2 end, float duration);

  Ref<AsymFrustum> m_asymFrustum;
  std::vector<AsymFrustumOffsetConfig> m_offsetConfigs;
  const AsymFrustumOffsetConfig* m_currentAsymFrustumOffsetConfig = nullptr;
  Ref<PostProcessing> m_originalEffects;  // stored while effects are disabled
  RoutineHandle m_animation;
};

/// The canvas with the split-screen panel. It covers the match and replaces the HUD.
class SplitscreenDisplayer : public ZanterBehaviour {
public:
  void SetCamera(const Ref<Camera>& camera);
  void OpenSplitscreen(SplitscreenManager::SplitscreenType type);
  void CloseSplitscreen();
  void Show();
  void Hide();

  // These only play the panel's animations.
  void OpenFromRight();
  void OpenFromRightCorner();
  void OpenFromLeft();
  void CloseLeft();
  void CloseRight();
  void CloseRightCorner();
  void OpenReplay();
  void CloseReplay();
  // Called by the panel's animation clips. They do nothing, because the panel has no sounds.
  void PlayOpenSound() {}
  void PlayCloseSound() {}

  float GetCloseAnimDuration() const { return m_closeAnimDuration; }
  Ref<Node> TransitionEffectContainer() const { return m_transitionEffectContainer; }

  static void Describe(Schema<SplitscreenDisplayer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  Ref<Animator> m_animator;
  Ref<Canvas> m_canvas;
  float m_closeAnimDuration = 0.5f;
  Ref<Node> m_transitionEffectContainer;
  SplitscreenManager::SplitscreenType m_splitscreenType = SplitscreenManager::SplitscreenType::None;
  bool m_isOpened = false;
};

}  // namespace Zanter
