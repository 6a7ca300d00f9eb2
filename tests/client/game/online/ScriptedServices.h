#pragma once
#include "services/ISdk.h"

#include <functional>
#include <map>

/// Online services that do what a test tells them to. They reply immediately, unless they are set to Silent.
class ScriptedServices : public QorServices::ISdk {
public:
  enum Mood { Willing, Failing, Silent };
  struct Call {
    QorServices::Method m_method;
    std::string m_url;
    std::map<std::string, std::string> m_headers;
    std::string m_body;
  };
  struct Reply {
    int m_status = 200;
    std::string m_body = {};
    Mood m_mood = Willing;
  };

  ScriptedServices() {
    m_groups["qs-sdkClientFleet"] =
        R"({"spaces": "https://{env}public.services.invalid/{version}/{spaceId}/{title}/"})";
    m_groups["tamsk-urls"] = R"({"fleetUrlTitle": "tamsk", "fleetVx": "v1"})";
    m_groups["tamsk-clientModuleSwitches"] = R"({"VersionModule": true})";
  }

  int m_configured = 0;  // return value of Configure
  Mood m_createSession = Willing, m_deleteSession = Willing, m_requestInfo = Willing, m_requestPopulations = Willing;
  int m_endRefusals = 0;  // number of times that UninitializeSdk refuses
  std::map<std::string, std::string> m_groups;
  std::function<Reply(const Call&)> m_http = [](const Call&) { return Reply{200, R"({"Status": 0})"}; };
  std::vector<QorServices::CustomNotification> m_notifications;

  std::vector<Call> m_calls;
  QorServices::Credentials m_credentials;
  int m_started = 0, m_ended = 0, m_sessionsDeleted = 0, m_facades = 0;

  int Initialize() override {
    ++m_started;
    return 0;
  }
  int InjectActivity(const Engine::PhoneServices&) override { return 0; }
  int ConfigureSdk(const QorServices::GameConfig&) override { return m_configured; }
  int UninitializeSdk() override {
    if (m_endRefusals > 0) return m_endRefusals--;
    ++m_ended;
    return 0;
  }
  void SetLogging(bool, bool) override {}
  std::unique_ptr<QorServices::IFacade> CreateFacade() override { return std::make_unique<Facade>(*this); }

private:
  template <class T> static QorServices::Async<T> Respond(Mood mood, QorServices::Outcome<T> outcome) {
    struct Operation : QorServices::IOperation<T> {
      Operation(Mood mood, QorServices::Outcome<T> outcome) : m_mood(mood), m_outcome(std::move(outcome)) {}
      const QorServices::Outcome<T>* Finished(bool) override { return m_mood == Silent ? nullptr : &m_outcome; }
      Mood m_mood;
      QorServices::Outcome<T> m_outcome;
    };
    if (mood == Failing) outcome = {{}, "refused"};
    return QorServices::Async<T>(std::make_shared<Operation>(mood, std::move(outcome)));
  }

  class Facade : public QorServices::IFacade {
  public:
    explicit Facade(ScriptedServices& services) : m_services(services) { ++m_services.m_facades; }
    ~Facade() override { --m_services.m_facades; }

    QorServices::Async<void> CreateSession(QorServices::Credentials credentials, QorServices::Names, QorServices::Names,
                                           QorServices::EventsParams, QorServices::PopulationParams) override {
      m_services.m_credentials = std::move(credentials);
      m_hasSession = m_services.m_createSession == Willing;
      return Respond<void>(m_services.m_createSession, {std::monostate()});
    }
    QorServices::Async<void> DeleteSession() override {
      ++m_services.m_sessionsDeleted;
      return Respond<void>(m_services.m_deleteSession, {std::monostate()});
    }
    std::optional<QorServices::SessionInfo> Session() override {
      if (!m_hasSession) return {};
      return QorServices::SessionInfo{"the-ticket", "the-session", "the-profile", 0};
    }
    std::string WorkingSpaceId() override { return "the-space"; }
    QorServices::Async<QorServices::AppInfo> RequestInfo(std::string id) override {
      return Respond<QorServices::AppInfo>(m_services.m_requestInfo, {QorServices::AppInfo{id}});
    }
    QorServices::Async<std::vector<QorServices::Population>> RequestPopulations() override {
      return Respond<std::vector<QorServices::Population>>(m_services.m_requestPopulations,
                                                           {{{{"tg_CrashReport", "UploadReport"}, {"a", "b"}}}});
    }

    std::vector<QorServices::Group> ApplicationGroups(QorServices::Names names) override { return SpaceGroups(names); }
    std::vector<QorServices::Group> SpaceGroups(QorServices::Names names) override {
      std::vector<QorServices::Group> groups;
      for (const std::string& name : names) {
        if (m_services.m_groups.contains(name)) groups.push_back({name, m_services.m_groups[name]});
      }
      return groups;
    }
    std::optional<QorServices::StandardNotification> PopStandard() override { return {}; }
    std::optional<QorServices::CustomNotification> PopCustom() override {
      if (m_services.m_notifications.empty()) return {};
      const QorServices::CustomNotification first = m_services.m_notifications.front();
      m_services.m_notifications.erase(m_services.m_notifications.begin());
      return first;
    }

    QorServices::Async<QorServices::HttpResponse> Http(QorServices::Method method, std::string url,
                                                       QorServices::Headers headers, std::string body, int) override {
      m_services.m_calls.push_back({method, url, {headers.begin(), headers.end()}, body});
      const Reply reply = m_services.m_http(m_services.m_calls.back());
      return Respond<QorServices::HttpResponse>(reply.m_mood,
                                                {QorServices::HttpResponse{reply.m_status, reply.m_body}});
    }
    QorServices::Async<std::vector<QorServices::News>> SpaceNews(std::string, std::string) override { return {}; }
    QorServices::Async<QorServices::Moderation> Moderate(std::string, bool) override { return {}; }
    QorServices::PushResult PushEvent(const QorServices::EventInfoBase&) override { return {}; }
    void UpdatePlayTimeClock(uint32_t) override {}
    QorServices::Async<void> CreateEntity(std::string, std::string, std::string, QorServices::Bytes) override {
      return {};
    }
    QorServices::Async<std::vector<QorServices::ClubAction>> RequestActionsAll() override { return {}; }
    QorServices::Async<void> CompleteActions(QorServices::Names) override { return {}; }

  private:
    ScriptedServices& m_services;
    bool m_hasSession = false;
  };
};
