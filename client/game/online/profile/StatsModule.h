#pragma once
#include "client/game/online/core/OnlineModule.h"

#include <memory>

namespace Zanter {

/// Holds how often and how long the player has played, and reports the play time to the services.
class StatsModule : public OnlineModule {
public:
  struct StatsProfile {
    uint32_t m_GameStartCount = 0;  // includes the current start
    double m_PlaytimeSeconds = 0;
  };
  /// Players are considered idle after this many seconds without input. Idle time doesn't count as play time.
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

  uint32_t PlaytimeInSeconds() const;
  void ReportPlaytime();

  StatsProfile m_Stats;
  std::unique_ptr<StatsRequest_FetchInit> m_StatsInitRequest;
  uint32_t m_LastPlaytimeUpdate = 0;  // whole seconds of play time at the last report
};

}  // namespace Zanter
