#pragma once
#include "client/game/online/core/OnlineModule.h"

#include <memory>

namespace Zanter {

enum class NotificationCustomType;
enum class ScreenType : int32_t;

/// Parameters of a matchmaking search.
struct MatchmakingOptions {
  /// The launch option `-playlist` overrides the given playlist.
  explicit MatchmakingOptions(std::string playlistId);
  std::string m_PlaylistId;
};

/// The game server that matchmaking has found for the player.
struct MatchmadeData {
  std::string m_ServerIp;
  uint16_t m_ServerPort = 0;
  bool m_ViaNotification = false;  // true if a notification from the services delivered it, not a poll
};

/// The result of a search by the services, for statistics.
struct EndedSearch {
  std::string m_idempotencyId;
  ZanterResult m_result;
  std::optional<MatchmadeData> m_server;
  float m_seconds = 0;
};

/// Finds a match: the services look for a game server and send a notification with its address as soon as it is ready.
/// In case the notification gets lost, the module also polls for the address every few seconds.
///
/// The launch option `-key local` bypasses the services: the module returns the server that other launch options
/// specify.
class MatchmakingModule : public OnlineModule {
public:
  /// Called with the result of the search, and with the server if it was successful.
  using MatchmakingCompletedHandler = Event<const ZanterResult&, const std::optional<MatchmadeData>&>::Listener;
  static constexpr double PollFirstDelaySeconds = 15, PollAgainDelaySeconds = 10;

  explicit MatchmakingModule(OnlineManager& manager);
  ~MatchmakingModule() override;

  /// Starts a search and returns true, or returns false if no search could be started. The handlers are called when
  /// the search ends. `menuSource` is the screen from which it was started.
  bool StartMatchmaking(std::optional<MatchmakingOptions> options, ScreenType menuSource = {});
  /// Ends the search with the result Module_Matchmaking_Cancelled. Returns false if there was none.
  bool CancelMatchmaking();
  bool IsMatchmaking() const { return IsRunning() && m_isSearching; }

  /// Connects or disconnects a handler. It is called once at the end of each search, but not if the player signs out
  /// during the search.
  void EventMatchmakingCompleted(const MatchmakingCompletedHandler& handler, bool connect);

  /// Raised when a search by the services starts and ends, for statistics. SearchEnded is raised before the handlers
  /// above are called, because they may start the next search.
  Event<const MatchmakingModule&> SearchStarted;
  Event<const MatchmakingModule&, const EndedSearch&> SearchEnded;

  /// Identifies the last search at the services, also after it has ended. Empty if that search didn't use the
  /// services. Statistics identify the match by this id.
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
  bool RequestMatch(const MatchmakingOptions& options);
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

  // State of the current search. Times are in seconds of the clock, which also runs while the game is paused.
  bool m_isSearching = false;
  std::unique_ptr<MatchmakingRequest_Start> m_RequestStart;
  std::unique_ptr<MatchmakingRequest_Poll> m_RequestPoll;
  std::optional<Outcome> m_NotificationResult;
  double m_StartTime = 0, m_PollDelayTime = 0;
  std::optional<double> m_LocalServerConnectionTime;
};

}  // namespace Zanter
