#pragma once
#include "client/game/online/core/OnlineModule.h"

#include <memory>

namespace Zanter {

/// Knows how often and how long the player has played, and keeps the services' clock of that running.
class StatsModule : public OnlineModule {
public:
  struct StatsProfile {
    uint32_t m_GameStartCount = 0;  // this start included
    double m_PlaytimeSeconds = 0;
  };
  /// Who has done nothing for so long isn't playing.
  static constexpr float IdleSeconds = 120;

  explicit StatsModule(OnlineManager& manager);
  ~StatsModule() override;

  const StatsProfile& Stats() const { return m_Stats; }

private:
  class StatsRequest_FetchInit;

  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
  bool UpdateRunning(float deltaTime) override;
  void Cleanup() override;

  uint32_t WholePlaytime() const;
  void ReportPlaytime();

  StatsProfile m_Stats;
  std::unique_ptr<StatsRequest_FetchInit> m_StatsInitRequest;
  uint32_t m_LastPlaytimeUpdate = 0;  // seconds
};

}  // namespace Zanter
