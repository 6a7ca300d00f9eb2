#include "server/Lineup.h"

#include "engine/object/Node.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/text/Utf8.h"
#include "shared/bots/data/AISettings.h"
#include "shared/bots/data/BehaviorData.h"
#include "shared/bots/data/BotCharacterSelector.h"
#include "shared/bots/data/BotDescriptor.h"
#include "shared/bots/data/NameGenerator.h"
#include "shared/match/spawning/NPCSpawner.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/pawn/data/PawnUtils.h"

#include <algorithm>
#include <numeric>

namespace Zanter::Server {
namespace {

constexpr uint8_t BotBehavior = 9;
constexpr float CircleRadius = 8, CircleSpeed = 30;  // metres; degrees per second

Quat OnCircle(size_t index, size_t count, double time) {
  return Quat::AngleAxis(360 * float(index) / float(count) + CircleSpeed * float(time), Vec3::Up);
}

void SetPose(SpawnInfoMessageData& pawn, Quat direction) {
  pawn.m_position = direction * Vec3::Forward * CircleRadius;
  pawn.m_rotation = direction * Quat::AngleAxis(90, Vec3::Up);  // along the circle
}

/// Shortens the texts that a player has sent. Those of all players must fit into one frame, which starts the match.
void ShortenTexts(SpawnInfoMessageData& pawn) {
  constexpr size_t longest = 256;  // bytes
  const auto shorten = [](std::string& text) { text.resize(FirstBytes(text, longest).size()); };
  for (std::string* text : {&pawn.m_name, &pawn.m_profileID, &pawn.m_pawnSkin}) shorten(*text);
  for (int32_t slot = 0; PlayerPreset* item = pawn.m_custom.m_Presets.GetPreset(Presets(slot)); ++slot) {
    shorten(item->m_ItemId);
    shorten(item->m_BundleId);
  }
}

const AISettings* SettingsOf(const PawnUtils* characters) {
  return characters && characters->m_GlobalConfigs ? characters->m_GlobalConfigs->m_AISettings.Get() : nullptr;
}

}  // namespace

uint32_t Lineup::Seats() const {
  const int players = int(ExpectedPlayers());
  const bool isAlone = m_order.m_Bots == BotSpawnMode::Disabled || m_order.m_Mode == GameModeType::Tutorial;
  const int all = isAlone                                     ? players
                  : m_order.m_Bots == BotSpawnMode::FillTeams ? std::max(players, m_teams * PlayersPerTeam)
                                                              : players + 1;
  return uint32_t(std::min(all, MaxPawns));
}

std::vector<uint32_t> Lineup::Spectators() const {
  std::vector<uint32_t> ids(m_order.m_Spectators);
  std::iota(ids.begin(), ids.end(), ExpectedPlayers() + 1);
  return ids;
}

void Lineup::SetUp(const Authentications& players, const TableSizes& tables, const PawnUtils* characters) {
  m_botBehavior = tables.m_BotBehavior;
  NameBots(players, characters);
  DressBots(characters);
  const bool hasOfficial = characters && !characters->GetOfficialPawnDescriptors().empty();
  const int32_t defaultCharacter =  // for players without a valid choice
      !hasOfficial ? std::min(tables.m_PawnDescriptors - 1, 0)
                   : characters->ResolvePawnDescriptorID(characters->ResolveWeaponClass(WeaponClass::SwordAndShield));
  m_pawns.clear();
  m_npcs = 0;
  for (size_t seat = 0; seat < Seats(); ++seat) {
    auto pawn = std::make_shared<SpawnInfoMessageData>();
    pawn->m_networkId = IdOf(seat);
    pawn->m_playerID = uint8_t(pawn->m_networkId);
    pawn->m_playerSpawnIndex = int32_t(seat);
    pawn->m_team = SpawnInfoMessageData::NoTeam;
    SetPose(*pawn, OnCircle(seat, Seats(), 0));
    m_pawns.push_back(std::move(pawn));
    Leave(IdOf(seat));
  }
  for (const auto& [id, player] : players) {
    SpawnInfoMessageData& pawn = *m_pawns[SeatOf(id)];
    // The tutorial's script requires a certain team and character.
    const bool mayChoose = m_order.m_Mode != GameModeType::Tutorial;
    const bool hasChosen = mayChoose && player->m_pawnDescriptorID < tables.m_PawnDescriptors;
    pawn.m_team = mayChoose ? TeamFor(*player) : 0;
    pawn.m_pawnDescriptorID = hasChosen ? player->m_pawnDescriptorID : defaultCharacter;
    Join(id, *player);
  }
  Random random(m_order.m_Seed);
  std::map<uint8_t, int32_t> teamSizes;
  for (const auto& pawn : m_pawns) {
    // The only bot has the seat after those of the players.
    const bool isAlly =
        m_order.m_Bots == BotSpawnMode::SingleAlly && pawn->m_playerSpawnIndex == int32_t(ExpectedPlayers());
    if (pawn->m_team == SpawnInfoMessageData::NoTeam) pawn->m_team = isAlly ? m_pawns[0]->m_team : SmallestTeam();
    pawn->m_playerIdInTeam = teamSizes[pawn->m_team]++;
    if (!pawn->m_isReplacementBot) continue;
    if (hasOfficial) {
      AssignCharacter(*pawn, *characters, random);
    } else {
      pawn->m_pawnDescriptorID = defaultCharacter;
    }
  }
}

void Lineup::AddNpcs(const NPCSpawner& spawner, const PawnUtils& characters) {
  const Ref<SpawnPoint> point = spawner.GetNode().Find<SpawnPoint>();
  if (!point) return;
  int32_t index = 0;
  for (const NPCSpawnEntry& entry : spawner.SpawnEntries()) {
    const BotDescriptor* bot = entry.m_BotDescriptor.Get();
    for (int32_t i = 0; bot && i < entry.m_SpawnCount && m_pawns.size() < MaxPawns; ++i, ++index, ++m_npcs) {
      const uint32_t id = IdOf(m_pawns.size());
      SpawnInfoMessageData& npc = *m_pawns.emplace_back(std::make_shared<SpawnInfoMessageData>());
      npc.m_networkId = npc.m_playerID = uint8_t(id);
      npc.m_team = entry.m_NPCTeam;
      npc.m_name = bot->m_GenerateName && bot->m_Generator ? bot->m_Generator->GetName() : bot->m_BotName;
      npc.m_pawnDescriptorID = characters.ResolvePawnDescriptorID(bot->m_PawnDescriptor.Get());
      npc.m_behaviorType = BotBehavior;
      npc.m_isReplacementBot = true;
      npc.m_behaviorDataID = characters.m_BehaviorData.ResolveID(
          (entry.m_BehaviorDataOverride ? entry.m_BehaviorDataOverride : bot->m_BehaviorData).Get());
      npc.m_assignedSpawnPointID = point->Identifier();
      npc.m_position = index == 0 ? point->GetNode().Position() : point->GetPositionAroundSpawnPoint(index);
      npc.m_rotation = point->GetNode().Rotation();
      npc.m_startSuspended = spawner.StartSuspended();
    }
  }
}

/// No bot gets the name of a player who is present. As each player may have the name of a bot, there are spare names.
void Lineup::NameBots(const Authentications& players, const PawnUtils* characters) {
  const AISettings* settings = SettingsOf(characters);
  NameGenerator* generator = settings ? settings->m_NameGenerator.Get() : nullptr;
  if (generator) generator->Restart(m_order.m_Seed);
  m_botNames.resize(Seats() + players.size());
  for (std::string& name : m_botNames) name = generator ? generator->GetName() : "";
  for (const auto& [id, player] : players) {
    const std::string taken = ToLowerCase(player->m_playerName);
    std::erase_if(m_botNames, [&](const std::string& name) { return ToLowerCase(name) == taken; });
  }
  m_botNames.resize(Seats());
  for (size_t seat = 0; seat < Seats(); ++seat) {
    if (m_botNames[seat].empty()) m_botNames[seat] = Format("Bot {0}", seat + 1);
  }
}

void Lineup::DressBots(const PawnUtils* characters) {
  const AISettings* settings = SettingsOf(characters);
  m_botOutfits.assign(Seats(), {});
  if (!settings || settings->m_Outfits.empty()) return;
  for (size_t i = 0; i < m_botOutfits.size(); ++i) {
    m_botOutfits[i] = settings->m_Outfits[(m_order.m_Seed + i) % settings->m_Outfits.size()];
  }
}

void Lineup::AssignCharacter(SpawnInfoMessageData& bot, const PawnUtils& characters, Random& random) const {
  const BotCharacterSelector selector(characters, SettingsOf(&characters), random);
  const PawnDescriptor& character = *selector.SelectPawnDescriptor({.m_playerSpawnInfos = m_pawns}, bot.m_team);
  BehaviorDataSelection::SelectionCriteria criteria;
  criteria.SetAgentType(AgentType::Bot);
  criteria.SetBotLevel(m_order.m_Difficulty);
  criteria.SetGameMode(m_order.m_Mode);
  criteria.SetTeamId(bot.m_team);
  criteria.SetWeaponClass(character.m_PawnWeaponClass);
  const int32_t behavior = selector.SelectBehaviorData(criteria);
  if (behavior != BotCharacterSelector::InvalidBehaviorDataID) bot.m_behaviorDataID = behavior;
  bot.m_pawnDescriptorID = characters.ResolvePawnDescriptorID(&character);
  const auto& skins = character.m_PawnSkins;
  if (!skins.empty()) bot.m_pawnSkin = skins[bot.m_networkId % skins.size()].m_Name;
}

uint8_t Lineup::TeamFor(const ClientAuthenticationMessageData& player) const {
  const std::string& id = player.m_qorserviceProfileID;
  const auto expected = std::ranges::find(m_order.m_Players, id, &Seat::m_ProfileId);
  const bool isExpected = !id.empty() && expected != m_order.m_Players.end();
  const uint8_t team = isExpected ? expected->m_Team : player.m_playerTeam;
  return team < m_teams ? team : SpawnInfoMessageData::NoTeam;
}

uint8_t Lineup::SmallestTeam() const {
  uint8_t smallest = 0;
  const auto sizeOf = [this](uint8_t team) {
    return std::ranges::count(m_pawns, team, [](const auto& pawn) { return pawn->m_team; });
  };
  for (uint8_t team = 1; team < m_teams; ++team) {
    if (sizeOf(team) < sizeOf(smallest)) smallest = team;
  }
  return smallest;
}

void Lineup::Join(uint32_t id, const ClientAuthenticationMessageData& player) {
  SpawnInfoMessageData& pawn = *m_pawns[SeatOf(id)];
  pawn.m_name = player.m_playerName.empty() ? Format("Player {0}", id) : player.m_playerName;
  pawn.m_profileID = player.m_qorserviceProfileID;
  pawn.m_pawnSkin = player.m_playerSkin;
  pawn.m_custom = player.m_playerCustom;
  ShortenTexts(pawn);
  pawn.m_behaviorType = 0;
  pawn.m_isReplacementBot = false;
  pawn.m_behaviorDataID = -1;
}

void Lineup::Leave(uint32_t id) {
  SpawnInfoMessageData& pawn = *m_pawns[SeatOf(id)];
  pawn.m_name = m_botNames[SeatOf(id)];
  pawn.m_profileID = pawn.m_pawnSkin = "";
  pawn.m_custom = m_botOutfits[SeatOf(id)];
  pawn.m_behaviorType = BotBehavior;
  pawn.m_isReplacementBot = true;
  pawn.m_behaviorDataID = m_botBehavior;
  pawn.m_botDifficulty = int32_t(m_order.m_Difficulty);
}

void Lineup::Move(double time) {
  for (size_t i = 0; i < m_pawns.size(); ++i) {
    if (m_pawns[i]->m_isReplacementBot) SetPose(*m_pawns[i], OnCircle(i, m_pawns.size(), time));
  }
}

}  // namespace Zanter::Server
