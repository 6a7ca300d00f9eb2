#include "client/ui/flow/postmatch/PostMatchLobby.h"

#include "base/utils/FormatUtils.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/postmatch/EndMatch.h"
#include "client/ui/flow/postmatch/UIControllerPostMatch.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/device/Device.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

#include <ranges>

namespace Zanter {
namespace {

/// Returns null while the program shuts down.
UIControllerPostMatch* PostMatchController() {
  return Main::Instance ? UIManager::Get().GetUiController<UIControllerPostMatch>() : nullptr;
}

auto PlayersOfLastMatch() {
  return Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos |
         std::views::filter([](const auto& player) { return !player->IsDrone(); });
}

}  // namespace

// Cards

void UiPostMatchLobbyPlayerCard::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_btn->m_clicked.Add(Bind<&UiPostMatchLobbyPlayerCard::OnClick>(this));
}

void UiPostMatchLobbyPlayerCard::OnDestroying() {
  if (m_btn) m_btn->m_clicked.Clear();
}

void UiPostMatchLobbyPlayerCard::Initialize(Ref<UIPanelPostMatchLobbyHonorSystem> panel,
                                            std::shared_ptr<const SpawnInfoMessageData> spawnInfo) {
  m_panelHonorSystem = panel;
  m_txtPlayerName->SetText(spawnInfo->m_name);
  m_txtPlayerFans->SetText("0");
  // Players can't honor themselves. Without the server, nobody can be honored, and all cards only show names.
  m_btn->m_locked = GetWorld().Get<PostMatchManager>() && spawnInfo->m_profileID == OnlineUtils::ProfileId();
  m_thisPlayerSpawnInfoData = std::move(spawnInfo);
}

void UiPostMatchLobbyPlayerCard::OnClick() { m_panelHonorSystem->GiveAward(m_thisPlayerSpawnInfoData); }

void UiPostMatchLobbyPlayerCard::InstantiateAwardBox() {
  m_awardBox = GetWorld().Instantiate(m_awardBoxTemplate, {.m_parent = m_awardContainer});
  m_txtAwardBoxTemplate = m_awardBox->Children().at(0)->Find<Label>(In::Children);
  m_txtAwardBoxTemplate->GetNode().SetActive(false);
}

void UiPostMatchLobbyPlayerCard::AddAward(const std::string& text) {
  if (!m_awardBox) InstantiateAwardBox();
  const Ref<Label> line =
      GetWorld().Instantiate(m_txtAwardBoxTemplate, {.m_parent = m_txtAwardBoxTemplate->GetNode().Parent()});
  line->SetText(text);
  line->GetNode().SetActive(true);
}

void UiPostMatchLobbyPlayerCard::Describe(Schema<UiPostMatchLobbyPlayerCard>& schema) {
  using T = UiPostMatchLobbyPlayerCard;
  schema.Fields<&T::m_btn, &T::m_awardBoxTemplate, &T::m_awardContainer, &T::m_txtPlayerName, &T::m_txtPlayerFans>();
}

// Honors

void UIPanelPostMatchLobbyHonorSystem::OnPanelAwaked(ZanterBehaviourRegister&) {
  m_canvaGroup = GetNode().Find<Group>();
  for (const AwardData& data : m_awardsData) m_awards[data.award] = data;
}

void UIPanelPostMatchLobbyHonorSystem::RegisterEvents() {
  PostMatchController()->OnDataUpdated.Add(Bind<&UIPanelPostMatchLobbyHonorSystem::OnDataUpdatedEvent>(this));
}

void UIPanelPostMatchLobbyHonorSystem::UnregisterEvents() {
  if (UIControllerPostMatch* controller = PostMatchController()) controller->OnDataUpdated.RemoveAllOf(this);
}

void UIPanelPostMatchLobbyHonorSystem::Initialize() {
  for (const auto& player : PlayersOfLastMatch()) {
    const auto card = GetWorld().Instantiate(m_playerCardTemplate, {.m_parent = &GetNode()});
    card->Initialize(this, player);
    if (!player->m_profileID.empty()) m_playerCards[player->m_profileID] = card;
  }
  OnDataUpdatedEvent();  // displays data that arrived before the cards were created
}

void UIPanelPostMatchLobbyHonorSystem::OnDataUpdatedEvent() {
  for (const auto& [profileId, kind] : PostMatchController()->GetPendingAwards()) {
    const auto card = m_playerCards.find(profileId);
    const auto award = m_awards.find(kind);
    if (card != m_playerCards.end() && award != m_awards.end()) {
      card->second->AddAward(LocalizationDB::LocalizeFormat(award->second.localizationID));
    } else {
      Logs::LogWarning(Logs::Cat::UI, "Ignored honor reward {0} for {1}: there is no such award or player.",
                       int32_t(kind), FormatUtils::OnOneLine(profileId));
    }
  }
}

