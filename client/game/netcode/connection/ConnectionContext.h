#pragma once
#include "engine/event/Callback.h"

namespace Engine {
class World;
}

namespace Zanter {
using namespace Engine;

class LaunchCommandLineParams;
class NotificationManager;
class VersionStampData;
struct ArenaStartConfig;
struct ClientAuthenticationMessageData;
struct GameStartConfig;

/// The parts of the client that the connection to the game server needs.
struct ConnectionContext {
  World& m_world;             // the world in which arenas are loaded
  ArenaStartConfig& m_match;  // filled in when the server describes its match
  GameStartConfig& m_player;  // the player's choices for the match
  NotificationManager& m_notifications;
  const LaunchCommandLineParams& m_launchOptions;
  const VersionStampData& m_versionStamp;
  /// Fills in the player's account when a server requests authentication.
  Callback<void(ClientAuthenticationMessageData&)> m_fillAuthentication;
};

}  // namespace Zanter
