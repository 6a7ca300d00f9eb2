#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "services/IFacade.h"

#include <limits>

namespace Zanter {

/// Fetches the game's news for the menus: once for each change of language, and after a failure again every few
/// minutes.
class NewsModule : public OnlineModule {
public:
  struct NewsItem {
    std::string m_ImageUrl;
    uint32_t m_Priority = 0;
    std::string m_Title, m_Body;
    uint32_t m_Timestamp = 0;  // the services tell no date: it is the display time, too
    float m_DisplayTime = 0;   // seconds
  };
  /// With none before the first success. The list lasts until the next one, or until the module ends.
  using NewsUpdatedHandler = Event<const std::vector<NewsItem>*>::Listener;
  static constexpr float RefreshDelayOnFailure = 300, RefreshDelayOnSuccess = std::numeric_limits<float>::max();

  explicit NewsModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_News_Disabled) {}

  /// Who connects is called at once with what there is. Handlers are forgotten when the module ends.
  void EventNewsUpdated(const NewsUpdatedHandler& handler, bool connect);

private:
  void EnterInit() override;
  Transition UpdateInit(float) override { return ProcessFetch() ? Initialized() : Continue; }
  bool UpdateRunning(float deltaTime) override;
  void Cleanup() override;

  void StartFetch();
  bool ProcessFetch();

  Event<const std::vector<NewsItem>*> m_NewsUpdated;
  std::string m_SpaceId;
  std::string_view m_locale;  // of the last fetch
  std::optional<std::vector<NewsItem>> m_News;
  std::optional<QorServices::Async<std::vector<QorServices::News>>> m_NewsDataRequest;
  float m_RefreshTimeLeft = 0;
};

}  // namespace Zanter
