#include "shared/assets/AvailableScenesData.h"

#include "base/settings/ParseValue.h"
#include "base/utils/Utils.h"
#include "engine/content/Content.h"
#include "engine/content/Scenes.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Zanter {
std::string_view ArenaSceneData::SubSceneData::Name() const { return Utils::GetSceneNameFromPath(m_path); }
std::string_view ArenaSceneData::Name() const { return Utils::GetSceneNameFromPath(m_path); }
bool ArenaSceneData::CanBeLoaded(const Scenes& scenes) const { return std::ranges::count(scenes.All(), Name()) > 0; }

Ref<AvailableScenesData> AvailableScenesData::GetOrLoadAsset(Content& content) {
  return content.Load<AvailableScenesData>("AvailableScenesData/AvailableScenesData");
}

const ArenaSceneData* AvailableScenesData::FindArena(std::string_view name) const {
  const auto found = std::ranges::find(m_arenaScenesDatas, name, &ArenaSceneData::Name);
  return found == m_arenaScenesDatas.end() ? nullptr : &*found;
}

bool AvailableScenesData::IsMenuScene(std::string_view name) const {
  return EqualsIgnoringCase(name, m_menuSceneName) || EqualsIgnoringCase(name, m_hudSceneName) ||
         EqualsIgnoringCase(name, m_endMatchSceneName);
}

void ArenaSceneData::SubSceneData::Describe(Schema<SubSceneData>& schema) { schema.Fields<&SubSceneData::m_path>(); }

void ArenaSceneData::GameModeBluePrintData::Describe(Schema<GameModeBluePrintData>& schema) {
  schema.Fields<&GameModeBluePrintData::m_type>();
}

void ArenaSceneData::Describe(Schema<ArenaSceneData>& schema) {
  schema.Fields<&ArenaSceneData::m_path, &ArenaSceneData::m_type, &ArenaSceneData::m_subSceneData,
                &ArenaSceneData::m_gameModeBluePrintDatas>();
}

void AvailableScenesData::Describe(Schema<AvailableScenesData>& schema) {
  schema.Fields<&AvailableScenesData::m_menuSceneName, &AvailableScenesData::m_hudSceneName,
                &AvailableScenesData::m_endMatchSceneName, &AvailableScenesData::m_arenaScenesDatas>();
}

}  // namespace Zanter
