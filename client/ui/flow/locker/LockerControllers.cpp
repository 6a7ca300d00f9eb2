#include "client/ui/flow/locker/LockerControllers.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerModule.h"
#include "client/game/startup/boot/Main.h"
#include "engine/content/Content.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

PlayerModule* FindPlayerModule() {
  return OnlineManager::Current() ? OnlineManager::Current()->PlayerModule() : nullptr;
}

PlayerPresets WornPresets() { return FindPlayerModule() ? FindPlayerModule()->GetPresets() : PlayerPresets(); }

constexpr auto NotSignedIn = ZanterResult::Code::Module_Player_Disabled;

}  // namespace

// LocalInventory

InventoryItem LocalInventory::Entry::ToItem() const {
  return {.m_itemId = m_itemId,
          .m_quantity = 1,
          .m_ShopItem = ShopItem{.m_nameId = Tessaryn::Localization::LocalizationDB::Localize(m_nameLocId),
                                 .m_itemId = m_itemId,
                                 .m_type = std::string(NameOf(m_slot)),
                                 .m_obj = {.m_bundles = {m_bundleId}},
                                 .m_ShopItemType = ShopItemType::Preset,
                                 .m_PresetType = m_slot}};
}

void LocalInventory::Entry::Describe(Schema<Entry>& schema) {
  schema.Fields<&Entry::m_itemId, &Entry::m_bundleId, &Entry::m_slot, &Entry::m_nameLocId>();
}

void LocalInventory::Describe(Schema<LocalInventory>& schema) { schema.Fields<&LocalInventory::m_items>(); }

// UIControllerInventory

void UIControllerInventory::RegisterEvents() {
  if (OnlineManager* online = Main::OnlineManager())
    online->ConnectToModule<PlayerModule>(Bind<&UIControllerInventory::OnPlayerModuleRunningChanged>(this), true,
                                          false);
}

void UIControllerInventory::UnregisterEvents() {
  if (OnlineManager* online = Main::OnlineManager())
    online->DisconnectFromModule<PlayerModule>(Bind<&UIControllerInventory::OnPlayerModuleRunningChanged>(this), false);
}

void UIControllerInventory::OnPlayerModuleRunningChanged(OnlineModule&, bool running) {
  if (running) FireDataUpdated();
}

bool UIControllerInventory::IsDataLoaded() const { return FindPlayerModule(); }

void UIControllerInventory::FireDataUpdated() {
  if (IsDataLoaded()) OnDataUpdated.Raise();
}

std::string UIControllerInventory::GetCustomizationPresetBundleId(Presets slot) const {
  PlayerPresets presets = WornPresets();
  const PlayerPreset* preset = presets.GetPreset(slot);
  return preset ? preset->m_BundleId : "";
}

std::string UIControllerInventory::GetEquipedBundleId(Presets slot) const {
  const std::string bundleId = GetCustomizationPresetBundleId(slot);
  return WornPresets().IsBundleEquiped(bundleId) ? bundleId : "";
}

std::vector<InventoryItem> UIControllerInventory::GetPresetsInventoryItems(Presets slot) const {
  std::vector<InventoryItem> items;
  const auto inventory = Main::Instance->GetWorld().Get<Content>()->Load<LocalInventory>(LocalInventory::AssetPath);
  if (!inventory) return items;
  for (const LocalInventory::Entry& entry : inventory->m_items) {
    if (entry.m_slot == slot) items.push_back(entry.ToItem());
  }
  return items;
}

PlayerPhysicalAspect UIControllerInventory::GetPhysicalAspect() const {
  return IsDataLoaded() ? FindPlayerModule()->GetPhysicalAspect() : PlayerPhysicalAspect();
}

ZanterResult UIControllerInventory::UpdateCustomizationPresetType(const InventoryItem& item) {
  if (!IsDataLoaded()) return NotSignedIn;
  PlayerPresets presets = WornPresets();
  presets.Equip(item);
  ItemEquipped.Raise(item);
  return FindPlayerModule()->SetPresets(presets);
}

ZanterResult UIControllerInventory::UpdatePhysicalAspect(const PlayerPhysicalAspect& aspect) {
  return IsDataLoaded() ? FindPlayerModule()->UpdatePhysicalAspect(aspect) : NotSignedIn;
}

ZanterResult UIControllerInventory::ApplyCustomizationChanges() {
  return IsDataLoaded() ? FindPlayerModule()->ApplyCustomisation() : NotSignedIn;
}

}  // namespace Zanter
