#pragma once
#include "client/game/online/social/NewsModule.h"
#include "client/ui/flow/manager/BaseUIController.h"

namespace Zanter {

/// Keeps the news that were published last, for the main menu's feed.
class UIControllerNews : public BaseUIController {
public:
  using NewsList = std::vector<NewsModule::NewsItem>;

  /// A copy, as the module's own list goes when the player signs out.
  const NewsList& NewsData() const { return m_newsData; }
  void SetNewsData(NewsList news) { m_newsData = std::move(news); }

  /// Raised once, when the controller begins to listen. News that come later aren't announced.
  Event<> OnDataUpdated;

private:
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnModuleChanged(OnlineModule& module, bool running);
  void OnNewsUpdated(const NewsList* news) { m_newsData = news ? *news : NewsList(); }

  NewsList m_newsData;
};

}  // namespace Zanter
