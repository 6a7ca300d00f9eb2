#include "client/game/online/matchmaking/MatchmakingModule.h"

#include "client/game/online/config/GeolocationModule.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/matchmaking/PlaylistModule.h"
#include "client/game/online/services/OnlineRequest.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/data/Crypto.h"
#include "engine/text/Strings.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

constexpr std::string_view Failed = "FAILED";

/// Defines what a playlist in development plays.
struct AnnotationType {
  GameType m_devGameType = GameType::None;
  GameModeType m_devGameMode = GameModeType::Empty;
  BotSpawnMode m_devBotMode = BotSpawnMode::Disabled;
  std::string m_devGameMap;

  static void Describe(Schema<AnnotationType>& schema) {
    schema.Fields<&AnnotationType::m_devGameType, &AnnotationType::m_devGameMode, &AnnotationType::m_devBotMode,
                  &AnnotationType::m_devGameMap>();
  }
};

struct Player {
  std::string m_id;
  static void Describe(Schema<Player>& schema) { schema.Named<&Player::m_id>("ID"); }
};

/// Players only meet if all of these values are the same.
struct HardCriteriaType {
  std::string m_build, m_playlistId, m_region, m_namespace;

  static void Describe(Schema<HardCriteriaType>& schema) {
    schema.Fields<&HardCriteriaType::m_build>()
        .Named<&HardCriteriaType::m_playlistId>("playlistID")
        .Fields<&HardCriteriaType::m_region, &HardCriteriaType::m_namespace>();
  }
};

struct MetadataType {
  std::optional<AnnotationType> m_annotation;
  static void Describe(Schema<MetadataType>& schema) { schema.Fields<&MetadataType::m_annotation>(); }
};

struct StartBody {
  std::string m_idempotencyId = NewGuid();
  std::vector<Player> m_players;
  Playlist::MatchmakingData m_constraint;
  HardCriteriaType m_hardCriteria;
  MetadataType m_metadata;

  static void Describe(Schema<StartBody>& schema) {
    schema.Named<&StartBody::m_idempotencyId>("idempotencyID")
        .Fields<&StartBody::m_players, &StartBody::m_constraint, &StartBody::m_hardCriteria, &StartBody::m_metadata>();
  }
};

/// Identifies a search.
struct Ticket {
  std::string m_idempotencyId;
  static void Describe(Schema<Ticket>& schema) { schema.Named<&Ticket::m_idempotencyId>("idempotencyID"); }
};

struct ServerType {
  std::string m_id, m_address, m_status;
  uint16_t m_port = 0;

  static void Describe(Schema<ServerType>& schema) {
    schema.Named<&ServerType::m_id>("ID").Fields<&ServerType::m_address, &ServerType::m_port, &ServerType::m_status>();
  }
};

struct PollResponse {
  ServerType m_server;
  static void Describe(Schema<PollResponse>& schema) { schema.Fields<&PollResponse::m_server>(); }
};

struct NotificationMatchmakingContent {
  std::string m_TicketID, m_ServerAddress, m_Status;
  uint16_t m_ServerPort = 0;

  static void Describe(Schema<NotificationMatchmakingContent>& schema) {
    using Content = NotificationMatchmakingContent;
    schema.Fields<&Content::m_TicketID, &Content::m_ServerAddress, &Content::m_ServerPort, &Content::m_Status>();
  }
};

/// Returns nullopt if the services don't know the server yet.
std::optional<MatchmadeData> ServerAt(std::string address, uint16_t port, bool viaNotification) {
  if (address.empty() || port == 0) return {};
  return MatchmadeData{std::move(address), port, viaNotification};
}

}  // namespace

class MatchmakingModule::MatchmakingRequest_Start : public OnlineRequest<StartBody, Ticket> {
public:
  MatchmakingRequest_Start(const Playlist& playlist, MatchmakingModule& module)
      : OnlineRequest(HttpRequestType::Post, OnlineUtils::GetFleetDefaultServiceUrl("matchmaking", "StartMatchmaking")),
        m_module(module) {
    const OnlineContext& context = module.Context();
    m_Body.m_players = {{OnlineUtils::ProfileId()}};
    m_Body.m_constraint = playlist.m_matchmaking;
    m_Body.m_hardCriteria = {.m_build = context.m_versionStamp.BuildVersion(),
                             .m_playlistId = playlist.m_identifier,
                             .m_region = GeolocationModule::Location(),
                             .m_namespace = context.m_launchOptions.m_Key};
    if (!playlist.IsDev()) return;
    const LaunchCommandLineParams& options = context.m_launchOptions;
    m_Body.m_metadata.m_annotation = AnnotationType{options.m_PlaylistGameType, options.m_PlaylistGameMode,
                                                    options.m_PlaylistBotMode, options.m_PlaylistMap};
  }

