#include "services/standin/StandIn.h"

#include "engine/content/Files.h"
#include "engine/data/Crypto.h"
#include "engine/type/Json.h"
#include "engine/type/JsonDocument.h"
#include "engine/type/JsonWriter.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

namespace QorServices {
namespace {

constexpr double SilentTimeout = 600;  // seconds after which a call without a response fails
const Outcome<void> s_done{std::monostate()};

/// Returns "VersionStatus" for "https://…/v1/VersionStatus?a=b".
std::string EndOfPath(std::string_view url) {
  const std::string_view path = url.substr(0, url.find_first_of("?#"));
  return std::string(path.substr(path.rfind('/') + 1));
}

/// Returns whether a call belongs to this session.
bool IsAuthorized(const std::optional<SessionInfo>& session, const Headers& headers) {
  const auto has = [&](const char* name, const std::string& value) {
    return std::ranges::count(headers, Headers::value_type(name, value)) == 1;
  };
  return session && has("Qor-SessionId", session->SessionId) && has("Authorization", "qor_v1 t=" + session->Ticket);
}

void WriteValue(Engine::JsonWriter& writer, const Engine::Json& json) {
  using Json = Engine::Json;
  switch (json.GetKind()) {
    case Json::Null: writer.WriteNull(); return;
    case Json::Bool: writer.Write(json.AsBool()); return;
    case Json::Integer: writer.Write(json.AsInteger()); return;
    case Json::Unsigned: writer.Write(uint64_t(json.AsInteger())); return;
    case Json::Real: writer.Write(json.AsNumber()); return;
    case Json::String: writer.Write(json.AsString()); return;
    case Json::Array: writer.BeginArray(); break;
    case Json::Object: writer.BeginObject(); break;
  }
  for (const Json& item : json.Items()) WriteValue(writer, item);
  for (const auto [key, value] : json.Entries()) WriteValue(writer.Key(key), value);
  writer.End();
}

/// Returns the JSON on one line and without comments, or nullopt if it is invalid.
std::optional<std::string> Compact(const std::string& json) {
  const Engine::JsonDocument document(json);
  if (!document.Error().empty()) return {};
  std::string text;
  Engine::JsonWriter writer(text);
  WriteValue(writer, document.Root());
  return text;
}

template <class T> Outcome<T> FailureOf(const Fault& fault) {
  using enum Fault::Kind;
  if constexpr (std::same_as<T, HttpResponse>) {
    if (fault.m_kind == Refused) return {HttpResponse{fault.m_status, ""}};
    if (fault.m_kind != Silent) return {HttpResponse{200, fault.m_kind == BadJson ? "{\"" : ""}};
  }
  return {{}, "a fault on request: " + std::string(Engine::NameOf(fault.m_kind))};
}

}  // namespace

// Calls

StandIn::StandIn(Engine::Clock& clock, const Engine::Files& files, std::shared_ptr<IGameServerLauncher> servers,
                 StandInData data)
    : m_files(files),
      m_data(std::move(data)),
      m_accounts(files),
      m_matchmaker(clock, std::move(servers)),
      m_worker(clock) {}
StandIn::~StandIn() = default;

Fault StandIn::TakeFault(std::string_view call) {
  const std::lock_guard lock(m_lock);
  const auto found = m_data.m_faults.find(std::string(call));
  if (found == m_data.m_faults.end()) return {};
  const Fault fault = found->second;
  if (fault.m_calls == 1) m_data.m_faults.erase(found);
  if (fault.m_calls > 1) --found->second.m_calls;
  return fault;
}

template <class T> Async<T> StandIn::Begin(std::string_view call, std::function<Outcome<T>()> work) {
  const Fault fault = TakeFault(call);
  if (fault.m_kind != Fault::Kind::None) work = [fault] { return FailureOf<T>(fault); };
  const double delay = fault.m_kind == Fault::Kind::Silent ? SilentTimeout : m_data.m_delay + fault.m_delay;
  return m_worker.Enqueue<T>(delay, std::move(work));
}

int StandIn::ConfigureSdk(const GameConfig& config) {
  m_game = config;
  return ResultCode("Configure");
}

HttpResponse StandIn::HandleHttp(uint64_t callNumber, Method method, const std::string& call, const std::string& body) {
  const std::string name = std::string(Engine::NameOf(method)) + "/" + call;
  if (const std::string* text = m_data.FindText(name)) return {200, *text};
  if (name == "Post/StartMatchmaking") return m_matchmaker.Start(callNumber, body, m_data.FindText("Get/Playlist"));
  if (name == "Post/ServerReady") return m_matchmaker.Poll(body);
  return {404, ""};
}

// Notifications

void StandIn::Notify(CustomNotification notification) {
  const std::lock_guard lock(m_lock);
  m_notifications.push_back(std::move(notification));
}

std::optional<CustomNotification> StandIn::PopCustom() {
  if (const auto notification = m_matchmaker.PopNotification()) {
    Begin<void>(notification->Type, [this, notification] {
      Notify(*notification);
      return s_done;
    });
  }
  m_worker.Update();
  const std::lock_guard lock(m_lock);
  if (m_notifications.empty()) return {};
  CustomNotification first = std::move(m_notifications.front());
  m_notifications.pop_front();
  return first;
}

// Data that the client sends

void StandIn::BeginEvents(const std::string& playerStartData) {
  m_files.WriteAtomically(EventsFile, "");
  m_files.Remove(OlderEventsFile);
  std::ofstream file(m_files.PathOf(EventsFile), std::ios::app);
  {
    const std::lock_guard lock(m_lock);
    m_events = std::move(file);
  }
  if (!m_game.GameStartData.empty()) Record({"game.start", m_game.GameStartData});
  if (!playerStartData.empty()) Record({"player.start", playerStartData});
}

/// Only renames the file, because the caller is a frame of the game.
void StandIn::LimitEventsFile() {
  if (m_events.tellp() < MaxEventsFileSize) return;
  std::error_code error;  // if the file can't be renamed, it continues to grow
  std::filesystem::rename(m_files.PathOf(EventsFile), m_files.PathOf(OlderEventsFile), error);
  m_events = std::ofstream(m_files.PathOf(EventsFile), std::ios::app);
}

bool StandIn::Record(const EventInfoBase& event) {
  const auto data = Compact(event.Data);
  if (!data) return false;
  std::string line = "{\"name\":" + Engine::WriteJson(event.Name);
  for (const auto& [name, value] : event.Fields) line += "," + Engine::WriteJson(name) + ":" + value;
  const std::lock_guard lock(m_lock);
  m_events.clear();  // retry after an earlier failure, because the disk may have free space again
  LimitEventsFile();
  return bool(m_events << line << ",\"data\":" << *data << "}\n" << std::flush);
}

Outcome<void> StandIn::StoreEntity(const std::string& type, const std::string& name, const std::string& json,
                                   const Bytes& extended) {
  const auto data = Compact(json);
  if (!data) return {{}, "the entity is no JSON"};
  const std::string file = "services/entities/" + Engine::NewGuid();
  const std::string text =
      "{\"type\":" + Engine::WriteJson(type) + ",\"name\":" + Engine::WriteJson(name) + ",\"data\":" + *data + "}\n";
  auto written = m_files.WriteAtomically(file + ".json", text);
  if (written && !extended.empty()) written = m_files.WriteAtomically(file + ".bin", Engine::TextOf(extended));
  return written ? s_done : Outcome<void>{{}, written.m_error};
}

// The facade

class StandIn::Facade : public IFacade {
public:
  explicit Facade(StandIn& services) : m_services(services) {}

