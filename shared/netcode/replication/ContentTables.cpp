#include "shared/netcode/replication/ContentTables.h"

#include "base/logging/Logs.h"
#include "engine/content/Content.h"
#include "engine/data/Crc32.h"
#include "engine/text/Format.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/match/effects/GameModeEffectList.h"
#include "shared/pawn/data/PawnUtils.h"

extern const char SharedCode[];  // the checksum of the sources in shared/, which the build writes

namespace Zanter {
namespace {

/// Folders that client and server both read, in addition to WireFolders. Others, such as texts and sounds, don't
/// concern the server.
constexpr std::string_view s_simulatedFolders[] = {"Effects/",    "Gameplay/",        "Global/",
                                                   "Scenes/Map_", "Templates/Arena/", "Tutorial/"};

uint32_t HashOf(const Content& content) {
  std::string all = SharedCode;
  for (const std::string& path : ContentTables::SharedPaths(content)) {
    all += path + content.LoadText(path + ".json").value_or("");
  }
  return Crc32::Get(all);
}

}  // namespace

std::vector<std::string> ContentTables::SharedPaths(const Content& content) {
  std::vector<std::string> paths = content.PathsBelow("");
  std::erase_if(paths, [](const std::string& path) {
    const auto isAbove = [&](std::string_view folder) { return path.starts_with(folder); };
    return std::ranges::none_of(s_simulatedFolders, isAbove) && std::ranges::none_of(WireFolders, isAbove);
  });
  return paths;
}

ContentTables::ContentTables(Content& content) : m_content(&content) {
  const PawnUtils assets(content, nullptr);
  m_sizes = {.m_PawnDescriptors = assets.m_PawnDescriptors.Count(),
             .m_PawnSettings = assets.m_PawnSettings.Count(),
             .m_Projectiles = assets.m_Projectiles.Count(),
             .m_BehaviorData = assets.m_BehaviorData.Count()};
  for (const Ref<BaseAbilityData>& ability : assets.m_Abilities) m_sizes.m_Abilities.push_back(ability->GetPoolID());
  const auto bot = std::ranges::find_if(assets.m_BehaviorData, &BehaviorData::ReplacesPlayer, &Ref<BehaviorData>::Get);
  if (bot != assets.m_BehaviorData.end()) m_sizes.m_BotBehavior = assets.m_BehaviorData.ResolveID(bot->Get());
  m_effectLists = AssetIds(content.LoadAll<GameModeEffectList>("EffectLists"));
  m_hash = HashOf(content);
  m_text = Format("Content {0:X8}:", m_hash);
  for (const std::string_view folder : WireFolders)
    m_text += Format(" {0} {1}", folder, content.PathsBelow(folder).size());
}

std::unique_ptr<Node> ContentTables::BuildArena(std::string_view name) const {
  const auto scenes = m_content ? AvailableScenesData::GetOrLoadAsset(*m_content) : nullptr;
  const ArenaSceneData* arena = scenes ? scenes->FindArena(name) : nullptr;
  return arena ? m_content->Build(arena->m_path) : nullptr;
}

int32_t ContentTables::EffectList(std::string_view name) const {
  const auto found = std::ranges::find(m_effectLists, name, [](const auto& list) { return list->Name(); });
  return found == m_effectLists.end() ? -1 : int32_t(found - m_effectLists.begin());
}

std::string ContentTables::Version(std::string_view networkVersion) const {
  return Format("{0} {1:X8}", networkVersion, m_hash);
}

bool ContentTables::AreOf(std::string_view version) const { return version.ends_with(Version("")); }

void ContentTables::LogForMatch(std::string_view whose, const PositionRanges& positions,
                                std::span<const uint32_t> networkIds) const {
  const auto bits = [](const auto& range) { return range ? range->GetRequiredBits() : 0; };
  const std::string_view ids(reinterpret_cast<const char*>(networkIds.data()), networkIds.size_bytes());
  Logs::LogAlways(Logs::Cat::NETWORK, "{0}: {1}; positions of {2}, {3} and {4} bits; {5} networked states {6:X8}",
                  whose, m_text, bits(positions.Float_Position_X), bits(positions.Float_Position_Y),
                  bits(positions.Float_Position_Z), networkIds.size(), Crc32::Get(ids));
}

}  // namespace Zanter
