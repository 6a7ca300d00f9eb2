#include "client/ui/flow/menus/MainMenuPanels.h"

#include "client/game/ui_toolkit/graphics/WebPictures.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/menus/UIControllerNews.h"
#include "client/ui/flow/social/UIControllerLeaderBoard.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

constexpr NameId NewsAreLoading = "isLoading", NewsCycle = "CycleBetweenNews";
constexpr int32_t LeaderboardSlideLine = 753, PromoSlideLine = 754;

}  // namespace

// UIPanelMainMenuPlayActions

void UIPanelMainMenuPlayActions::RegisterEvents() {
  m_playModeBtn->m_clicked.Add(Bind<&UIPanelMainMenuPlayActions::PlayModeBtn_OnClick>(this));
  m_playBtn->m_clicked.Add(Bind<&UIPanelMainMenuPlayActions::PlayBtn_OnClick>(this));
}

void UIPanelMainMenuPlayActions::OnUpdate(float) {
  m_canvaGroup->m_takesInput = GetMenuFlow().CanGoToScreen(ScreenType::PlayMenu);
}

void UIPanelMainMenuPlayActions::PlayModeBtn_OnClick() { TryGoToScreen(ScreenType::PlayMenu); }

void UIPanelMainMenuPlayActions::Describe(Schema<UIPanelMainMenuPlayActions>& schema) {
  using T = UIPanelMainMenuPlayActions;
  schema.Fields<&T::m_canvaGroup, &T::m_playModeBtn, &T::m_playBtn>();
}

// UIPanelMainMenuNewsFeed

void UIPanelMainMenuNewsFeed::OnPanelAwaked(ZanterBehaviourRegister&) {
  m_newsImg->m_sprite = {};
  m_newsImg->SetEnabled(false);
  m_newsTxtTitle->SetText("");
  m_newsTxtBody->SetText("");
  Run(CycleBetweenNews());
}

void UIPanelMainMenuNewsFeed::RegisterEvents() {
  if (auto* news = FindUiController<UIControllerNews>())
    news->OnDataUpdated.Add(Bind<&UIPanelMainMenuNewsFeed::OnDataUpdated>(this));
}

void UIPanelMainMenuNewsFeed::UnregisterEvents() {
  if (auto* news = FindUiController<UIControllerNews>()) news->OnDataUpdated.RemoveAllOf(this);
}

void UIPanelMainMenuNewsFeed::OnDataUpdated() { m_animator->Set(NewsAreLoading, false); }

Routine UIPanelMainMenuNewsFeed::CycleBetweenNews() {
  while (const auto* news = FindUiController<UIControllerNews>()) {
    if (!news->NewsData().empty()) m_animator->Set(NewsAreLoading, false);
    m_animator->Set(NewsCycle, true);
    co_await Seconds(SecondsPerItem);
  }
}

void UIPanelMainMenuNewsFeed::UpdateDisplay() {
  const auto* news = FindUiController<UIControllerNews>();
  if (!news || news->NewsData().empty()) return m_animator->Set(NewsAreLoading, true);
  const NewsModule::NewsItem& item = GetNextNews();
  m_newsTxtTitle->SetText(item.m_Title);
  m_newsTxtBody->SetText(item.m_Body);
  Run(DownloadAndApplyImage(item.m_ImageUrl, m_newsImg));
}

const NewsModule::NewsItem& UIPanelMainMenuNewsFeed::GetNextNews() {
  const UIControllerNews::NewsList& items = FindUiController<UIControllerNews>()->NewsData();
  if (size_t(++m_currentNewsIndex) >= items.size()) m_currentNewsIndex = 0;
  return items[size_t(m_currentNewsIndex)];
}

void UIPanelMainMenuNewsFeed::Describe(Schema<UIPanelMainMenuNewsFeed>& schema) {
  using T = UIPanelMainMenuNewsFeed;
  schema.Fields<&T::m_animator, &T::m_newsImg, &T::m_newsTxtTitle, &T::m_newsTxtBody>();
  schema.Calls<&T::UpdateDisplay>();
}

