#include "client/ui/hud/modes/ScoreDisplays.h"

#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/content/Content.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnUtils.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

Colour PaleTeamColor(uint8_t team) {
  return Lerp(CustomizationUtilities::RetrieveTeamColor(team), Colour::White, 0.5f);
}
const EndMatchScoreboard& LastMatch() { return Main::Instance->DataManager().m_LastEndMatchScoreboard; }

}  // namespace

const GameModeScoreboard* ScoresShownOn(ScreenType screen) {
  if (screen == ScreenType::PostMatchScoreboard) return &LastMatch().m_Scoreboard;
  const Ref<GameModeBase> mode = GameModeBase::Running();
  return mode ? &mode->Scoreboard() : nullptr;
}

// Score cells

void SingleScoreDisplay::Describe(Schema<SingleScoreDisplay>& schema) {
  using T = SingleScoreDisplay;
  schema.Fields<&T::m_Score, &T::m_Background, &T::m_MVPBanner, &T::m_MVPBannerColor>();
}

void SingleScoreDisplay::Initialize(uint8_t teamId, int32_t score, ScoreTypes type, Colour defaultColor,
                                    bool isLocalPlayer) {
  SetScore(std::to_string(score));
  SetBackgroundColor(isLocalPlayer                    ? defaultColor
                     : type == ScoreTypes::TotalScore ? CustomizationUtilities::RetrieveTeamColor(teamId)
                                                      : PaleTeamColor(teamId));
  SetFontProperties(type);
}

void SingleScoreDisplay::SetFontProperties(ScoreTypes type) {
  if (type != ScoreTypes::TotalScore) return;
  m_Score->m_bold = true;
  m_Score->m_alignX = AlignX::Right;
}

void SingleScoreDisplay::SetIsMVP(bool isMvp) {
  m_MVPBanner->SetActive(isMvp);
  SetBackgroundColor(m_MVPBannerColor);
}

// Rows

void PlayerScoreDisplay::Describe(Schema<PlayerScoreDisplay>& schema) {
  using T = PlayerScoreDisplay;
  schema.Optional<&T::m_PlayerName>();
  schema.Fields<&T::m_CurrentPlayer, &T::m_ClassIcon, &T::m_Background, &T::m_Container, &T::m_ScoreTemplate,
                &T::m_PlayerDefaultColor>();
  schema.Fields<&T::m_SwordAndShield, &T::m_SwordAndShieldSkin1, &T::m_BowAndArrow, &T::m_BowAndArrowSkin1,
                &T::m_Longsword, &T::m_LongswordSkin1, &T::m_Alchemist, &T::m_AlchemistSkin1>();
}

void PlayerScoreDisplay::Initialize(uint32_t playerId, uint8_t teamId, const GameModeScoreboard& scoreboard,
                                    ScreenType screenType) {
  m_PlayerId = playerId;
  m_TeamId = teamId;
  const bool isPostMatch = screenType == ScreenType::PostMatchScoreboard;
  isPostMatch ? ShowRecordedPlayer() : ShowLivePlayer();
  if (m_PlayerName) m_PlayerName->m_bold = m_IsLocalPlayer;
  m_CurrentPlayer->GetNode().SetActive(m_IsLocalPlayer);
  for (const ManagedScoreType& type : scoreboard.ManagedScoreTypes()) {
    if (type.m_isInternal) continue;
    const Cell cell{GetWorld().Instantiate(m_ScoreTemplate, {.m_parent = m_Container}), type.m_clampAtZero};
    cell.m_display->Initialize(teamId, cell.Shown(scoreboard.GetPlayerScore(teamId, playerId, type.m_type)),
                               type.m_type, m_PlayerDefaultColor, m_IsLocalPlayer);
    m_Scores[type.m_type] = cell;
  }
  SetBackgroundColor();
  if (!isPostMatch) Listen<&PlayerScoreDisplay::OnScoreChanged>(Gameplay::ScoreChangedForPlayer);
}

void PlayerScoreDisplay::ShowRecordedPlayer() {
  m_IsLocalPlayer = m_PlayerId == GetWorld().Get<DataManager>()->m_LastEndMatchResults.m_playerNetworkId;
  const auto found = LastMatch().m_Players.find(m_PlayerId);
  if (found == LastMatch().m_Players.end()) return;
  if (m_PlayerName) Zanter::ShowName(*m_PlayerName, found->second.m_Name);
  SetClassIcon(found->second.m_Class, !found->second.m_Skin.empty());
}

void PlayerScoreDisplay::ShowLivePlayer() {
  GameManager& match = *GetWorld().Get<GameManager>();
  const PawnProto* pawn = match.GetPawnProtoFromNetworkID(m_PlayerId);
  m_IsLocalPlayer =
      // Compares ids, because the player may not control a pawn yet.
      m_PlayerId == GetWorld().Get<ZanterNetworkManager>()->LocalNetworkId();
  if (m_PlayerName) PawnUtils::SetDifficultyName(match, m_PlayerId, *m_PlayerName);
  if (pawn) SetClassIcon(pawn->Descriptor().m_PawnWeaponClass, !pawn->ProtoBB().m_SelectedSkin.empty());
}

void PlayerScoreDisplay::SetClassIcon(WeaponClass weaponClass, bool isSkinUnlocked) {
  const std::string* const paths[][2] = {{&m_SwordAndShield, &m_SwordAndShieldSkin1},
                                         {&m_BowAndArrow, &m_BowAndArrowSkin1},
                                         {&m_Longsword, &m_LongswordSkin1},
                                         {&m_Alchemist, &m_AlchemistSkin1}};
  const bool isKnown = size_t(weaponClass) < std::size(paths);
  m_ClassIcon->m_sprite =
      isKnown ? GetWorld().Get<Content>()->Load<Sprite>(*paths[size_t(weaponClass)][isSkinUnlocked]) : nullptr;
  m_ClassIcon->SetEnabled(bool(m_ClassIcon->m_sprite));
}

