#pragma once
#include "server/Contest.h"
#include "server/Notices.h"
#include "shared/netcode/codec/ZanterMessageGroupIds.h"
#include "shared/netcode/messages/match/GameModeMatchInfoMessageData.h"

namespace Zanter::Server {

/// The players of a match, as its mode talks to them.
class IAudience {
public:
  // To all who watch the match, each once.
  virtual void Announce(Notices::Notification notification) = 0;
  virtual void Broadcast(ZanterMessageGroupIds id, ZanterMessageData& message) = 0;
  /// Of that pawn's player, if it has one.
  virtual void TurnView(uint32_t pawn, Quat rotation) = 0;
  /// The newest snapshot that all of them have applied.
  virtual int32_t AcknowledgedTick() const = 0;

  /// They launch their own copies of that effect list.
  static Notices::Notification MakeEffects(int32_t listId);

protected:
  ~IAudience() = default;
};

/// The course of a match by the rules of one game mode: what its token tells, what happens in each tick, and how it
/// ends. Times are seconds on the server's clock.
class Mode {
public:
  /// All of it outlives the mode.
  struct Match {
    const ContentTables& m_tables;
    const MatchOrder& m_order;
    Contest& m_contest;
    IAudience& m_audience;
  };

  /// That of the order.
  static std::unique_ptr<Mode> Make(const Match& match);

  explicit Mode(const Match& match) : m_match(match) {}
  virtual ~Mode() = default;

  /// When the pawns have been spawned.
  virtual void SetUp() {}
  /// When all players have control.
  void Begin(double now) { m_begun = now; }
  bool HasBegun() const { return m_begun.has_value(); }
  /// What skaters may do in the next tick.
  virtual GameModeState Phase() const { return HasBegun() ? GameModeState::InFight : GameModeState::NotStarted; }
  /// After each tick of the contest, once it has begun.
  virtual void Step(int32_t /*tick*/, double /*now*/) {}
  virtual bool IsOver(double /*now*/) const { return false; }

  virtual GameModeToken& Token(double now) = 0;
  virtual GameModeMatchInfoMessageData Options() const;
  /// What somebody who comes now has missed. None when that is nothing.
  virtual Notices::Notification CatchUp() const { return nullptr; }
  /// The first team has won.
  virtual std::unique_ptr<MatchEndMessageData> EndMessage(double now) const;

protected:
  /// Gives the token a row for each seat, as clients expect.
  void ListPlayers(GameModeToken& token, ManagedScoreTypes types) const;

  const Match m_match;
  std::optional<double> m_begun;
};

}  // namespace Zanter::Server
