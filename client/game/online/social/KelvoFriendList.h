#pragma once
#include "services/KelvoWrapper.h"

#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Zanter {

/// A copy of the desktop launcher's data about the player's friends. The code that starts the launcher's SDK creates
/// the list and forwards the SDK's updates to it.
class KelvoFriendList {
public:
  struct KelvoFriendGameSession {
    uint64_t m_Id = 0;
    std::vector<uint8_t> m_Data;
  };
  struct KelvoFriendPresence {
    KelvoWrapper::PresenceStatus m_Status = KelvoWrapper::PresenceStatus::Offline;
    KelvoWrapper::PresenceState m_State = {};
    std::optional<KelvoFriendGameSession> m_GameSession;

    std::string ToString() const;
  };
  struct KelvoFriendInfo {
    std::string m_AccountId, m_Nickname;
    KelvoWrapper::Relationship m_Relationship = KelvoWrapper::Relationship::None;
    KelvoFriendPresence m_Presence;
    bool m_IsBlackListed = false;

    bool IsOnline() const { return m_Presence.m_Status != KelvoWrapper::PresenceStatus::Offline; }
    bool IsInGame() const { return m_Presence.m_State == KelvoWrapper::PresenceState::InCurrentGame; }
    bool IsAvailable() const { return m_Presence.m_State == KelvoWrapper::PresenceState::Joinable; }
    std::string ToString() const;
  };

  explicit KelvoFriendList(std::span<const KelvoWrapper::Friend> friends) { UpdateFrom(friends); }
  KelvoFriendList(const KelvoFriendList&) = delete;

  /// The friends in the order of the SDK.
  const std::vector<KelvoFriendInfo>& Friends() const { return m_Friends; }
  /// The same objects, indexed by the account ids of the last UpdateFrom.
  const std::map<std::string, const KelvoFriendInfo*>& FriendsByAccountId() const { return m_FriendsByAccountId; }

  /// Replaces the list. Throws std::invalid_argument and leaves the list unchanged if an account id occurs twice.
  void UpdateFrom(std::span<const KelvoWrapper::Friend> friends);
  /// Does nothing if the friend isn't in the list.
  void OnFriendUpdatedEvent(const KelvoWrapper::Friend& previous, const KelvoWrapper::Friend& updated);

private:
  std::vector<KelvoFriendInfo> m_Friends;
  std::map<std::string, const KelvoFriendInfo*> m_FriendsByAccountId;
};

}  // namespace Zanter