void PlayerScoreDisplay::SetBackgroundColor() {
  m_Background->m_tint = !m_PlayerName     ? CustomizationUtilities::RetrieveTeamColor(m_TeamId)
                         : m_IsLocalPlayer ? m_PlayerDefaultColor
                                           : PaleTeamColor(m_TeamId);
}

void PlayerScoreDisplay::SetIsMVP(bool isMvp) {
  if (const auto total = m_Scores.find(ScoreTypes::TotalScore); total != m_Scores.end())
    total->second.m_display->SetIsMVP(isMvp);
}

void PlayerScoreDisplay::OnScoreChanged(uint32_t playerId, ScoreTypes type, int32_t score) {
  const auto cell = m_Scores.find(type);
  if (playerId != m_PlayerId || cell == m_Scores.end()) return;
  cell->second.m_display->SetScore(std::to_string(cell->second.Shown(score)));
}

// Teams

void TeamScoreDisplay::Describe(Schema<TeamScoreDisplay>& schema) {
  using T = TeamScoreDisplay;
  schema.Fields<&T::m_TrophyFirstPlaceScale, &T::m_TrophySecondPlaceScale, &T::m_TrophyThirdPlaceScale, &T::m_TeamIcon,
                &T::m_Score, &T::m_Container, &T::m_LeadingTeamStroke, &T::m_CurrentTeamStroke,
                &T::m_PlayerScoreDisplayTemplate>();
  schema.Optional<&T::m_TeamName, &T::m_Ranking, &T::m_Trophy>();
}

void TeamScoreDisplay::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&TeamScoreDisplay::OnScoreChanged>(Gameplay::ScoreChangedForPlayer);
}

void TeamScoreDisplay::Initialize(uint8_t teamId, const GameModeScoreboard& scoreboard, ScreenType screenType) {
  m_TeamId = teamId;
  m_ScreenType = screenType;
  m_name.Compose(Bind<&TeamScoreDisplay::ShowName>(this));
  m_TeamIcon->m_tint = CustomizationUtilities::RetrieveTeamColor(teamId);
  const bool isPostMatch = screenType == ScreenType::PostMatchScoreboard;
  const bool isLocalTeam = teamId == (isPostMatch ? LastMatch().m_LocalTeam : GameModeUtils::GetLocalTeamID());
  m_LeadingTeamStroke->GetNode().SetActive(!isLocalTeam && teamId == scoreboard.GetLeadingTeamId());
  m_CurrentTeamStroke->GetNode().SetActive(isLocalTeam);
  m_OrderedPlayers = scoreboard.GetTeamPlayers(teamId);
  for (const uint32_t player : m_OrderedPlayers) {
    m_PlayerScoreDisplays[player] = GetWorld().Instantiate(m_PlayerScoreDisplayTemplate, {.m_parent = m_Container});
    m_PlayerScoreDisplays[player]->Initialize(player, teamId, scoreboard, screenType);
  }
  UpdateTeamScore(scoreboard.GetTeamScore(teamId));
  SortPlayers();
}

void TeamScoreDisplay::ShowName() {
  if (m_TeamName) m_TeamName->SetText(CustomizationUtilities::RetrieveTeamName(m_TeamId));
}

int32_t TeamScoreDisplay::ScoreOf(uint32_t playerId, ScoreTypes type) const {
  const GameModeScoreboard* scoreboard = ScoresShownOn(m_ScreenType);
  const TeamScoreboard* team = scoreboard ? scoreboard->FindTeam(m_TeamId) : nullptr;
  const PlayerScoreboard* player = team ? team->FindPawn(playerId) : nullptr;
  return player ? player->GetScore(type) : 0;
}

int TeamScoreDisplay::CompareScores(uint32_t x, uint32_t y) const {
  const auto merit = [this](uint32_t player) {
    return std::tuple(ScoreOf(player, ScoreTypes::TotalScore), ScoreOf(player, ScoreTypes::Kills),
                      -int64_t(ScoreOf(player, ScoreTypes::Deaths)));
  };
  const auto order = merit(y) <=> merit(x);
  return order < 0 ? -1 : order > 0;
}

void TeamScoreDisplay::SortPlayers() {
  std::ranges::sort(m_OrderedPlayers, [this](uint32_t x, uint32_t y) { return CompareScores(x, y) < 0; });
  for (size_t index = 1; const uint32_t player : m_OrderedPlayers) {
    m_PlayerScoreDisplays[player]->GetNode().SetSiblingIndex(index++);
  }
}

Ref<PlayerScoreDisplay> TeamScoreDisplay::GetPlayerScoreDisplay(uint32_t playerId) const {
  const auto found = m_PlayerScoreDisplays.find(playerId);
  return found == m_PlayerScoreDisplays.end() ? nullptr : found->second;
}

void TeamScoreDisplay::OnScoreChanged(uint32_t playerId, ScoreTypes, int32_t) {
  if (GetNode().IsActive() && m_PlayerScoreDisplays.contains(playerId)) SortPlayers();
}

void TeamScoreDisplay::SetRanking(int rank) {
  if (!m_Ranking || !m_Trophy) return;
  m_Ranking->SetText(std::to_string(rank));
  m_Trophy->GetNode().SetLocalScale(rank == 2   ? m_TrophySecondPlaceScale
                                    : rank == 3 ? m_TrophyThirdPlaceScale
                                                : m_TrophyFirstPlaceScale);
}

}  // namespace Zanter