  Async<void> CreateSession(Credentials credentials, Names, Names, EventsParams events, PopulationParams) override {
    const auto signIn = [&services = m_services, session = m_session, credentials, events]() -> Outcome<void> {
      const auto [profileId, error] = services.m_accounts.SignIn(credentials);
      if (!profileId) return {{}, error};
      services.BeginEvents(events.PlayerStartData);
      const std::lock_guard lock(services.m_lock);
      *session = SessionInfo{Engine::NewGuid(), Engine::NewGuid(), *profileId};
      return s_done;
    };
    return m_services.Begin<void>("CreateSession", signIn);
  }
  Async<void> DeleteSession() override {
    if (m_playTime) PushEvent({"playTime", "{\"seconds\":" + std::to_string(m_playTime) + "}"});
    return m_services.Begin<void>("DeleteSession", [&services = m_services, session = m_session] {
      const std::lock_guard lock(services.m_lock);
      session->reset();
      return s_done;
    });
  }
  std::optional<SessionInfo> Session() override {
    const std::lock_guard lock(m_services.m_lock);
    return *m_session;
  }
  std::string WorkingSpaceId() override { return m_services.m_data.m_spaceId; }

  Async<AppInfo> RequestInfo(std::string id) override { return Return("RequestInfo", AppInfo{std::move(id)}); }
  Async<std::vector<Population>> RequestPopulations() override {
    return Return("RequestPopulations", m_services.m_data.m_populations);
  }
  std::vector<Group> ApplicationGroups(Names names) override { return Groups("ApplicationGroups/", names); }
  std::vector<Group> SpaceGroups(Names names) override { return Groups("SpaceGroups/", names); }
  std::optional<StandardNotification> PopStandard() override { return {}; }
  std::optional<CustomNotification> PopCustom() override { return m_services.PopCustom(); }

