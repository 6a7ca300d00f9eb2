#include "client/netcode/messages/SpawnInfoMessageData.h"

namespace Zanter {

std::vector<std::string> SpawnInfoMessageData::GetCustoIds() const {
  const PlayerPresets& presets = m_custom.m_Presets;
  if (presets.IsFull()) return {presets.m_Full.m_BundleId};
  std::vector<std::string> ids;
  for (const PlayerPreset* preset : {&presets.m_Head, &presets.m_Body, &presets.m_Hands, &presets.m_Feet}) {
    if (!preset->m_BundleId.empty()) ids.push_back(preset->m_BundleId);
  }
  return ids;
}

}  // namespace Zanter
