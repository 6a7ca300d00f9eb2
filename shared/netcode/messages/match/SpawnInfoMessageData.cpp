#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include <stdexcept>

namespace Zanter {

void SpawnInfoMessageData::CopyTo(SpawnInfoMessageData& destination, const TableSizes* tables) const {
  const bool isBeyond =
      tables && (m_pawnDescriptorID > tables->m_PawnDescriptors || m_pawnSettingsOverrideID > tables->m_PawnSettings);
  if (isBeyond || m_pawnDescriptorID < -1 || m_pawnSettingsOverrideID < -1)
    throw std::out_of_range("a spawn record names a pawn that isn't in the tables");
  std::vector<Ref<Preset>> presets = destination.m_presets;
  destination = *this;
  destination.m_presets = std::move(presets);
}

std::vector<std::string> SpawnInfoMessageData::GetCustoIds() const {
  const PlayerPresets& presets = m_custom.m_Presets;
  if (presets.IsFull()) return {presets.m_Full.m_BundleId};
  std::vector<std::string> ids;
  for (const PlayerPreset* preset : {&presets.m_Head, &presets.m_Body, &presets.m_Hands, &presets.m_Feet}) {
    if (!preset->m_BundleId.empty()) ids.push_back(preset->m_BundleId);
  }
  return ids;
}

void SpawnInfoMessageData::LoadPresetAndParts(World& world) {
  const std::vector<std::string> ids = GetCustoIds();
  if (ids.empty()) return OnPresetsAndPartsLoadedCallback();
  m_Loader.OnPresetsAndPartsLoaded.Clear();
  m_Loader.OnPresetsAndPartsLoaded.Add(Bind<&SpawnInfoMessageData::OnPresetsAndPartsLoadedCallback>(this));
  m_Loader.Load(world, ids);
}

void SpawnInfoMessageData::OnPresetsAndPartsLoadedCallback() {
  m_presets = m_Loader.GetPresets();
  m_Loader.Unload();
  m_OnPresetsAndPartsLoaded.Raise(*this);
}

}  // namespace Zanter
