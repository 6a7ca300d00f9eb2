#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "engine/type/Schema.h"
#include "services/Corbelin.h"
#include "shared/match/data/BotSpawnMode.h"
#include "shared/match/data/GameModeType.h"
#include "shared/online/GameType.h"

#include <array>

namespace Zanter {

/// The other end of matchmaking: a hosted game server learns here who is to play what. A client has no use for the
/// module, and it never starts in one.
class CorbelinModule : public OnlineModule {
public:
  enum class Provider { None, DevelopmentMode, Hosted };

  /// What matchmaking has ordered.
  class GameSession {
  public:
    /// What a developer has asked for with a playlist in development. A name that is none gives the first enumerator.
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

      /// None for a team that isn't there.
      std::array<const Team*, 3> GetTeams() const;
      /// The first that has him.
      std::optional<int32_t> GetPlayerTeam(std::string_view playerId) const;
      static void Describe(Schema<TeamsCollection>& schema);
    };
    struct GameProperties {
      std::string m_SessionId, m_PlaylistId;
      Metadata m_Metadata;
      TeamsCollection m_Teams;
      static void Describe(Schema<GameProperties>& schema);
    };

    /// In development the order stands among the session's properties, otherwise in its data.
    GameSession(const Corbelin::Server::GameSession& session, bool developmentMode);

    uint32_t PlayerCount() const;
    std::optional<int32_t> GetPlayerTeam(std::string_view playerId) const;

    std::string m_ServerIp;
    uint16_t m_ServerPort;
    std::optional<GameProperties> m_Properties;  // none without an order

  private:
    void ReadProperties(std::string_view logPrefix, const std::string& json);
  };

  explicit CorbelinModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Corbelin_Disabled) {}

private:
  bool CanInit() const override { return false; }
};

}  // namespace Zanter
