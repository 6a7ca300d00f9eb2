#pragma once
#include <cstdint>

/// Records with which the desktop launcher's SDK describes the player's friends. The SDK owns them and everything they
/// point to. They are only valid during the call that passes them.
namespace KelvoWrapper {

enum class Relationship : int32_t { None, Friends, FriendRequestSent, FriendRequestReceived };
enum class PresenceStatus : int32_t { InGame, Online, Away, Offline };
enum class PresenceState : int32_t { InCurrentGame = 1, InCurrentGameSession = 2, Joinable = 4 };

struct GameSession {
  uint64_t Id = 0;
  const uint8_t* UserData = nullptr;
  int32_t UserDataLength = 0;
};

struct Presence {
  PresenceStatus Status = PresenceStatus::Offline;
  const char* RichPresence = nullptr;
  PresenceState State = {};
  const KelvoWrapper::GameSession* GameSession = nullptr;
};

struct Friend {
  const char* AccountId = nullptr;
  const char* Nickname = nullptr;
  KelvoWrapper::Relationship Relationship = Relationship::None;
  uint32_t AvatarId = 0;
  const KelvoWrapper::Presence* Presence = nullptr;
  uint8_t Blacklisted = 0;
};

}  // namespace KelvoWrapper
