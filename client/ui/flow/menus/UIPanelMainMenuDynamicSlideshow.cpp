#include "client/ui/flow/menus/UIPanelMainMenuDynamicSlideshow.h"

#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/social/UIControllerLeaderBoard.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

constexpr int32_t LeaderboardSlideLine = 753, PromoSlideLine = 754;

}  // namespace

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