  Async<HttpResponse> Http(Method method, std::string url, Headers headers, std::string body, int) override {
    const std::string call = EndOfPath(url);
    if (!IsAuthorized(Session(), headers)) return Return(call, HttpResponse{401, ""});
    const uint64_t number = ++m_services.m_httpCalls;
    return m_services.Begin<HttpResponse>(call, [&services = m_services, number, method, call, body] {
      return Outcome<HttpResponse>{services.HandleHttp(number, method, call, body)};
    });
  }
  Async<std::vector<News>> SpaceNews(std::string, std::string locale) override {
    auto& news = m_services.m_data.m_news;
    return Return("SpaceNews", news[news.contains(locale) ? locale : "en-US"]);
  }
  Async<Moderation> Moderate(std::string text, bool returnRedacted) override {
    Moderation moderation{true};
    for (const std::string& word : m_services.m_data.m_refusedWords) {
      for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + 1)) {
        text.replace(at, word.size(), word.size(), '*');
        moderation.Accepted = false;
      }
    }
    if (returnRedacted) moderation.RedactedText = std::move(text);
    return Return("Moderate", moderation);
  }

  PushResult PushEvent(const EventInfoBase& event) override {
    using enum PushResult;
    if (!Session()) return PopEndOfGameCalled;
    const bool starts = event.ContextChange == EventInfoBase::Context::Start,
               stops = event.ContextChange == EventInfoBase::Context::Stop;
    if (starts && m_openContexts.contains(event.ContextType)) return ContextCreationButAlreadyExist;
    if (stops && !m_openContexts.erase(event.ContextType)) return ContextDeletionButDoesNotExist;
    if ((starts && event.ContextType.empty()) || !m_services.Record(event)) return ContextCreationInvalid;
    if (starts) m_openContexts.insert(event.ContextType);
    return Success;
  }
  void UpdatePlayTimeClock(uint32_t seconds) override { m_playTime = seconds; }
  Async<void> CreateEntity(std::string type, std::string name, std::string json, Bytes extended) override {
    return m_services.Begin<void>("CreateEntity", [&services = m_services, type, name, json, extended] {
      return services.StoreEntity(type, name, json, extended);
    });
  }
  Async<std::vector<ClubAction>> RequestActionsAll() override {
    std::unique_lock lock(m_services.m_lock);
    std::vector<ClubAction> actions = m_services.m_data.m_clubActions;
    lock.unlock();
    return Return("RequestActionsAll", std::move(actions));
  }
  Async<void> CompleteActions(Names ids) override {
    return m_services.Begin<void>("CompleteActions", [&services = m_services, ids] {
      const std::lock_guard lock(services.m_lock);
      for (ClubAction& action : services.m_data.m_clubActions)
        action.IsCompleted |= std::ranges::count(ids, action.Id) > 0;
      return s_done;
    });
  }

private:
  template <class T> Async<T> Return(std::string_view call, T result) {
    return m_services.Begin<T>(call, [result = std::move(result)]() -> Outcome<T> { return {result}; });
  }
  std::vector<Group> Groups(const std::string& folder, const Names& names) const {
    std::vector<Group> groups;
    for (const std::string& name : names) {
      if (const std::string* fields = m_services.m_data.FindText(folder + name)) groups.push_back({name, *fields});
    }
    return groups;
  }

  StandIn& m_services;
  std::atomic<uint32_t> m_playTime = 0;  // changes every second, and is written as an event when the session ends
  std::set<std::string> m_openContexts;
  /// Shared with calls in progress, which may end later than the facade.
  const std::shared_ptr<std::optional<SessionInfo>> m_session = std::make_shared<std::optional<SessionInfo>>();
};

std::unique_ptr<IFacade> StandIn::CreateFacade() { return std::make_unique<Facade>(*this); }

}  // namespace QorServices
