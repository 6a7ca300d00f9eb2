/*
 * Makes and keeps one model for each player of a match. CreateMatchPlayerModels clears the old
 * ones, loads the template once and has CreateMatchPlayerModel dress a copy for each spawn
 * message. The entries in m_PlayerModels tie a model to its tones and its message, and the lookups
 * search them by that message.
 */
#include "client/customization/dressing/PlayerModelLoader.h"

#include "client/netcode/messages/SpawnInfoMessageData.h"
#include "client/startup/boot/Main.h"
#include "engine/content/Content.h"
#include "engine/world/World.h"

namespace Zanter {

void PlayerModelLoader::CreateMatchPlayerModels(std::span<const std::shared_ptr<SpawnInfoMessageData>> players) {
  DestroyAllModels();
  const Ref<Node> modelTemplate = m_world.Get<Content>()->Load<Node>(ModelTemplate);
  for (const auto& player : players) {
    Node& model = *CreateMatchPlayerModel(modelTemplate, {}, {}, player).m_playerModel;
    // The models are made ahead of their use, so they are kept and stay inactive until someone
    // activates them.
    model.Keep();
    model.SetActive(false);
  }
}

MatchPlayerModelData& PlayerModelLoader::CreateMatchPlayerModel(Ref<Node> modelTemplate, Vec3 position, Quat rotation,
                                                                std::shared_ptr<const SpawnInfoMessageData> spawnInfo) {
  const CustomizationManager& wardrobe = *Main::Instance->CustomizationManager();
  // The message is read without a check, so it must not be null. The body type is needed twice,
  // for the clothes and for the tones.
  const BodyType bodyType = spawnInfo->m_custom.m_PhysicalAspect.m_BodyType;
  const Ref<Node> model = m_world.Instantiate(modelTemplate, {.m_pose = Pose{position, rotation}});
  wardrobe.CustomizeCharacter(*model, spawnInfo->m_presets, bodyType);
  const CustomizationManager::Tones tones = wardrobe.GetTopTones(spawnInfo->m_presets, bodyType);
  // The message moves into the entry last, after the wardrobe has read its presets. The entry
  // shares ownership of it, so later lookups can still read it.
  return m_PlayerModels.emplace_back(MatchPlayerModelData{{model}, tones, std::move(spawnInfo)});
}

template <class F> const MatchPlayerModelData* PlayerModelLoader::FindModel(F isWanted) const {
  const auto found =
      std::ranges::find_if(m_PlayerModels, [&](const auto& entry) { return isWanted(*entry.m_playerSpawnInfo); });
  return found == m_PlayerModels.end() ? nullptr : &*found;
}

const MatchPlayerModelData* PlayerModelLoader::GetPlayerModel(std::string_view profileId) const {
  return FindModel([&](const SpawnInfoMessageData& player) { return player.m_profileID == profileId; });
}

const MatchPlayerModelData* PlayerModelLoader::GetPlayerModel(const SpawnInfoMessageData& spawnInfo) const {
  // Compares addresses: only the very message that the model was made from matches, not another
  // one with equal contents.
  return FindModel([&](const SpawnInfoMessageData& player) { return &player == &spawnInfo; });
}

void PlayerModelLoader::DestroyAllModels() {
  // The member list is emptied before the first model is destroyed, so a lookup made meanwhile
  // finds none that is going away.
  for (const MatchPlayerModelData& entry : std::exchange(m_PlayerModels, {})) {
    if (entry.m_playerModel) Destroy(*entry.m_playerModel);
  }
}

void PlayerModelLoader::DestroyModel(const MatchPlayerModelData& entry) {
  if (!entry.m_playerModel) return;
  Destroy(*entry.m_playerModel);
  // Found by address, so `entry` must be the one in the list and not a copy. It is gone after
  // this, and the caller's reference with it.
  m_PlayerModels.remove_if([&](const MatchPlayerModelData& other) { return &other == &entry; });
}

}  // namespace Zanter
