#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "engine/type/Schema.h"
#include "services/Corbelin.h"
#include "shared/match/data/BotSpawnMode.h"
#include "shared/match/data/GameModeType.h"
#include "shared/online/GameType.h"

#include <array>

namespace Zanter {

/// The game server's side of matchmaking: tells a hosted game server which players take part in its match. A client
/// doesn't need this module, so it never starts in one.
class CorbelinModule : public OnlineModule {
public:
  enum class Provider { None, DevelopmentMode, Hosted };

  /// A match that matchmaking has ordered from this server.
  class GameSession {
  public:
    /// Match settings that a developer has requested with a playlist in development. The functions return the first
    /// enumerator if the text isn't a valid name.
    struct Annotation {
      std::string m_devGameType, m_devGameMode, m_devBotMode, m_devGameMap;

      GameType DevGameType() const;
      GameModeType DevGameMode() const;
      BotSpawnMode DevBotMode() const;
      static void Describe(Schema<Annotation>& schema);
    };
    struct Metadata {
      std::optional<Annotation> m_annotation;
      static void Describe(Schema<Metadata>& schema);
    };
    struct PlayerTicketDescriptor {
      std::string m_PlayerId;
      static void Describe(Schema<PlayerTicketDescriptor>& schema);
    };
    struct Team {
      std::vector<PlayerTicketDescriptor> m_Players;

      bool HasPlayer(std::string_view playerId) const;
      static void Describe(Schema<Team>& schema);
    };
    struct TeamsCollection {
      std::optional<Team> m_Team0, m_Team1, m_Team2;

      /// Returns null for each missing team.
      std::array<const Team*, 3> GetTeams() const;
      /// Returns the index of the first team that contains the player, or nullopt if there is none.
      std::optional<int32_t> GetPlayerTeam(std::string_view playerId) const;
      static void Describe(Schema<TeamsCollection>& schema);
    };
    struct GameProperties {
      std::string m_SessionId, m_PlaylistId;
      Metadata m_Metadata;
      TeamsCollection m_Teams;
      static void Describe(Schema<GameProperties>& schema);
    };

    /// In development mode the match data is read from the session's properties, otherwise from its session data.
    GameSession(const Corbelin::Server::GameSession& session, bool developmentMode);

    uint32_t PlayerCount() const;
    std::optional<int32_t> GetPlayerTeam(std::string_view playerId) const;

    std::string m_ServerIp;
    uint16_t m_ServerPort;
    std::optional<GameProperties> m_Properties;  // nullopt if the session contains no match data

  private:
    void ReadProperties(std::string_view logPrefix, const std::string& json);
  };

  explicit CorbelinModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Corbelin_Disabled) {}

private:
  bool CanInit() const override { return false; }
};

}  // namespace Zanter
