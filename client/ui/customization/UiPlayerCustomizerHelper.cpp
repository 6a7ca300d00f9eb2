#include "client/ui/customization/UiPlayerCustomizerHelper.h"

#include "client/game/customization/dressing/CustomizationManager.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/math/Random.h"
#include "engine/world/World.h"

namespace Zanter {

// One slot

UiPlayerCustomizerHelper::PresetData::PresetData(UiPlayerCustomizerHelper& helper, Presets slot)
    : m_helper(helper), m_presetType(slot) {
  m_presetLoader.OnPartsLoaded.Add(Bind<&PresetData::OnPartsLoaded>(this));
}

void UiPlayerCustomizerHelper::PresetData::Load(const std::string& bundleId) {
  if (m_isLoaded && bundleId == m_bundleId) return;
  m_isLoaded = false;
  m_bundleId = bundleId;
  m_presetLoader.Load(m_helper.GetWorld(), bundleId, true);
}

void UiPlayerCustomizerHelper::PresetData::OnPartsLoaded() {
  m_helper.LoadPreset(m_presetLoader.Preset(), m_presetType);
  m_isLoaded = true;
}

void UiPlayerCustomizerHelper::PresetData::Unload() {
  m_presetLoader.Unload();
  m_bundleId.clear();
  m_isLoaded = false;
  m_helper.UnloadPreset(m_presetType);
}

void UiPlayerCustomizerHelper::PresetData::Shutdown() {
  m_presetLoader.OnPartsLoaded.RemoveAllOf(this);
  m_presetLoader.Unload();
}

// Initialization and updates

void UiPlayerCustomizerHelper::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  for (const Presets slot : m_presetTypes) {
    m_presetContainer[slot] = GetNode().AddChild(Format("CONT_{0}", NameOf(slot)));
    m_presetContainer[slot]->SetActive(false);
    m_presetData[size_t(slot)] = std::make_unique<PresetData>(*this, slot);
  }
  if (m_body) ReinitializeCustomization(true);  // Initialize was called while this component was inactive
}

void UiPlayerCustomizerHelper::OnDestroying() {
  for (const auto& data : m_presetData) data->Shutdown();
}

void UiPlayerCustomizerHelper::OnUpdate(float) {
  const auto isLoaded = [&](Presets slot) { return DataOf(slot).IsLoaded(); };
  if (!m_visible && (isLoaded(Presets::Full) || std::ranges::all_of(SeparateSlots, isLoaded))) ShowBody();
}

void UiPlayerCustomizerHelper::Describe(Schema<UiPlayerCustomizerHelper>& schema) {
  schema.Fields<&UiPlayerCustomizerHelper::m_mainAnimator>();
}

// Dressing

void UiPlayerCustomizerHelper::Initialize(UIControllerInventory* inventoryController) {
  m_inventoryController = inventoryController;
  ChangeBodyType(inventoryController ? inventoryController->GetPhysicalAspect().m_BodyType
                                     : BodyType(GetWorld().GetRandom().Int(0, int(BodyType::SkinnyMale))));
}

void UiPlayerCustomizerHelper::ChangeBodyType(BodyType type) {
  if (m_body && type == m_currentBodyType) return;
  DestroyNow(m_body);
  m_currentBodyType = type;
  m_body = CustomizationManager::InstantiateBody(type, GetNode());
  if (!IsAwake()) return;
  for (const auto& data : m_presetData) data->Unload();  // clothes are made for one body type
  ReinitializeCustomization(true);
}

std::string UiPlayerCustomizerHelper::EquippedBundleId(Presets slot) const {
  return m_inventoryController ? m_inventoryController->GetCustomizationPresetBundleId(slot) : "";
}

void UiPlayerCustomizerHelper::ReinitializeCustomization(bool hideUntilLoaded) {
  if (!IsAwake()) return;
  if (hideUntilLoaded) SetBodyActive(false);
  UpdatePresetVisual({{Presets::Full, EquippedBundleId(Presets::Full)}});
  OnUpdate(0);  // shows the skater without an empty frame if everything is loaded already
  SyncAnimationPlayback();
}

