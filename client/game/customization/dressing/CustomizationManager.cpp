#include "client/game/customization/dressing/CustomizationManager.h"

#include "base/logging/Logs.h"
#include "client/game/customization/baking/SkaterBaker.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/world/World.h"
#include "shared/customization/CharacterPhysicalAspectData.h"
#include "shared/customization/ToneCombination.h"

#include <cmath>

namespace Zanter {
namespace {

void ApplyPartOverrides(const CharacterCustomization::PartOverrides& overrides, SkinnedModel& model) {
  if (overrides.m_sourceMaterial) model.SetMaterial(overrides.m_sourceMaterial);
  if (overrides.m_regionMask) model.OwnMaterial().Set("_MainTex", overrides.m_regionMask);
  if (const auto& tone = overrides.m_mainTone) {
    model.OwnMaterial().Set("_LightToneColor", tone->m_LightToneColor);
    model.OwnMaterial().Set("_MediumToneColor", tone->m_MidToneColor);
    model.OwnMaterial().Set("_DarkToneColor", tone->m_DarkToneColor);
    // For shaders that don't support regions with different colours.
    model.OwnMaterial().Set("colour", tone->m_MidToneColor);
  }
  if (const auto& tone = overrides.m_logoTone) {
    model.OwnMaterial().Set("_LogoLightToneColor", tone->m_LightToneColor);
    model.OwnMaterial().Set("_LogoMediumToneColor", tone->m_MidToneColor);
    model.OwnMaterial().Set("_LogoDarkToneColor", tone->m_DarkToneColor);
  }
}

template <class T> T MaterialValue(const Material& material, NameId name, T defaultValue = {}) {
  const T* value = std::get_if<T>(material.Values().Find(name));
  return value ? *value : defaultValue;
}

}  // namespace

void CustomizationManager::Describe(Schema<CustomizationManager>& schema) {
  using T = CustomizationManager;
  schema.Fields<&T::m_DefaultHeadParts, &T::m_DefaultBodyParts, &T::m_DefaultHandsParts, &T::m_DefaultFeetParts>();
}

Ref<Node> CustomizationManager::PartTemplate::Instantiate(Node& parent) const {
  const Ref<Node> instance = parent.GetWorld()->Instantiate(m_template, {.m_parent = &parent});
  if (const auto model = instance->Find<SkinnedModel>(In::Children))
    ApplyPartOverrides(m_part->m_PartOverrides, *model);
  return instance;
}

Ref<Node> CustomizationManager::InstantiateBody(BodyType bodyType, Node& parent) {
  const auto* bodies = parent.GetWorld()->Get<CharacterPhysicalAspectData>();
  if (const Ref<Node> body = bodies ? bodies->GetBodyTypeTemplate(bodyType) : nullptr) {
    return parent.GetWorld()->Instantiate(body, {.m_parent = &parent});
  }
  static bool s_wasLogged = false;
  if (!std::exchange(s_wasLogged, true)) Logs::LogError(Logs::Cat::GAMEPLAY, "There is no body of type {0}", bodyType);
  return nullptr;
}

void CustomizationManager::CustomizeCharacter(Node& model, PresetList presets, BodyType bodyType) const {
  Node* stand = model.Child("Baker");
  const Ref<SkaterBaker> baker = stand ? stand->Find<SkaterBaker>() : nullptr;
  if (!baker) return;
  baker->m_SkaterBody = InstantiateBody(bodyType, *stand);
  if (!baker->m_SkaterBody) return;
  for (const PartTemplate& part : GetSkaterTemplates(presets, bodyType))
    baker->m_SkaterParts.push_back(part.Instantiate(*stand));
  baker->BakeSkater();
}

CustomizationManager::Templates CustomizationManager::GetSkaterTemplates(PresetList presets, BodyType bodyType) const {
  Templates all = GetPresetTemplates(presets, Presets::Full, bodyType);
  if (!all.empty()) return all;
  for (const Presets slot : {Presets::Head, Presets::Body, Presets::Hands, Presets::Feet}) {
    std::ranges::copy(GetPresetTemplates(presets, slot, bodyType), std::back_inserter(all));
  }
  return all;
}

CustomizationManager::Templates CustomizationManager::GetPresetTemplates(PresetList presets, Presets slot,
                                                                         BodyType bodyType) const {
  const auto preset = std::ranges::find_if(presets, [&](const Ref<Preset>& p) { return p && p->m_PresetType == slot; });
  return preset == presets.end() ? GetPresetDefaultTemplates(slot, bodyType) : GetPresetTemplates(**preset, bodyType);
}

CustomizationManager::Templates CustomizationManager::GetPresetTemplates(const Preset& preset,
                                                                         BodyType bodyType) const {
  Templates templates;
  for (const Ref<Part>& part : preset.GetParts())
    templates.push_back({part, part ? part->GetTemplate(bodyType) : nullptr});
  const bool isComplete =
      std::ranges::all_of(templates, [](const PartTemplate& part) { return bool(part.m_template); });
  return preset.IsPartLoaded() && isComplete && !templates.empty()
             ? templates
             : GetPresetDefaultTemplates(preset.m_PresetType, bodyType);
}

CustomizationManager::Templates CustomizationManager::GetPresetDefaultTemplates(Presets slot, BodyType bodyType) const {
  Templates templates;
  for (const Ref<Part>& part : GetDefaultParts(slot)) {
    if (const Ref<Node> cut = part ? part->GetTemplate(bodyType) : nullptr) templates.push_back({part, cut});
  }
  return templates;
}

std::span<const Ref<Part>> CustomizationManager::GetDefaultParts(Presets slot) const {
  switch (slot) {
    case Presets::Head: return m_DefaultHeadParts;
    case Presets::Body: return m_DefaultBodyParts;
    case Presets::Hands: return m_DefaultHandsParts;
    case Presets::Feet: return m_DefaultFeetParts;
    default: return {};
  }
}

CustomizationManager::Tones CustomizationManager::GetTopTones(PresetList presets, BodyType bodyType) const {
  const Templates templates = GetSkaterTemplates(presets, bodyType);
  if (templates.empty()) return {};
  const PartTemplate* top = &templates.front();
  for (const PartTemplate& part : templates) {
    if (part.m_template->Name().find("Part_Top") != std::string::npos) top = &part;
  }
  const auto& overrides = top->m_part->m_PartOverrides;
  const auto model = top->m_template->Find<SkinnedModel>(In::Children);
  const Ref<Material> material = overrides.m_sourceMaterial ? overrides.m_sourceMaterial
                                 : model                    ? model->GetMaterial()
                                                            : nullptr;
  if (!material) return {};

  const auto shirtTone = FanShirtTone(std::lrint(MaterialValue<float>(*material, "_ToneUsedForFanShirt")));
  if (const auto& tone = overrides.m_mainTone)
    return {tone->m_LightToneColor, tone->m_MidToneColor, tone->m_DarkToneColor, shirtTone};
  const auto tone = [&](NameId name) {
    return MaterialValue(*material, name, MaterialValue<Colour>(*material, "colour"));
  };
  return {tone("_LightToneColor"), tone("_MediumToneColor"), tone("_DarkToneColor"), shirtTone};
}

}  // namespace Zanter
