#include "client/ui/flow/postmatch/EndMatch.h"

#include "base/logging/Logs.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/match/pawns/ProtoBodies.h"
#include "client/game/startup/scenes/Loader.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {

// Setups

void UiPostMatchSetupBase::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  OnSetupAwaked(rbr);
  RegisterEvents();
  EnableCamera(false);
  m_setupCamera->GetNode().SetActive(true);
}

void UiPostMatchSetupBase::OnDestroying() {
  UnregisterEvents();
  OnDestroyingSetup();
}

void UiPostMatchSetupBase::EnableCamera(bool enable) { m_setupCamera->SetEnabled(enable); }

Ref<Node> UiPostMatchSetupBase::TakeModelOf(const SpawnInfoMessageData& player) const {
  const MatchPlayerModelData* data = GetWorld().Get<PlayerModelLoader>()->GetPlayerModel(player);
  if (!data || !data->m_playerModel) return {};
  const bool isShownFirst = !data->m_playerModel->IsActive();
  data->m_playerModel->SetActive(true);
  const auto* descriptor = GetWorld().Get<PawnUtils>()->ResolvePawnDescriptor(player.m_pawnDescriptorID);
  if (isShownFirst && descriptor) ArmBody(data->m_playerModel, *descriptor, player.m_pawnSkin, player.m_team);
  InitializeAnimation(*data->m_playerModel);
  return data->m_playerModel;
}

/// Each model starts its animation at a different speed, so that the models don't move in unison.
void UiPostMatchSetupBase::InitializeAnimation(Node& model) const {
  Animator& animator = *model.Find<Animator>();
  Random& random = GetWorld().GetRandom();
  animator.SetGraph(m_playerUIAnimatorController);
  animator.Play("idle1", 0, random.Float(), 0);
  animator.m_speed = random.Float(0.8f, 1.2f);
  animator.Step(0);  // applies the pose: this frame's animation phase may be over
}

void UiPostMatchSetupBase::Describe(Schema<UiPostMatchSetupBase>& schema) {
  schema.Fields<&UiPostMatchSetupBase::m_setupCamera, &UiPostMatchSetupBase::m_playerUIAnimatorController>();
}

void UiPostMatchSetupPodium::DisplayPlayerModel(const SpawnInfoMessageData& player) {
  if (m_currentSpawnPosition == m_playerSpawnPositions.size()) return;
  const Ref<Node> model = TakeModelOf(player);
  if (!model) return;
  const Node& step = *m_playerSpawnPositions[m_currentSpawnPosition++];
  model->SetPosition(step.Position());
  model->SetRotation(step.LocalPose().m_rotation);
  CustomizationUtilities::ApplyTeamColor(*step.Parent(), player.m_team);
}

void UiPostMatchSetupPodium::Describe(Schema<UiPostMatchSetupPodium>& schema) {
  schema.Fields<&UiPostMatchSetupPodium::m_playerSpawnPositions>();
}

void UiPostMatchSetupLobby::AddPlayerModel(const SpawnInfoMessageData& player) {
  if (!m_playerSpawnPoint) return;
  if (const Ref<Node> model = TakeModelOf(player)) m_playerModels.push_back(model);
}

void UiPostMatchSetupLobby::LayoutPlayers() {
  float x = -(float(m_playerModels.size()) - 1) / 2 * m_playerDistance;
  for (const Ref<Node>& model : m_playerModels) {
    model->SetPosition(m_playerSpawnPoint->Position() + Vec3{x, 0, 0});
    model->SetRotation(Quat::AngleAxis(m_playerRotation + 180, Vec3::Up));
    x += m_playerDistance;
  }
}

void UiPostMatchSetupLobby::SetCameraTarget(Ref<Texture> texture) { SetupCamera()->m_target = texture; }

void UiPostMatchSetupLobby::Describe(Schema<UiPostMatchSetupLobby>& schema) {
  using T = UiPostMatchSetupLobby;
  schema.Fields<&T::m_playerDistance, &T::m_playerRotation>();
  schema.Optional<&T::m_playerSpawnPoint>();
}

// The scene

Ref<EndMatch> EndMatch::Loaded(const World& world) { return world.Get<Loader>()->EndMatch(); }

void EndMatch::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  for (const SetupData& data : m_setupData) {
    if (!m_setups.emplace(data.setupType, data.setup).second) {
      Logs::LogError(Logs::Cat::UI, "The end-match scene has two setups of type {0}", data.setupType);
    }
  }
}

Ref<UiPostMatchSetupBase> EndMatch::GetSetup(PostMatchSetup setup) const {
  const auto found = m_setups.find(setup);
  return found == m_setups.end() ? nullptr : found->second;
}

void EndMatch::ShowSetup(PostMatchSetup setup) {
  HideAllSetups();
  if (const Ref<UiPostMatchSetupBase> shown = GetSetup(setup)) {
    shown->ActivateSetup();
    shown->EnableCamera(true);
  }
}

void EndMatch::HideAllSetups() {
  for (const auto& [type, setup] : m_setups) {
    if (setup) setup->EnableCamera(false);
  }
}

void EndMatch::SetupData::Describe(Schema<SetupData>& schema) {
  schema.Fields<&SetupData::setupType, &SetupData::setup>();
}

void EndMatch::Describe(Schema<EndMatch>& schema) { schema.Fields<&EndMatch::m_setupData>(); }

}  // namespace Zanter
