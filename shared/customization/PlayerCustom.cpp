/*
 * Keeps the items that a skater wears, where a valid full outfit hides the four single slots
 * without erasing them. Equipping finds its target through GetPreset, and the checks for equipped
 * items read the same slots. The schema functions list the fields of each struct.
 */
#include "shared/customization/PlayerCustom.h"

#include "engine/type/FieldWriter.h"
#include "shared/online/Shop.h"

namespace Zanter {

void PlayerPreset::Describe(Schema<PlayerPreset>& schema) {
  schema.Fields<&PlayerPreset::m_ItemId, &PlayerPreset::m_BundleId>();
}
void PlayerPresets::Describe(Schema<PlayerPresets>& schema) {
  schema.Fields<&PlayerPresets::m_Head, &PlayerPresets::m_Body, &PlayerPresets::m_Hands, &PlayerPresets::m_Feet,
                &PlayerPresets::m_Full>();
}
void PlayerPhysicalAspect::Describe(Schema<PlayerPhysicalAspect>& schema) {
  schema.Fields<&PlayerPhysicalAspect::m_BodyType>().Annotate<&PlayerPhysicalAspect::m_BodyType>(WrittenAsNumber());
}
void PlayerCustom::Describe(Schema<PlayerCustom>& schema) {
  schema.Fields<&PlayerCustom::m_Presets, &PlayerCustom::m_PhysicalAspect>();
}

PlayerPreset* PlayerPresets::GetPreset(Presets slot) {
  switch (slot) {
    case Presets::Head: return &m_Head;
    case Presets::Body: return &m_Body;
    case Presets::Hands: return &m_Hands;
    case Presets::Feet: return &m_Feet;
    case Presets::Full: return &m_Full;
  }
  // Reached only by a number outside the enum, which a cast can produce. Equip then changes
  // nothing.
  return nullptr;
}

void PlayerPresets::Validate() {
  const auto fill = [](PlayerPreset& preset, std::string_view itemId, std::string_view bundleId) {
    // Only the bundle id decides whether a slot is empty. Both ids are replaced together, so they
    // keep describing the same item.
    if (preset.m_BundleId.empty()) preset = {std::string(itemId), std::string(bundleId)};
  };
  // m_Full is left out because a default outfit there would make IsFull true and hide the other
  // slots.
  fill(m_Head, DefaultHeadItemId, DefaultHeadBundleId);
  fill(m_Body, DefaultBodyItemId, DefaultBodyBundleId);
  fill(m_Hands, DefaultHandsItemId, DefaultHandsBundleId);
  fill(m_Feet, DefaultFeetItemId, DefaultFeetBundleId);
}

void PlayerPresets::Equip(Presets slot, const PlayerPreset& item) {
  PlayerPreset* preset = GetPreset(slot);
  if (!preset) return;
  *preset = item;
  // The other slots still hold their items from before the outfit. Equipping gloves over an outfit
  // therefore brings back the earlier head, body and feet.
  if (slot != Presets::Full) m_Full.Reset();
}

void PlayerPresets::Equip(const InventoryItem& item) {
  if (item.m_ShopItem) Equip(item.m_ShopItem->m_PresetType, {item.m_itemId, item.m_ShopItem->GetBundleId()});
}

bool PlayerPresets::IsEquiped(const InventoryItem& item) const { return IsItemEquiped(item.m_itemId); }

bool PlayerPresets::IsEquiped(std::string PlayerPreset::*field, std::string_view id) const {
  // Empty slots hold empty strings, so without this check an empty id would match any of them.
  if (id.empty()) return false;
  if (m_Full.IsValid()) return m_Full.*field == id;
  for (const PlayerPreset* preset : {&m_Head, &m_Body, &m_Hands, &m_Feet}) {
    if (preset->*field == id) return true;
  }
  return false;
}

}  // namespace Zanter