/// Each slot keeps its old parts until the new ones are loaded. The skater is hidden when it changes between a full
/// outfit and separate slots.
void UiPlayerCustomizerHelper::UpdatePresetVisual(const BundleIds& bundleIds) {
  m_visible = false;
  const bool isOutfit = bundleIds.contains(Presets::Full) && !bundleIds.at(Presets::Full).empty();
  for (const Presets slot : m_presetTypes) {
    if ((slot == Presets::Full) != isOutfit)
      DataOf(slot).Unload();
    else
      DataOf(slot).Load(bundleIds.contains(slot) ? bundleIds.at(slot) : EquippedBundleId(slot));
  }
  if (std::exchange(m_isUsingFullBody, isOutfit) != isOutfit) SetBodyActive(false);
}

void UiPlayerCustomizerHelper::LoadPreset(Ref<Preset> preset, Presets slot) {
  UnloadPreset(slot);
  if (!m_body) return;
  const CustomizationManager& manager = *GetWorld().Get<CustomizationManager>();
  auto parts = preset ? manager.GetPresetTemplates(*preset, m_currentBodyType)
                      : manager.GetPresetDefaultTemplates(slot, m_currentBodyType);
  // There are no default parts for the slot of full outfits. If the outfit is unknown, the default skater is shown
  // instead of a naked body.
  if (parts.empty() && slot == Presets::Full) parts = manager.GetSkaterTemplates({}, m_currentBodyType);
  for (const CustomizationManager::PartTemplate& part : parts) part.Instantiate(*m_presetContainer.at(slot));
  SyncAnimationPlayback();
}

void UiPlayerCustomizerHelper::UnloadPreset(Presets slot) {
  const auto& parts = m_presetContainer.at(slot)->Children();
  while (!parts.empty()) DestroyNow(*parts.back());
}

// Visibility and animation

void UiPlayerCustomizerHelper::ShowBody() {
  m_visible = true;
  SetBodyActive(true);
  SyncAnimationPlayback();
}

void UiPlayerCustomizerHelper::SetBodyActive(bool active) {
  if (m_body) m_body->SetActive(active);
  for (const auto& [slot, container] : m_presetContainer) container->SetActive(active);
}

void UiPlayerCustomizerHelper::SyncAnimationPlayback() {
  if (!GetNode().IsActive()) return;
  const AnimationState state = m_mainAnimator->Now();
  for (const Ref<Animator>& animator : GetNode().FindAll<Animator>(In::Children, With::ActiveOnly)) {
    if (&animator->GetNode() == &GetNode()) continue;
    SetTransformOffset(animator->GetNode());
    if (animator->Graph() != m_mainAnimator->Graph()) animator->SetGraph(m_mainAnimator->Graph());
    animator->Play(state.m_id, 0, state.m_time, 0);
    animator->Step(0);  // applies the pose now; afterwards all animators advance in the frame's animation phase
  }
}

void UiPlayerCustomizerHelper::SetTransformOffset(Node& model) const {
  Node& main = m_mainAnimator->GetNode();
  const Vec3 position = main.LocalPose().m_position;
  if (position.y > 0) main.SetLocalPosition({position.x, -position.y, position.z});
  if (&model == &main) return;
  model.SetLocalPosition(main.LocalPose().m_position);
  model.SetLocalRotation(main.LocalPose().m_rotation);
}

void UiPlayerCustomizerHelper::RotateModel() {
  constexpr float DegreesPerSecond = 15;
  const Quat turn = Quat::AngleAxis(DegreesPerSecond * GetWorld().GetTime().Delta(), Vec3::Up);
  GetNode().SetLocalRotation(GetNode().LocalPose().m_rotation * turn);
}

}  // namespace Zanter
