#include "client/game/online/matchmaking/CorbelinModule.h"

#include "base/json/Json.h"
#include "base/settings/ParseValue.h"
#include "base/utils/FormatUtils.h"

namespace Zanter {

using HostedSession = CorbelinModule::GameSession;

HostedSession::GameSession(const Corbelin::Server::GameSession& session, bool developmentMode)
    : m_ServerIp(session.IpAddress), m_ServerPort(uint16_t(session.Port)) {
  const auto order = std::ranges::find_if(session.GameProperties, [](const Corbelin::Server::GameProperty& property) {
    return property.Key == "gameProperties" && !property.Value.empty();
  });
  if (!developmentMode) {
    ReadProperties("CB Session Data: ", session.SessionData);
  } else if (order != session.GameProperties.end()) {
    ReadProperties("CB Session Data (DevMode): ", order->Value);
  }
}

void HostedSession::ReadProperties(std::string_view logPrefix, const std::string& json) {
  Logs::LogInfo(Logs::Cat::ONLINE, "{0}{1}", logPrefix, FormatUtils::OnOneLine(json));
  if (const auto properties = Quillon::Json::DeserializeType<GameProperties>(json)) m_Properties = *properties;
}

uint32_t HostedSession::PlayerCount() const {
  if (!m_Properties) return 0;
  size_t count = 0;
  for (const Team* team : m_Properties->m_Teams.GetTeams()) count += team ? team->m_Players.size() : 0;
  return uint32_t(count);
}

std::optional<int32_t> HostedSession::GetPlayerTeam(std::string_view playerId) const {
  return m_Properties ? m_Properties->m_Teams.GetPlayerTeam(playerId) : std::nullopt;
}

bool HostedSession::Team::HasPlayer(std::string_view playerId) const {
  return std::ranges::count(m_Players, playerId, &PlayerTicketDescriptor::m_PlayerId) > 0;
}

std::array<const HostedSession::Team*, 3> HostedSession::TeamsCollection::GetTeams() const {
  return {m_Team0 ? &*m_Team0 : nullptr, m_Team1 ? &*m_Team1 : nullptr, m_Team2 ? &*m_Team2 : nullptr};
}

std::optional<int32_t> HostedSession::TeamsCollection::GetPlayerTeam(std::string_view playerId) const {
  const auto teams = GetTeams();
  const auto found = std::ranges::find_if(teams, [&](const Team* team) { return team && team->HasPlayer(playerId); });
  return found == teams.end() ? std::nullopt : std::optional(int32_t(found - teams.begin()));
}

GameType HostedSession::Annotation::DevGameType() const {
  return ParseEnum<GameType>(m_devGameType).value_or(GameType::None);
}
GameModeType HostedSession::Annotation::DevGameMode() const {
  return ParseEnum<GameModeType>(m_devGameMode).value_or(GameModeType::Empty);
}
BotSpawnMode HostedSession::Annotation::DevBotMode() const {
  return ParseEnum<BotSpawnMode>(m_devBotMode).value_or(BotSpawnMode::Disabled);
}

// JSON

void HostedSession::Annotation::Describe(Schema<Annotation>& schema) {
  using T = Annotation;
  schema.Fields<&T::m_devGameType, &T::m_devGameMode, &T::m_devBotMode, &T::m_devGameMap>();
}
void HostedSession::Metadata::Describe(Schema<Metadata>& schema) { schema.Fields<&Metadata::m_annotation>(); }
void HostedSession::PlayerTicketDescriptor::Describe(Schema<PlayerTicketDescriptor>& schema) {
  schema.Named<&PlayerTicketDescriptor::m_PlayerId>("playerID");
}
void HostedSession::Team::Describe(Schema<Team>& schema) { schema.Named<&Team::m_Players>("playerTicketDescriptors"); }
void HostedSession::TeamsCollection::Describe(Schema<TeamsCollection>& schema) {
  using T = TeamsCollection;
  schema.Named<&T::m_Team0>("0").Named<&T::m_Team1>("1").Named<&T::m_Team2>("2");
}
void HostedSession::GameProperties::Describe(Schema<GameProperties>& schema) {
  using T = GameProperties;
  schema.Named<&T::m_SessionId>("sessionID").Named<&T::m_PlaylistId>("playlistID");
  schema.Named<&T::m_Metadata>("metadata").Named<&T::m_Teams>("teams");
}

}  // namespace Zanter
