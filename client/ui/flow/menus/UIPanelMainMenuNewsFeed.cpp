#include "client/ui/flow/menus/UIPanelMainMenuNewsFeed.h"

#include "client/game/ui_toolkit/graphics/WebPictures.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/menus/UIControllerNews.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

constexpr NameId NewsAreLoading = "isLoading", NewsCycle = "CycleBetweenNews";

}  // namespace

void UIPanelMainMenuNewsFeed::OnPanelAwaked(ZanterBehaviourRegister&) {
  m_newsImg->m_sprite = {};
  m_newsImg->SetEnabled(false);
  m_newsTxtTitle->SetText("");
  m_newsTxtBody->SetText("");
  Run(CycleBetweenNews());
}

void UIPanelMainMenuNewsFeed::RegisterEvents() {
  auto* news = FindUiController<UIControllerNews>();
  if (!news) return;
  news->OnDataUpdated.Add(Bind<&UIPanelMainMenuNewsFeed::OnDataUpdated>(this));
  news->OnNewsArrived.Add(Bind<&UIPanelMainMenuNewsFeed::OnNewsArrived>(this));
}

void UIPanelMainMenuNewsFeed::UnregisterEvents() {
  auto* news = FindUiController<UIControllerNews>();
  if (!news) return;
  news->OnDataUpdated.RemoveAllOf(this);
  news->OnNewsArrived.RemoveAllOf(this);
}

void UIPanelMainMenuNewsFeed::OnDataUpdated() { m_animator->Set(NewsAreLoading, false); }

/// After a change of the language, the current item doesn't stay in the old one.
void UIPanelMainMenuNewsFeed::OnNewsArrived() {
  const UIControllerNews::NewsList& items = FindUiController<UIControllerNews>()->NewsData();
  if (size_t(m_currentNewsIndex) < items.size()) Show(items[size_t(m_currentNewsIndex)]);
}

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
  Show(GetNextNews());
}

void UIPanelMainMenuNewsFeed::Show(const NewsModule::NewsItem& item) {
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

}  // namespace Zanter
