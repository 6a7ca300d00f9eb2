#pragma once
#include "engine/event/Call.h"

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

/// What the connection to the game server needs of the client around it.
struct ConnectionSurroundings {
  World& m_world;             // in which arenas are loaded
  ArenaStartConfig& m_match;  // filled in when the server describes its match
  GameStartConfig& m_player;  // what the player has chosen for it
  NotificationManager& m_notifications;
  const LaunchCommandLineParams& m_launchOptions;
  const VersionStampData& m_versionStamp;
  /// Fills in the player's account, when a server asks who wants to play.
  Call<void(ClientAuthenticationMessageData&)> m_describeAccount;
};

}  // namespace Zanter
