#pragma once
#include "tests/scenarios/LocalMatch.h"

/// A match of a game mode other than domination. The client finds it through matchmaking. The round trip takes 80 ms.
class ModeMatch : public LocalMatch {
public:
  using Skater = Zanter::Server::Skater;

  ModeMatch(const std::string& arena, Zanter::GameModeType mode, Setup setup = {}) : LocalMatch(Searching(setup)) {
    m_order = {.m_Arena = arena, .m_Mode = mode, .m_Players = {{}}, .m_Bots = Zanter::BotSpawnMode::Disabled};
    Serve(m_order);
    m_memory.SetQuality({.m_latency = 0.04});
  }

  /// Returns the skater on the server.
  Skater& SkaterOf(uint32_t id) { return *m_server->GetMatch().GetSimulation()->FindSkater(id); }

  Zanter::Server::MatchOrder m_order;

private:
  static Setup Searching(Setup setup) {
    setup.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding"};
    return setup;
  }
};