void UIPanelPostMatchLobbyHonorSystem::GiveAward(std::shared_ptr<const SpawnInfoMessageData> player) {
  std::vector<std::string> names;
  for (const AwardData& data : m_awardsData) names.push_back(LocalizationDB::Localize(data.localizationID));
  m_playerToHonor = std::move(player);
  ScreenManager::Get()->ShowPopupGenericList(std::move(names), "Honor a player", {},
                                             Bind<&UIPanelPostMatchLobbyHonorSystem::OnPopupAwardSelected>(this));
}

void UIPanelPostMatchLobbyHonorSystem::OnPopupAwardSelected(int index) {
  if (size_t(index) >= m_awardsData.size()) return;
  void(PostMatchController()->GiveHonorReward(*m_playerToHonor, m_awardsData[size_t(index)].award));
  CloseHonors();
}

void UIPanelPostMatchLobbyHonorSystem::CloseHonors() { m_canvaGroup->m_takesInput = false; }

void UIPanelPostMatchLobbyHonorSystem::AwardData::Describe(Schema<AwardData>& schema) {
  schema.Fields<&AwardData::award, &AwardData::localizationID>();
  schema.Annotate<&AwardData::localizationID>(Tessaryn::Localization::TevraIDAttribute());
}

void UIPanelPostMatchLobbyHonorSystem::Describe(Schema<UIPanelPostMatchLobbyHonorSystem>& schema) {
  using T = UIPanelPostMatchLobbyHonorSystem;
  schema.Fields<&T::m_awardsData, &T::m_playerCardTemplate>();
}

// The screen

void ScreenPostMatchLobby::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_panelHonorSystem->Initialize();
  SetFirstSelectableSelected(m_panelHonorSystem->GetFirstSelectable());
  SelectFirstSelectable();
  DisplayStayAsAGroupCounter();
  if (!GetWorld().Get<PostMatchManager>()) {
    m_onlineOnly->SetActive(false);
    m_panelHonorSystem->CloseHonors();
  }

  m_playersRT = std::make_unique<Texture>();
  EachFrame();
  m_playersRT->SetSampling(Texture::Wrap::Clamp, Texture::Filter::Bilinear);
  m_renderTextureTarget->m_texture = m_playersRT.get();
  GeneratePlayerLobby();
}

void ScreenPostMatchLobby::EachFrame() {
  const ScreenSize size = GetWorld().Get<Device>()->GetScreen().m_size;
  m_playersRT->Resize(size.m_width, size.m_height);
}

/// Releases the texture immediately, so that the camera draws the next frame on the screen again.
void ScreenPostMatchLobby::OnDestroying() {
  PostMatchScreen::OnDestroying();
  m_playersRT.reset();
}

void ScreenPostMatchLobby::GeneratePlayerLobby() {
  const auto lobbySetup = EndMatch::FindSetup<UiPostMatchSetupLobby>(GetWorld(), EndMatch::PostMatchSetup::Lobby);
  m_renderTextureTarget->GetNode().SetActive(bool(lobbySetup));
  if (!lobbySetup) return;
  for (const auto& player : PlayersOfLastMatch()) lobbySetup->AddPlayerModel(*player);
  lobbySetup->LayoutPlayers();
  lobbySetup->SetCameraTarget(m_playersRT.get());
}

void ScreenPostMatchLobby::RegisterEvents() {
  PostMatchScreen::RegisterEvents();
  m_btnStayAsGroup->m_clicked.Add(Bind<&ScreenPostMatchLobby::BtnStayAsGroup_OnClick>(this));
  PostMatchController()->OnDataUpdated.Add(Bind<&ScreenPostMatchLobby::DisplayStayAsAGroupCounter>(this));
}

void ScreenPostMatchLobby::UnregisterEvents() {
  if (m_btnStayAsGroup) m_btnStayAsGroup->m_clicked.RemoveAllOf(this);
  if (UIControllerPostMatch* controller = PostMatchController()) controller->OnDataUpdated.RemoveAllOf(this);
  PostMatchScreen::UnregisterEvents();
}

void ScreenPostMatchLobby::BtnContinue_OnClick() {
  if (!ScreenManager::Get()->IsScreenOpen(ScreenType::PopupGenericList)) PostMatchScreen::BtnContinue_OnClick();
}

void ScreenPostMatchLobby::BtnStayAsGroup_OnClick() {
  if (std::exchange(m_alreadyVotedForStayAsAGroup, true)) return;
  void(PostMatchController()->VoteStayAsAGroup(true));
  m_btnStayAsGroup->m_locked = true;
}

void ScreenPostMatchLobby::DisplayStayAsAGroupCounter() {
  m_stayAsAGroupCounter->SetText(Format("{0}/3", PostMatchController()->NbVoteForStayAsGroup()));
}

void ScreenPostMatchLobby::Describe(Schema<ScreenPostMatchLobby>& schema) {
  using T = ScreenPostMatchLobby;
  schema.Fields<&T::m_panelHonorSystem, &T::m_btnStayAsGroup, &T::m_stayAsAGroupCounter, &T::m_renderTextureTarget,
                &T::m_onlineOnly>();
}

}  // namespace Zanter
