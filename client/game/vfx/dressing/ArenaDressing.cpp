/*
 * Drives small pieces of arena decoration: billboards that turn with the camera, spectators with a
 * random animation, a text drawn by its own camera, and a showroom that plays effects in turn. The
 * showroom is the only one with a running cycle: a repeating timer advances an index through the
 * templates, and each spawned effect gets a timer that destroys it.
 */
#include "client/game/vfx/dressing/ArenaDressing.h"

#include "base/logging/Logs.h"
#include "base/utils/Utils.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/Label.h"
#include "engine/particles/Particles.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteModel.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void CameraFacingBillboard::OnUpdate(float) {
  // Copies the camera's rotation instead of aiming at its position, so all billboards stay
  // parallel to each other. Without a camera the last rotation remains.
  if (const Ref<Camera> camera = Utils::MainZanterCamera()) GetNode().SetRotation(camera->GetNode().Rotation());
}

// Spectators

void SpectatorSpawner::OnStart() {
  m_myAnimator = GetNode().Find<Animator>();
  // An empty list keeps the animator's present graph. The return also protects the next line,
  // where size() - 1 would wrap around for an unsigned zero.
  if (m_animatorList.empty()) return;
  const float roll = GetWorld().GetRandom().Float(0, float(m_animatorList.size() - 1));
  // The rounded roll stays a valid index: with 4 graphs it lies between 0 and 3, and 2.6 picks the
  // last one.
  m_myAnimator->SetGraph(m_animatorList[size_t(RoundToInt(roll))]);
}

void SpectatorSpawner::setToEmptyBench() {
  // The animator is found in OnStart, so the check allows a call before that.
  if (m_myAnimator) m_myAnimator->SetGraph(nullptr);
  GetNode().Find<SpriteModel>()->SetSprite(m_emptyBench);
}

void SpectatorSpawner::Describe(Schema<SpectatorSpawner>& schema) {
  schema.Fields<&SpectatorSpawner::m_animatorList, &SpectatorSpawner::m_emptyBench>();
  schema.Calls<&SpectatorSpawner::setToEmptyBench>();
}

// AdplaneTextController

void AdplaneTextController::UpdatePlayerName(const std::string& name) {
  // With tags off, a player name that contains markup is shown as typed.
  m_AdPlanePlayerNameText->m_tags = false;
  m_AdPlanePlayerNameText->SetText(name);
  // Draws after the text is set, so that the camera's picture contains the new name.
  m_textCamera->Draw();
}

void AdplaneTextController::Describe(Schema<AdplaneTextController>& schema) {
  schema.Fields<&AdplaneTextController::m_AdPlanePlayerNameText, &AdplaneTextController::m_textCamera>();
  schema.Calls<&AdplaneTextController::UpdatePlayerName>();
}

// FXShowroomSpawnerVFX

void FXShowroomSpawnerVFX::OnStart() {
  // The first effect comes after a delay of 1, and the repeating timer starts from there.
  After(1, Bind(this, [this] {
          SpawnVFXandSetupNextLoop();
          Every(double(m_LoopTime), Bind<&FXShowroomSpawnerVFX::SpawnVFXandSetupNextLoop>(this));
        }));
}

void FXShowroomSpawnerVFX::SpawnVFXandSetupNextLoop() {
  // The call after the last template only resets the index. With 3 templates the calls spawn 0, 1,
  // 2, nothing, then 0 again. An empty list spawns nothing.
  if (m_CurrentLoop >= m_VFXTemplateObjects.size()) {
    m_CurrentLoop = 0;
    return;
  }
  // The index advances before the spawn, so a template that fails is logged and skipped rather
  // than tried again at once.
  const auto& [original, offset] = m_VFXTemplateObjects[m_CurrentLoop++];
  SpawnVFXTemplate(original, offset);
}

void FXShowroomSpawnerVFX::SpawnVFXTemplate(const Ref<Node>& original, Vec3 offset) {
  const std::string name = original ? original->Name() : "";
  if (!original || !original->Find<Particles>(In::Children)) {
    return Logs::LogError(Logs::Cat::VFX, "FXShowroomSpawnerVFX - No ParticleSystem found in {0}", name);
  }
  const Ref<Node> made = GetWorld().Instantiate(original, {.m_parent = &GetNode()});
  if (!made)
    return Logs::LogError(Logs::Cat::VFX, "FXShowroomSpawnerVFX - failed to instanciate {0} ParticleSystem ", name);
  made->SetPosition(offset);
  made->Find<Particles>(In::Children)->Play();  // effects that are made for pools don't start by themselves
  // Removes the effect before the next timer call: a loop time of 5 gives it 4, and loop times up
  // to 1 give it 0.1, which keeps the delay positive.
  GetWorld().After(m_LoopTime > 1 ? double(m_LoopTime) - 1 : 0.1, Bind(this, [made] { Destroy(made); }));
}

void FXShowroomSpawnerVFX::VfxTemplateObject::Describe(Schema<VfxTemplateObject>& schema) {
  schema.Fields<&VfxTemplateObject::m_templateObject, &VfxTemplateObject::m_spawningOffset>();
}

void FXShowroomSpawnerVFX::Describe(Schema<FXShowroomSpawnerVFX>& schema) {
  schema.Fields<&FXShowroomSpawnerVFX::m_LoopTime, &FXShowroomSpawnerVFX::m_VFXTemplateObjects>();
}

}  // namespace Zanter
