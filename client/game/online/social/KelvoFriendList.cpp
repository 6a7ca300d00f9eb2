#include "client/game/online/social/KelvoFriendList.h"

#include "base/logging/Logs.h"
#include "base/utils/FormatUtils.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <stdexcept>

namespace Zanter {
namespace {

std::string TextOrEmpty(const char* text) { return text ? text : ""; }

KelvoFriendList::KelvoFriendGameSession CopyOf(const KelvoWrapper::GameSession& session) {
  if (!session.UserData) return {session.Id};
  if (session.UserDataLength >= 0) return {session.Id, {session.UserData, session.UserData + session.UserDataLength}};
  Logs::LogInfo(Logs::Cat::ONLINE, "Failed to deserialize friend user data {0}", "of a negative length");
  return {session.Id};
}

KelvoFriendList::KelvoFriendPresence CopyOf(const KelvoWrapper::Presence& presence) {
  return {presence.Status, presence.State,
          presence.GameSession ? std::optional(CopyOf(*presence.GameSession)) : std::nullopt};
}

KelvoFriendList::KelvoFriendInfo CopyOf(const KelvoWrapper::Friend& record) {
  return {TextOrEmpty(record.AccountId), TextOrEmpty(record.Nickname), record.Relationship,
          CopyOf(record.Presence ? *record.Presence : KelvoWrapper::Presence()), record.Blacklisted == 1};
}

}  // namespace

std::string KelvoFriendList::KelvoFriendPresence::ToString() const {
  return Format("[KelvoFriendPresence Status={0}, State={1}]", m_Status, m_State);
}

std::string KelvoFriendList::KelvoFriendInfo::ToString() const {
  return Format("[KelvoFriendInfo Nickname={0}, Relationship={1}, Presence={2}, IsBlacklisted={3}]", m_Nickname,
                m_Relationship, m_Presence, m_IsBlackListed);
}

void KelvoFriendList::UpdateFrom(std::span<const KelvoWrapper::Friend> friends) {
  std::vector<KelvoFriendInfo> copies;
  for (const KelvoWrapper::Friend& record : friends) copies.push_back(CopyOf(record));
  std::map<std::string, const KelvoFriendInfo*> byAccountId;
  std::vector<std::string> texts;
  for (const KelvoFriendInfo& info : copies) {
    if (!byAccountId.emplace(info.m_AccountId, &info).second) throw std::invalid_argument("a friend is listed twice");
    texts.push_back(info.ToString());
  }
  m_Friends = std::move(copies);  // the addresses of the elements stay the same
  m_FriendsByAccountId = std::move(byAccountId);
  Logs::LogInfo(Logs::Cat::ONLINE, "Loaded Kelvo friend list :: {0}", FormatUtils::OnOneLine(Join(texts, ", ")));
}

void KelvoFriendList::OnFriendUpdatedEvent(const KelvoWrapper::Friend& previous, const KelvoWrapper::Friend& updated) {
  const auto found = std::ranges::find(m_Friends, TextOrEmpty(previous.AccountId), &KelvoFriendInfo::m_AccountId);
  if (found != m_Friends.end()) *found = CopyOf(updated);
}

}  // namespace Zanter
