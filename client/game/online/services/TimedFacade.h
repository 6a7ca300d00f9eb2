#pragma once
#include "client/game/online/core/ServiceTimeouts.h"
#include "engine/world/Clock.h"
#include "services/IFacade.h"

#include <memory>

namespace Zanter {

/// Forwards all calls to the SDK's own facade, and makes a call fail if there is no response in time. Callers
/// therefore need no timeouts of their own. Only Http has none here, because OnlineRequest limits each attempt.
class TimedFacade : public QorServices::IFacade {
public:
  template <class T> using Async = QorServices::Async<T>;
  using Names = QorServices::Names;

  /// The error text of a call that timed out.
  static constexpr std::string_view TimedOut = "timed out";

  /// The clock must outlive all calls.
  TimedFacade(std::shared_ptr<IFacade> facade, const Engine::Clock& clock)
      : m_facade(std::move(facade)), m_clock(clock) {}

  Async<void> CreateSession(QorServices::Credentials credentials, Names applicationGroups, Names spaceGroups,
                            QorServices::EventsParams events, QorServices::PopulationParams populations) override {
    return WithTimeout(m_facade->CreateSession(std::move(credentials), std::move(applicationGroups),
                                               std::move(spaceGroups), std::move(events), std::move(populations)));
  }
  Async<void> DeleteSession() override { return WithTimeout(m_facade->DeleteSession()); }
  std::optional<QorServices::SessionInfo> Session() override { return m_facade->Session(); }
  std::string WorkingSpaceId() override { return m_facade->WorkingSpaceId(); }
  Async<QorServices::AppInfo> RequestInfo(std::string id) override {
    return WithTimeout(m_facade->RequestInfo(std::move(id)));
  }
  Async<std::vector<QorServices::Population>> RequestPopulations() override {
    return WithTimeout(m_facade->RequestPopulations());
  }

  std::vector<QorServices::Group> ApplicationGroups(Names names) override {
    return m_facade->ApplicationGroups(std::move(names));
  }
  std::vector<QorServices::Group> SpaceGroups(Names names) override { return m_facade->SpaceGroups(std::move(names)); }
  std::optional<QorServices::StandardNotification> PopStandard() override { return m_facade->PopStandard(); }
  std::optional<QorServices::CustomNotification> PopCustom() override { return m_facade->PopCustom(); }

  Async<QorServices::HttpResponse> Http(QorServices::Method method, std::string url, QorServices::Headers headers,
                                        std::string body, int retries) override {
    return m_facade->Http(method, std::move(url), std::move(headers), std::move(body), retries);
  }
  Async<std::vector<QorServices::News>> SpaceNews(std::string spaceId, std::string locale) override {
    return WithTimeout(m_facade->SpaceNews(std::move(spaceId), std::move(locale)));
  }
  Async<QorServices::Moderation> Moderate(std::string text, bool returnRedacted) override {
    return WithTimeout(m_facade->Moderate(std::move(text), returnRedacted));
  }
  Async<void> CreateEntity(std::string type, std::string name, std::string json, QorServices::Bytes extended) override {
    return WithTimeout(m_facade->CreateEntity(std::move(type), std::move(name), std::move(json), std::move(extended)));
  }
  Async<std::vector<QorServices::ClubAction>> RequestActionsAll() override {
    return WithTimeout(m_facade->RequestActionsAll());
  }
  Async<void> CompleteActions(Names ids) override { return WithTimeout(m_facade->CompleteActions(std::move(ids))); }

  QorServices::PushResult PushEvent(const QorServices::EventInfoBase& event) override {
    return m_facade->PushEvent(event);
  }
  void UpdatePlayTimeClock(uint32_t seconds) override { m_facade->UpdatePlayTimeClock(seconds); }

private:
  template <class T> Async<T> WithTimeout(const Async<T>& call) const {
    const double deadline = m_clock.Now() + double(ServiceTimeouts::SdkCall);
    return call.WithTimeout([&clock = m_clock, deadline] { return clock.Now() >= deadline; }, std::string(TimedOut));
  }

  const std::shared_ptr<IFacade> m_facade;
  const Engine::Clock& m_clock;
};

}  // namespace Zanter
