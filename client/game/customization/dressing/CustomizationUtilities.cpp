#include "client/game/customization/dressing/CustomizationUtilities.h"

#include "base/logging/Logs.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/object/Node.h"
#include "engine/render/Model.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/customization/CharacterPhysicalAspectData.h"
#include "shared/match/data/GameStartConfig.h"
#include "shared/pawn/data/PawnDescriptor.h"

namespace Zanter {
namespace {

Ref<TeamCustomizationSettings> Settings() {
  const Ref<GlobalConfigsAsset> configs = Main::Instance ? Main::Instance->GlobalConfigsAsset() : nullptr;
  if (configs && configs->m_TeamCustomizationSettings) return configs->m_TeamCustomizationSettings;
  Logs::LogError(Logs::Cat::GAMEPLAY,
                 "TeamCustomization : There is no provided TeamCustomizationSetttings in the "
                 "global config, team customization will be disabled.");
  return {};
}

uint8_t LocalTeam() { return Main::Instance->DataManager().m_lastGameStartConfig.m_playerTeam; }

}  // namespace

Colour CustomizationUtilities::RetrieveTeamColor(uint8_t team, bool secondary) {
  const Ref<TeamCustomizationSettings> settings = Settings();
  return settings ? settings->GetTeamColor(LocalTeam(), team, secondary) : Colour{1, 0, 1, 1};
}

std::string CustomizationUtilities::RetrieveTeamName(uint8_t team) {
  const Ref<TeamCustomizationSettings> settings = Settings();
  return settings ? settings->GetTeamName(LocalTeam(), team) : "Black";
}

Ref<TeamCustomizationDescriptor> CustomizationUtilities::RetrieveTeamCustomizationDescriptor(uint8_t team) {
  const Ref<TeamCustomizationSettings> settings = Settings();
  if (!settings) return {};
  return settings->GetTeamCustomizationDescriptor(LocalTeam(), team);
}

const std::string& CustomizationUtilities::ResolvePlayerSkin(const GameStartConfig& config) {
  return config.m_selectedPawnSkin;
}

void CustomizationUtilities::ApplySkin(const Node& pawn, const PawnDescriptor& descriptor, std::string_view skinName) {
  const PawnSkinDescriptor* skin = descriptor.GetSkin(skinName);
  if (!skin) return;
  for (const Ref<SkinnedModel>& model : pawn.FindAll<SkinnedModel>()) {
    const auto& materials = skin->GetMaterialsForObject(model->GetNode());
    if (!materials.empty()) model->SetMaterials(materials);
  }
}

void CustomizationUtilities::ApplyComplexion(const Node& pawn, BodyType bodyType) {
  const auto* bodies = pawn.GetWorld()->Get<CharacterPhysicalAspectData>();
  const Ref<Node> body = bodies ? bodies->GetBodyTypeTemplate(bodyType) : nullptr;
  const Ref<SkinnedModel> bare = body ? body->Find<SkinnedModel>(In::Children) : nullptr;
  if (!bare) return;
  const auto isSkin = [](const Ref<Material>& material) { return material && material->ShaderName() == "skin"; };
  const auto skin = std::ranges::find_if(bare->Materials(), isSkin);
  if (skin == bare->Materials().end()) return;
  for (const Ref<SkinnedModel>& model : pawn.FindAll<SkinnedModel>()) {
    std::vector<Ref<Material>> materials = model->Materials();
    std::ranges::replace_if(materials, isSkin, *skin);
    model->SetMaterials(std::move(materials));
  }
}

void CustomizationUtilities::ApplyWeaponSkin(const Ref<Node>& leftItem, const Ref<Node>& rightItem,
                                             const PawnDescriptor& descriptor, std::string_view skinName) {
  const PawnSkinDescriptor* skin = descriptor.GetSkin(skinName);
  if (!skin) return;
  ApplyWeaponSkin(leftItem, skin->m_LeftHandWeaponMaterials);
  ApplyWeaponSkin(rightItem, skin->m_RightHandWeaponMaterials);
}

void CustomizationUtilities::ApplyWeaponSkin(const Ref<Node>& item, const PawnSkinDescriptor::MaterialList& materials) {
  if (!item || materials.empty()) return;
  for (const Ref<Model>& model : item->FindAll<Model>()) {
    if (!dynamic_cast<const SkinnedModel*>(model.Get())) model->SetMaterials(materials);
  }
}

void CustomizationUtilities::ApplyTeamColor(const Node& pawn, uint8_t team) {
  for (const Ref<Model>& model : pawn.FindAll<Model>()) {
    if (model->GetNode().Name().find(TeamTag) != std::string::npos) model->SetValue("colour", RetrieveTeamColor(team));
  }
}

}  // namespace Zanter