// Slides

void UIPanelMainMenuDynamicSlideshowLeaderboard::OnPanelAwaked(ZanterBehaviourRegister&) {
  SetSlideTitle(LeaderboardSlideLine);
  m_playerEntryTemplate->SetActive(false);
}

void UIPanelMainMenuDynamicSlideshowLeaderboard::RegisterEvents() {
  FindUiController<UIControllerLeaderBoard>()->onLeaderBoardUpdated.Add(
      Bind<&UIPanelMainMenuDynamicSlideshowLeaderboard::OnDataUpdated>(this));
}

void UIPanelMainMenuDynamicSlideshowLeaderboard::UnregisterEvents() {
  if (auto* leaderboard = FindUiController<UIControllerLeaderBoard>())
    leaderboard->onLeaderBoardUpdated.RemoveAllOf(this);
}

void UIPanelMainMenuDynamicSlideshowLeaderboard::AddPlayerEntry(std::string_view playerName, std::string_view rating) {
  const Ref<Node> row = GetWorld().Instantiate(m_playerEntryTemplate, {.m_parent = &GetNode()});
  row->SetActive(true);
  const std::vector<Ref<Label>> texts = row->FindAll<Label>(In::Children);
  texts.at(0)->SetText(playerName);
  texts.at(1)->SetText(rating);
}

void UIPanelMainMenuDynamicSlideshowLeaderboard::OnPanelClicked() { TryGoToScreen(ScreenType::Leaderboard); }

void UIPanelMainMenuDynamicSlideshowLeaderboard::Describe(Schema<UIPanelMainMenuDynamicSlideshowLeaderboard>& schema) {
  schema.Fields<&UIPanelMainMenuDynamicSlideshowLeaderboard::m_playerEntryTemplate>();
}

void UIPanelMainMenuDynamicSlideshowPromo::OnPanelAwaked(ZanterBehaviourRegister&) { SetSlideTitle(PromoSlideLine); }

void UIPanelMainMenuDynamicSlideshowPromo::OnPanelClicked() { TryGoToScreen(ScreenType::CharacterShopItem); }

// UIPanelMainMenuDynamicSlideshow

void UIPanelMainMenuDynamicSlideshow::RegisterEvents() {
  m_btnPanel->m_clicked.Add(Bind<&UIPanelMainMenuDynamicSlideshow::BtnPanel_OnClick>(this));
}

void UIPanelMainMenuDynamicSlideshow::InitializePanelManager(UIPanelManager& panelManager) {
  m_panelManager = &panelManager;
  panelManager.RegisterGroupPanel(m_panelGroupSlides, m_panelsContainer);
  UpdateTitle();
}

Routine UIPanelMainMenuDynamicSlideshow::SlideshowRotation() {
  for (;;) {
    co_await Seconds(SecondsPerSlide);
    if (!CurrentSlide()) continue;
    m_panelManager->ChangePanel(m_panelGroupSlides, UIPanelManager::GetNextPanelInGroup(m_panelGroupSlides));
    UpdateTitle();
  }
}

UIPanelMainMenuDynamicSlideshowBase* UIPanelMainMenuDynamicSlideshow::CurrentSlide() const {
  return dynamic_cast<UIPanelMainMenuDynamicSlideshowBase*>(m_panelGroupSlides.currentPanel.Get());
}

void UIPanelMainMenuDynamicSlideshow::UpdateTitle() {
  if (const auto* slide = CurrentSlide()) m_txtTitle->UpdateLocalization(slide->SlideTitle());
}

void UIPanelMainMenuDynamicSlideshow::BtnPanel_OnClick() {
  if (auto* slide = CurrentSlide()) slide->OnPanelClicked();
}

void UIPanelMainMenuDynamicSlideshow::Describe(Schema<UIPanelMainMenuDynamicSlideshow>& schema) {
  using T = UIPanelMainMenuDynamicSlideshow;
  schema.Fields<&T::m_btnPanel, &T::m_panelGroupSlides, &T::m_panelsContainer, &T::m_txtTitle>();
}

}  // namespace Zanter