  const std::string& IdempotencyId() const { return m_Body.m_idempotencyId; }

private:
  /// Uses a new id for each try, because the services would assign the same id to the previous search. If they have
  /// already reported a server for that search, it is forgotten, because they replace it.
  bool UpdateBodyForRetry(StartBody& body) override {
    body.m_idempotencyId = NewGuid();
    m_module.m_NotificationResult.reset();
    return true;
  }
  bool ProcessResponse(Ticket* response) override { return response && response->m_idempotencyId == IdempotencyId(); }

  MatchmakingModule& m_module;
};

class MatchmakingModule::MatchmakingRequest_Poll : public OnlineRequest<Ticket, PollResponse> {
public:
  explicit MatchmakingRequest_Poll(const std::string& idempotencyId)
      : OnlineRequest(HttpRequestType::Post, OnlineUtils::GetFleetDefaultServiceUrl("matchmaking", "ServerReady")) {
    m_Body.m_idempotencyId = idempotencyId;
  }

  std::optional<Zanter::MatchmadeData> m_MatchmadeData;

private:
  bool ProcessResponse(PollResponse* response) override {
    if (!response || response->m_server.m_status == Failed) return false;
    m_MatchmadeData = ServerAt(response->m_server.m_address, response->m_server.m_port, false);
    return true;
  }
};

MatchmakingOptions::MatchmakingOptions(std::string playlistId) : m_PlaylistId(std::move(playlistId)) {
  const std::string& chosen = OnlineManager::Current()->Context().m_launchOptions.m_PlaylistId;
  if (!chosen.empty()) m_PlaylistId = chosen;
}

MatchmakingModule::MatchmakingModule(OnlineManager& manager)
    : OnlineModule(manager, Code::Module_Matchmaking_Disabled) {}
MatchmakingModule::~MatchmakingModule() = default;

double MatchmakingModule::Now() const { return Context().m_world.GetClock().Now(); }

// Start and end

void MatchmakingModule::EventMatchmakingCompleted(const MatchmakingCompletedHandler& handler, bool connect) {
  connect ? m_MatchmakingCompleted.Add(handler) : void(m_MatchmakingCompleted.Remove(handler));
}

bool MatchmakingModule::StartMatchmaking(std::optional<MatchmakingOptions> options, ScreenType menuSource) {
  if (!IsRunning() || m_isSearching) return false;
  m_lastMenuSource = menuSource;
  DropSearch();
  if (OnlineUtils::LocalMatchmaking()) {
    m_LastIdempotencyId.clear();
    m_LastMatchmakingOptions.reset();
    // Simulates the duration of a successful search, in seconds.
    m_LocalServerConnectionTime = Now() + double(Context().m_world.GetRandom().Float(1, 3));
    return m_isSearching = true;
  }
  if (!options) LogError("Cannot start matchmaking without matchmaking options");
  return m_isSearching = options && RequestMatch(*options);
}

bool MatchmakingModule::RequestMatch(const MatchmakingOptions& options) {
  const PlaylistModule* playlists = Manager().PlaylistModule();
  const Playlist* playlist = playlists ? playlists->GetPlaylist(options.m_PlaylistId) : nullptr;
  if (!playlist) {
    LogError("Cannot start matchmaking with unknown playlist: {0}", options.m_PlaylistId);
    return false;
  }
  auto request = std::make_unique<MatchmakingRequest_Start>(*playlist, *this);
  if (!request->Start(*this)) return false;
  Log("Starting matchmaking with playlist: {0}", options.m_PlaylistId);
  m_StartTime = Now();
  m_PollDelayTime = m_StartTime + PollFirstDelaySeconds;
  m_LastIdempotencyId = request->IdempotencyId();
  m_LastMatchmakingOptions = options;
  m_RequestStart = std::move(request);
  ListenToNotifications(true);
  SearchStarted.Raise(*this);
  return true;
}

bool MatchmakingModule::CancelMatchmaking() {
  const bool isMatchmaking = IsMatchmaking();
  if (isMatchmaking) CompleteMatchmaking({Code::Module_Matchmaking_Cancelled});
  m_isSearching = false;
  return isMatchmaking;
}

