#include "client/game/match/show/Splitscreen.h"

#include "base/events/UIEvents.h"
#include "client/game/match/show/AsymFrustum.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

using SplitType = SplitscreenManager::SplitscreenType;
constexpr NameId OpenedLeft = "openedLeft", OpenedRight = "openedRight", OpenedRightCorner = "openedRightCorner",
                 ReplayOpened = "replayOpened";

void DisplayHud(bool shouldDisplay) {
  EventsContainer::UI::FireUpdateUIScreenVisibility(ScreenType::Hud, shouldDisplay, 0);
}

}  // namespace

// SplitscreenManager

void SplitscreenManager::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Instance = this;
}

void SplitscreenManager::RegisterAdaptativeCamera(const Ref<ISplitscreenAdaptativeCamera>& camera) {
  if (std::ranges::count(m_splitscreenAdaptativeCameras, camera)) return;
  m_splitscreenAdaptativeCameras.push_back(camera);
  if (m_currentSplitscreenType != SplitType::None) camera->OnOpenSplitscreen(m_currentSplitscreenType);
}

void SplitscreenManager::UnregisterAdaptativeCamera(const Ref<ISplitscreenAdaptativeCamera>& camera) {
  std::erase(m_splitscreenAdaptativeCameras, camera);
}

void SplitscreenManager::NotifyOpenSplitscreen(SplitType type) {
  m_currentSplitscreenType = type;
  for (const auto& camera : m_splitscreenAdaptativeCameras) camera->OnOpenSplitscreen(type);
}

void SplitscreenManager::NotifyCloseSplitscreen() {
  for (const auto& camera : m_splitscreenAdaptativeCameras) camera->OnCloseSplitscreen();
}

void SplitscreenManager::NotifySplitscreenClosed() {
  m_currentSplitscreenType = SplitType::None;
  for (const auto& camera : m_splitscreenAdaptativeCameras) camera->OnSplitscreenClosed();
}

// SplitscreenAdaptativeCamera

void AsymFrustumOffsetConfig::Describe(Schema<AsymFrustumOffsetConfig>& schema) {
  using T = AsymFrustumOffsetConfig;
  schema.Fields<&T::m_SplitscreenType, &T::m_SplitscreenOffset, &T::m_OffsetSpeed, &T::m_ResetOffsetOnCloseSplitscreen,
                &T::m_DisablePostEffects>();
}

void SplitscreenAdaptativeCamera::Describe(Schema<SplitscreenAdaptativeCamera>& schema) {
  schema.Fields<&SplitscreenAdaptativeCamera::m_asymFrustum, &SplitscreenAdaptativeCamera::m_offsetConfigs>();
}

void SplitscreenAdaptativeCamera::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  if (SplitscreenManager::Instance) SplitscreenManager::Instance->RegisterAdaptativeCamera(this);
}

void SplitscreenAdaptativeCamera::OnDestroying() {
  if (SplitscreenManager::Instance) SplitscreenManager::Instance->UnregisterAdaptativeCamera(this);
}

void SplitscreenAdaptativeCamera::OnOpenSplitscreen(SplitType type) {
  const auto config = std::ranges::find(m_offsetConfigs, type, &AsymFrustumOffsetConfig::m_SplitscreenType);
  m_currentAsymFrustumOffsetConfig = config == m_offsetConfigs.end() ? nullptr : &*config;
  if (!m_currentAsymFrustumOffsetConfig) return;
  MoveOffsetTo(config->m_SplitscreenOffset, config->m_OffsetSpeed);
  Ref<PostProcessing>& effects = m_asymFrustum->Camera().m_postProcessing;
  if (config->m_DisablePostEffects && effects) m_originalEffects = std::exchange(effects, {});
}

void SplitscreenAdaptativeCamera::OnCloseSplitscreen() {
  m_animation.Stop();
  const AsymFrustumOffsetConfig* config = m_currentAsymFrustumOffsetConfig;
  if (m_asymFrustum->CurrentOffset() == Vec2::Zero || !config || !config->m_ResetOffsetOnCloseSplitscreen) return;
  MoveOffsetTo(Vec2::Zero, config->m_OffsetSpeed);
}

void SplitscreenAdaptativeCamera::OnSplitscreenClosed() {
  if (m_originalEffects) m_asymFrustum->Camera().m_postProcessing = std::exchange(m_originalEffects, {});
}

void SplitscreenAdaptativeCamera::MoveOffsetTo(Vec2 end, float duration) {
  m_animation.Stop();
  if (!IsActive()) return m_asymFrustum->SetProjectionOffset(end);
  m_animation = Run(AnimateOffset(m_asymFrustum->CurrentOffset(), end, duration));
}

Routine SplitscreenAdaptativeCamera::AnimateOffset(Vec2 start, Vec2 end, float duration) {
  for (float elapsed = 0; elapsed < duration; elapsed += GetWorld().GetTime().Delta()) {
    m_asymFrustum->SetProjectionOffset(Lerp(start, end, elapsed / duration));
    co_await NextFrame();
  }
  m_asymFrustum->SetProjectionOffset(end);
}

// SplitscreenDisplayer

void SplitscreenDisplayer::Describe(Schema<SplitscreenDisplayer>& schema) {
  using T = SplitscreenDisplayer;
  schema.Fields<&T::m_animator, &T::m_canvas, &T::m_closeAnimDuration, &T::m_transitionEffectContainer>();
  schema.Calls<&T::PlayOpenSound, &T::PlayCloseSound>();
}

void SplitscreenDisplayer::SetCamera(const Ref<Camera>& camera) { m_canvas->m_camera = camera; }
void SplitscreenDisplayer::Show() { m_canvas->GetNode().SetActive(true); }
void SplitscreenDisplayer::Hide() { m_canvas->GetNode().SetActive(false); }

void SplitscreenDisplayer::OpenSplitscreen(SplitType type) {
  if (m_isOpened && m_splitscreenType == type) return;
  m_splitscreenType = type;
  m_isOpened = true;
  if (SplitscreenManager::Instance) SplitscreenManager::Instance->NotifyOpenSplitscreen(type);
  DisplayHud(false);
  if (type == SplitType::OpenFromRightCorner) OpenFromRightCorner();
  if (type == SplitType::OpenFromRight) OpenFromRight();
}

/// Closes both panels, because one may have been opened on top of the other.
void SplitscreenDisplayer::CloseSplitscreen() {
  if (!std::exchange(m_isOpened, false)) return;
  if (SplitscreenManager::Instance) SplitscreenManager::Instance->NotifyCloseSplitscreen();
  DisplayHud(true);
  CloseRightCorner();
  CloseRight();
}

void SplitscreenDisplayer::OpenFromRight() {
  CloseLeft();
  m_animator->Set(OpenedRight, true);
}

void SplitscreenDisplayer::OpenFromRightCorner() {
  CloseLeft();
  m_animator->Set(OpenedRightCorner, true);
}

void SplitscreenDisplayer::OpenFromLeft() {
  CloseRight();
  m_animator->Set(OpenedLeft, true);
}

void SplitscreenDisplayer::CloseLeft() { m_animator->Set(OpenedLeft, false); }
void SplitscreenDisplayer::CloseRight() { m_animator->Set(OpenedRight, false); }
void SplitscreenDisplayer::CloseRightCorner() { m_animator->Set(OpenedRightCorner, false); }
void SplitscreenDisplayer::OpenReplay() { m_animator->Set(ReplayOpened, true); }
void SplitscreenDisplayer::CloseReplay() { m_animator->Set(ReplayOpened, false); }

}  // namespace Zanter
