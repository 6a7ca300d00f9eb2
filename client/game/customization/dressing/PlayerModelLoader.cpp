#include "client/game/customization/dressing/PlayerModelLoader.h"

#include "engine/app/Heap.h"
#include "engine/content/Content.h"
#include "engine/geometry/Mesh.h"
#include "engine/render/Model.h"
#include "engine/world/World.h"
#include "shared/customization/CharacterPhysicalAspectData.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

namespace Zanter {
namespace {

/// Returns the meshes of the player's body and of all clothes that they wear.
std::vector<Ref<Mesh>> MeshesOf(const World& world, const SpawnInfoMessageData& player) {
  const BodyType bodyType = player.m_custom.m_PhysicalAspect.m_BodyType;
  std::vector<Ref<Mesh>> meshes;
  const auto add = [&](const Ref<Node>& piece) {
    const Ref<SkinnedModel> model = piece ? piece->Find<SkinnedModel>(In::Children) : nullptr;
    if (model && model->GetMesh()) meshes.push_back(model->GetMesh());
  };
  if (const auto* bodies = world.Get<CharacterPhysicalAspectData>()) add(bodies->GetBodyTypeTemplate(bodyType));
  for (const auto& part : world.Get<CustomizationManager>()->GetSkaterTemplates(player.m_presets, bodyType)) {
    add(part.m_template);
  }
  return meshes;
}

}  // namespace

void PlayerModelLoader::CreateMatchPlayerModels(std::vector<std::shared_ptr<SpawnInfoMessageData>> players) {
  DestroyAllModels();
  m_creating = m_world.Run(CreateOneByOne(std::move(players)));
}

Routine PlayerModelLoader::CreateOneByOne(std::vector<std::shared_ptr<SpawnInfoMessageData>> players) {
  for (const auto& player : players) {
    if (player->IsDrone()) continue;
    std::vector<RoutineHandle> reads;
    for (const Ref<Mesh>& mesh : MeshesOf(m_world, *player)) reads.push_back(m_world.Run(mesh->Prepare()));
    for (RoutineHandle& read : reads) co_await read;
    auto warming = WarmHeap();  // takes at least one frame
    co_await warming;
    const Ref<Node> modelTemplate = m_world.Get<Content>()->Load<Node>(ModelTemplate);
    Node& model = *CreateMatchPlayerModel(modelTemplate, {}, {}, player).m_playerModel;
    model.KeepAcrossScenes();
    model.SetActive(false);
  }
  co_await NextFrame();  // code that waits for the models continues in a frame of its own
}

MatchPlayerModelData& PlayerModelLoader::CreateMatchPlayerModel(Ref<Node> modelTemplate, Vec3 position, Quat rotation,
                                                                std::shared_ptr<const SpawnInfoMessageData> spawnInfo) {
  const CustomizationManager& wardrobe = *m_world.Get<CustomizationManager>();
  const BodyType bodyType = spawnInfo->m_custom.m_PhysicalAspect.m_BodyType;
  const Ref<Node> model = m_world.Instantiate(modelTemplate, {.m_pose = Pose{position, rotation}});
  wardrobe.CustomizeCharacter(*model, spawnInfo->m_presets, bodyType);
  const CustomizationManager::Tones tones = wardrobe.GetTopTones(spawnInfo->m_presets, bodyType);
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
  return FindModel([&](const SpawnInfoMessageData& player) { return &player == &spawnInfo; });
}

void PlayerModelLoader::DestroyAllModels() {
  m_creating.Stop();
  for (const MatchPlayerModelData& entry : std::exchange(m_PlayerModels, {})) {
    if (entry.m_playerModel) Destroy(*entry.m_playerModel);
  }
}

void PlayerModelLoader::DestroyModel(const MatchPlayerModelData& entry) {
  if (!entry.m_playerModel) return;
  Destroy(*entry.m_playerModel);
  m_PlayerModels.remove_if([&](const MatchPlayerModelData& other) { return &other == &entry; });
}

}  // namespace Zanter