void MatchmakingModule::CompleteMatchmaking(const Outcome& outcome) {
  const ZanterResult result = outcome.m_code;
  Log("Ending matchmaking with result: {0}", result);
  ListenToNotifications(false);
  if (m_RequestStart) {
    SearchEnded.Raise(*this, {m_RequestStart->IdempotencyId(), result, outcome.m_server, float(Now() - m_StartTime)});
  }
  m_MatchmakingCompleted.Raise(result, outcome.m_server);
}

void MatchmakingModule::DropSearch() {
  m_RequestStart.reset();
  m_RequestPoll.reset();
  m_NotificationResult.reset();
  m_LocalServerConnectionTime.reset();
}

// Search

bool MatchmakingModule::UpdateRunning(float deltaTime) {
  if (!m_isSearching) return true;
  if (const std::optional<Outcome> outcome = UpdateSearch(deltaTime)) {
    m_isSearching = false;  // reset first, because a listener may start the next search
    CompleteMatchmaking(*outcome);
  }
  return true;
}

/// Returns nullopt while the search is running.
std::optional<MatchmakingModule::Outcome> MatchmakingModule::UpdateSearch(float deltaTime) {
  if (m_LocalServerConnectionTime) {
    return Now() < *m_LocalServerConnectionTime ? std::nullopt : std::optional(LocalServer());
  }
  m_RequestStart->Update(deltaTime);
  if (m_RequestPoll) m_RequestPoll->Update(deltaTime);
  if (m_RequestStart->IsAborted()) return Outcome{Code::Module_Matchmaking_StartFailed};
  if (!m_RequestStart->IsSuccessful()) return {};
  return m_NotificationResult ? m_NotificationResult : UpdatePoll();
}

std::optional<MatchmakingModule::Outcome> MatchmakingModule::UpdatePoll() {
  if (!m_RequestPoll) {
    if (Now() < m_PollDelayTime) return {};
    m_RequestPoll = std::make_unique<MatchmakingRequest_Poll>(m_RequestStart->IdempotencyId());
    if (m_RequestPoll->Start(*this)) return {};
    return Outcome{Code::Module_Matchmaking_PollFailed};
  }
  if (m_RequestPoll->IsAborted()) return Outcome{Code::Module_Matchmaking_PollFailed};
  if (!m_RequestPoll->IsSuccessful()) return {};
  if (m_RequestPoll->m_MatchmadeData) return Outcome{Code::Success, m_RequestPoll->m_MatchmadeData};
  m_RequestPoll.reset();
  m_PollDelayTime = Now() + PollAgainDelaySeconds;
  return {};
}

/// Returns the game server on this machine, unless the launch options specify another one.
MatchmakingModule::Outcome MatchmakingModule::LocalServer() const {
  const LaunchCommandLineParams& options = Context().m_launchOptions;
  const bool hasAddress = !IsBlank(options.m_LocalServerIp);
  const uint16_t port = options.m_LocalServerPort ? options.m_LocalServerPort : 7777;
  return {Code::Success, MatchmadeData{hasAddress ? options.m_LocalServerIp : "0.0.0.0", port}};
}

/// The handlers need no removal if the services module isn't running, because it removes them when it stops.
void MatchmakingModule::ListenToNotifications(bool connect) {
  QorservicesModule* services = Manager().QorservicesModule();
  if (!services) return;
  services->EventNotificationReceived(NotificationCustomType::matchmaking,
                                      Bind<&MatchmakingModule::OnNotificationReceived>(this), connect);
}

/// The notification may arrive before the reply to the start of the search. Invalid notifications are ignored, because
/// polling also finds the server.
void MatchmakingModule::OnNotificationReceived(NotificationCustomType, const std::string& text) {
  if (!m_isSearching || !m_RequestStart) return;
  NotificationMatchmakingContent content;
  const std::string errors = ReadJson(text, content, {.m_ignoreCase = true});
  if (!errors.empty()) return LogWarning("A notification can't be read: {0}", errors);
  if (content.m_TicketID != m_RequestStart->IdempotencyId()) return;
  if (content.m_Status == Failed) {
    m_NotificationResult = Outcome{Code::Module_Matchmaking_NotificationFailed};
  } else if (auto server = ServerAt(content.m_ServerAddress, content.m_ServerPort, true)) {
    m_NotificationResult = Outcome{Code::Success, std::move(server)};
  }
}

// Module states

void MatchmakingModule::ExitRunning() {
  CancelMatchmaking();
  ListenToNotifications(false);
}

void MatchmakingModule::Cleanup() {
  m_MatchmakingCompleted.Clear();
  m_isSearching = false;
  DropSearch();
}

}  // namespace Zanter
