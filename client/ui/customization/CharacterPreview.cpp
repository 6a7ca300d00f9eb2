/*
 * Shows the selected shop item on the character in the menus. One component dresses the character,
 * one aims the camera and one turns the model. The first two react to OnSelected and use the
 * preview setup that they look up in OnAwake. Without a Menu, dressing and turning are skipped.
 */
#include "client/ui/customization/CharacterPreview.h"

#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "shared/online/Shop.h"

namespace Zanter {

void CharacterPreview::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_setupPlayerPreview = UiMenuSetupPlayerPreview::Find(Menu::MenuSetup::PlayerCustomization);
}

void CharacterPreview::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  // Relies on OnAwake having looked up the preview setup.
  m_uiCharacterInputControl->Initialize(m_setupPlayerPreview, true, false, false);
}

void CharacterPreview::PreviewItem(const ShopItem& item) {
  if (Menu::Get()) Menu::Get()->PlayerCustomizer()->UpdatePresetVisual({{item.m_PresetType, item.GetBundleId()}});
}

void CharacterPreview::DeactivatePreview() {
  if (Menu::Get()) Menu::Get()->PlayerCustomizer()->ReinitializeCustomization(false);
  if (m_setupPlayerPreview) m_setupPlayerPreview->FocusCamera(Presets::Full);
}

void CharacterPreview::Describe(Schema<CharacterPreview>& schema) {
  schema.Fields<&CharacterPreview::m_uiCharacterInputControl>();
}

void CharacterPreviewFocusCamera::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  m_setupPlayerPreview = UiMenuSetupPlayerPreview::Find(Menu::MenuSetup::PlayerCustomization);
}

void CharacterPreviewFocusCamera::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  // The slot survives while the component is disabled, so the camera returns to it. With no
  // selection, the camera is left alone.
  if (m_lastSelected) UpdateFocus();
}

void CharacterPreviewFocusCamera::OnSelected(const ShopItem* item) {
  // Keeps the slot and not the pointer, so the item needn't outlive this call.
  m_lastSelected = item ? std::optional(item->m_PresetType) : std::nullopt;
  UpdateFocus();
}

void CharacterPreviewFocusCamera::UpdateFocus() {
  if (m_setupPlayerPreview) m_setupPlayerPreview->FocusCamera(m_lastSelected.value_or(Presets::Full));
}

void CharacterPreviewRotator::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  if (Menu::Get()) m_playerCustomizerHelper = Menu::Get()->PlayerCustomizer();
}

void CharacterPreviewRotator::OnUpdate(float) {
  // The helper is looked up once, in OnAwake; if there was no Menu then, the updates do nothing.
  if (m_playerCustomizerHelper) m_playerCustomizerHelper->RotateModel();
}

}  // namespace Zanter
