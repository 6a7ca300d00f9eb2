#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "services/IFacade.h"

#include <limits>

namespace Zanter {

/// Fetches the game's news for the menus: once for each change of language, and again some minutes after a failure.
class NewsModule : public OnlineModule {
public:
  struct NewsItem {
    std::string m_ImageUrl;
    uint32_t m_Priority = 0;
    std::string m_Title, m_Body;
    uint32_t m_Timestamp = 0;  // the services send no date, so this has the same value as m_DisplayTime
    float m_DisplayTime = 0;   // in seconds
  };
  /// Called with the news, or null before the first successful fetch. The list stays valid until the next successful
  /// fetch or until the module stops.
  using NewsUpdatedHandler = Event<const std::vector<NewsItem>*>::Listener;
  static constexpr float RefreshDelayOnFailure = 300, RefreshDelayOnSuccess = std::numeric_limits<float>::max();

  explicit NewsModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_News_Disabled) {}

  /// A newly connected handler is called immediately with the current news. Handlers are removed when the module stops.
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
  std::string_view m_locale;  // language of the last fetch
  std::optional<std::vector<NewsItem>> m_News;
  std::optional<QorServices::Async<std::vector<QorServices::News>>> m_NewsDataRequest;
  float m_RefreshTimeLeft = 0;
};

}  // namespace Zanter
