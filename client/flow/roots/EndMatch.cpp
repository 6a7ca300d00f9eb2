/*
 * Chooses which view of the post-match scene is seen, and places players on the podium. Each setup
 * has a camera of its own, and showing a setup means that its camera's node is active while the
 * others' nodes are not. The podium hands out its places in order, through a counter that only
 * goes up.
 */
#include "client/flow/roots/EndMatch.h"

#include "client/customization/dressing/PlayerModelLoader.h"
#include "client/startup/boot/Main.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"

namespace Zanter {

void UiPostMatchSetupBase::EnableCamera(bool enable) { m_setupCamera->GetNode().SetActive(enable); }

void UiPostMatchSetupBase::Describe(Schema<UiPostMatchSetupBase>& schema) {
  schema.Fields<&UiPostMatchSetupBase::m_setupCamera>();
}

bool UiPostMatchSetupPodium::DisplayPlayerModel(const SpawnInfoMessageData& player) {
  if (m_currentSpawnPosition == m_playerSpawnPositions.size()) return false;
  const Node& place = *m_playerSpawnPositions[m_currentSpawnPosition++];
  const MatchPlayerModelData* data = Main::Instance->PlayerModelLoader().GetPlayerModel(player);
  // A player without a loaded model still uses up a place, and the call still returns true.
  if (data && data->m_playerModel) {
    data->m_playerModel->SetPosition(place.Position());
    data->m_playerModel->SetRotation(place.Rotation());
    data->m_playerModel->SetActive(true);
    if (const Ref<Animator> animator = data->m_playerModel->Find<Animator>()) {
      // The counter has already moved on: the first player gets 0.8 + 0.13 * 1 = 0.93, the second
      // 1.06.
      animator->m_speed = 0.8f + 0.13f * float(m_currentSpawnPosition);  // so that they don't sway in step
    }
  }
  return true;
}

void UiPostMatchSetupPodium::Describe(Schema<UiPostMatchSetupPodium>& schema) {
  schema.Fields<&UiPostMatchSetupPodium::m_playerSpawnPositions>();
}

Ref<UiPostMatchSetupBase> EndMatch::GetSetup(PostMatchSetup setup) const {
  // If a type is listed twice, the first entry counts here, while ShowSetup switches on both.
  const auto found = std::ranges::find(m_setupData, setup, &SetupData::setupType);
  return found == m_setupData.end() ? nullptr : found->setup;
}

void EndMatch::ShowSetup(PostMatchSetup setup) {
  // A type that isn't in the list leaves every camera off.
  for (const SetupData& data : m_setupData) data.setup->EnableCamera(data.setupType == setup);
}

void EndMatch::HideAllSetups() {
  for (const SetupData& data : m_setupData) data.setup->EnableCamera(false);
}

void EndMatch::SetupData::Describe(Schema<SetupData>& schema) {
  schema.Fields<&SetupData::setupType, &SetupData::setup>();
}

void EndMatch::Describe(Schema<EndMatch>& schema) { schema.Fields<&EndMatch::m_setupData>(); }

}  // namespace Zanter
