#pragma once
#include "server/Match.h"
#include "server/NotificationQueue.h"
#include "shared/netcode/codec/ZanterMessageGroupIds.h"
#include "shared/netcode/messages/match/GameModeMatchInfoMessageData.h"

namespace Zanter::Server {

/// The clients of a match, as its game mode sees them.
class IMatchClients {
public:
  // These send to all clients that receive snapshots.
  virtual void Announce(NotificationQueue::Notification notification) = 0;
  virtual void Broadcast(ZanterMessageGroupIds id, ZanterMessageData& message) = 0;
  /// Turns the camera of the pawn's player, if it has one.
  virtual void TurnView(uint32_t pawn, Quat rotation) = 0;
  /// The newest tick whose snapshot all clients have applied.
  virtual int32_t AcknowledgedTick() const = 0;

  /// Creates a notification that makes clients run their own copy of an effect list.
  static NotificationQueue::Notification MakeEffects(int32_t listId);

protected:
  ~IMatchClients() = default;
};

/// Runs a match by the rules of one game mode: the state that is sent to clients, what happens in
/// each tick, and the end. Times are in seconds on the server's clock.
class Mode {
public:
  /// The objects that a mode acts on. They must outlive it.
  struct Context {
    const ContentTables& m_tables;
    const MatchOrder& m_order;
    Match& m_match;
    IMatchClients& m_clients;
  };

  /// Creates the mode that the match order names.
  static std::unique_ptr<Mode> Make(const Context& context);

  explicit Mode(const Context& context) : m_context(context) {}
  virtual ~Mode() = default;

  /// Called after the pawns have been spawned.
  virtual void SetUp() {}
  /// Called when all players have control of their pawns.
  void Begin(double now) { m_begun = now; }
  bool HasBegun() const { return m_begun.has_value(); }
  /// The phase that determines what skaters may do in the next tick.
  virtual GameModeState Phase() const { return HasBegun() ? GameModeState::InFight : GameModeState::NotStarted; }
  /// Called after each tick of the match, once the mode has begun.
  virtual void Tick(int32_t /*tick*/, double /*now*/) {}
  virtual bool IsOver(double /*now*/) const { return false; }

  /// Returns the mode's state for the next snapshot, such as the scores.
  virtual GameModeToken& Token(double now) = 0;
  /// Returns the rules that clients display, such as the duration and the score to win.
  virtual GameModeMatchInfoMessageData Options() const;
  /// Returns the effects that a client needs when it joins now, or null if there are none.
  virtual NotificationQueue::Notification LateJoinEffects() const { return nullptr; }
  /// Returns the message that ends the match. By default, the first team has won.
  virtual std::unique_ptr<MatchEndMessageData> EndMessage(double now) const;

protected:
  /// Adds a row for each seat to the token's scoreboard, as clients expect.
  void ListPlayers(GameModeToken& token, ManagedScoreTypes types) const;

  const Context m_context;
  std::optional<double> m_begun;
};

}  // namespace Zanter::Server
