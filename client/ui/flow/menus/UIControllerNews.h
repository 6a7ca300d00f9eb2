#pragma once
#include "client/game/online/social/NewsModule.h"
#include "client/ui/flow/manager/BaseUIController.h"

namespace Zanter {

/// Stores the latest news for the main menu's news feed.
class UIControllerNews : public BaseUIController {
public:
  using NewsList = std::vector<NewsModule::NewsItem>;

  /// Returns a copy of the news, because the module's own list is deleted when the player signs out.
  const NewsList& NewsData() const { return m_newsData; }
  void SetNewsData(NewsList news) { m_newsData = std::move(news); }

  /// Raised once, when the controller starts to listen to the news module. Not raised for news that arrive later.
  Event<> OnDataUpdated;
  /// Raised for all news that arrive, also for those in another language.
  Event<> OnNewsArrived;

private:
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnModuleChanged(OnlineModule& module, bool running);
  void OnNewsUpdated(const NewsList* news) {
    m_newsData = news ? *news : NewsList();
    OnNewsArrived.Raise();
  }

  NewsList m_newsData;
};

}  // namespace Zanter
