#pragma once
#include "client/game/online/core/OnlineModule.h"

#include <memory>

namespace Zanter {

enum class NotificationCustomType;
enum class ScreenType : int32_t;

/// What to search for.
struct MatchmakingOptions {
  /// The launch option `-playlist` wins over the given one.
  explicit MatchmakingOptions(std::string playlistId);
  std::string m_PlaylistId;
};

/// The game server that waits for the player.
struct MatchmadeData {
  std::string m_ServerIp;
  uint16_t m_ServerPort = 0;
  bool m_ViaNotification = false;  // the services told it by themselves
};

/// How a search by the services ended.
struct EndedSearch {
  std::string m_idempotencyId;
  ZanterResult m_result;
  std::optional<MatchmadeData> m_server;
  float m_seconds = 0;
};

/// Finds a match: the services look for a game server and tell its address as soon as it is ready. Should they fail to,
/// the module asks for it every few seconds.
///
/// With the launch option `-key local` nobody is asked: the server is the one that other launch options name.
class MatchmakingModule : public OnlineModule {
public:
  /// With a server if the search was a success.
  using MatchmakingCompletedHandler = Event<const ZanterResult&, const std::optional<MatchmadeData>&>::Listener;
  static constexpr double PollFirstDelaySeconds = 15, PollAgainDelaySeconds = 10;

  explicit MatchmakingModule(OnlineManager& manager);
  ~MatchmakingModule() override;

  /// False when nothing has begun. Otherwise the handlers will hear how it ended. `menuSource`: the screen that asked.
  bool StartMatchmaking(std::optional<MatchmakingOptions> options, ScreenType menuSource = {});
  /// The search ends as Module_Matchmaking_Cancelled. False when there was none.
  bool CancelMatchmaking();
  bool IsMatchmaking() const { return IsRunning() && m_isSearching; }

  /// A handler is called once for each search, but not when the player signs out meanwhile.
  void EventMatchmakingCompleted(const MatchmakingCompletedHandler& handler, bool connect);

  /// For the statistics: searches by the services begin and end. The end comes before the handlers above, which may
  /// begin the next search.
  Event<const MatchmakingModule&> SearchStarted;
  Event<const MatchmakingModule&, const EndedSearch&> SearchEnded;

  /// Of the last search, even when that is over; none if it didn't ask the services. Statistics know the match by it.
  const std::string& LastIdempotencyId() const { return m_LastIdempotencyId; }
  const std::optional<MatchmakingOptions>& LastMatchmakingOptions() const { return m_LastMatchmakingOptions; }
  ScreenType LastMenuSource() const { return m_lastMenuSource; }

private:
  class MatchmakingRequest_Start;
  class MatchmakingRequest_Poll;
  struct Outcome {
    Code m_code;
    std::optional<MatchmadeData> m_server = {};
  };

  bool UpdateRunning(float deltaTime) override;
  void ExitRunning() override;
  void Cleanup() override;

  double Now() const;
  void DropSearch();
  bool AskForMatch(const MatchmakingOptions& options);
  std::optional<Outcome> UpdateSearch(float deltaTime);
  std::optional<Outcome> UpdatePoll();
  Outcome LocalServer() const;
  void ListenToNotifications(bool connect);
  void OnNotificationReceived(NotificationCustomType type, const std::string& content);
  void CompleteMatchmaking(const Outcome& outcome);

  Event<const ZanterResult&, const std::optional<MatchmadeData>&> m_MatchmakingCompleted;
  ScreenType m_lastMenuSource = {};
  std::string m_LastIdempotencyId;
  std::optional<MatchmakingOptions> m_LastMatchmakingOptions;

  // The search. Times are those of the clock: it goes on while the game stands still.
  bool m_isSearching = false;
  std::unique_ptr<MatchmakingRequest_Start> m_RequestStart;
  std::unique_ptr<MatchmakingRequest_Poll> m_RequestPoll;
  std::optional<Outcome> m_NotificationResult;
  double m_StartTime = 0, m_PollDelayTime = 0;
  std::optional<double> m_LocalServerConnectionTime;
};

}  // namespace Zanter
