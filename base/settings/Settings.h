#pragma once
#include "base/settings/OnlineConfigurationValue.h"

#include <array>
#include <limits>

namespace Zanter {

/// All settings of the client that can be changed without a new build: `Settings::Client::ArenaLoadingTimeout.Value()`.
///
/// A value is taken from the local configuration file. If it isn't there, it comes from the online services if it
/// belongs to one of the ParameterGroups; otherwise it has the default given here. Keys and addresses have no default,
/// because they belong to the operator of the servers.
class Settings {
  template <class T> using Setting = OnlineConfigurationValue<T>;

public:
  /// The online parameter groups that may set values, and the prefix of their names. `MatchMaxInactiveSeconds` in the
  /// group "tamsk-settingsAfk" is the setting "Afk_MatchMaxInactiveSeconds".
  static constexpr std::string_view ParametersPrefix = "tamsk-settings";
  static constexpr std::array<std::string_view, 4> ParameterGroups = {
      "tamsk-settingsAfk", "tamsk-settingsAnalyticsHeartbeat", "tamsk-settingsOnboarding", "tamsk-settingsSurvey"};

  struct Afk {
    static constexpr Setting<int> MatchMaxInactiveSeconds{"Afk_MatchMaxInactiveSeconds",
                                                          std::numeric_limits<int>::max()};
  };

  /// Interval in seconds at which the client reports that it is alive.
  struct AnalyticsHeartbeat {
    static constexpr Setting<float> GameplaySeconds{"AnalyticsHeartbeat_GameplaySeconds", 15};
    static constexpr Setting<float> TechSeconds{"AnalyticsHeartbeat_TechSeconds", 15};
  };

  struct Onboarding {
    static constexpr Setting<bool> SkipTutorial{"Onboarding_SkipTutorial", false};
  };

  struct Survey {
    static constexpr Setting<int> RequiredTrophiesForSurvey{"Survey_RequiredTrophiesForSurvey", 850};
  };

  struct System {
    static constexpr Setting<bool> Profiler{"EnableUProfile", false};
  };

  struct Online {
    // The profile id and the name of the picture are appended to this address.
    static constexpr Setting<std::string> KelvoAvatarUrl{"KelvoAvatarUrl", ""};
    static constexpr Setting<std::string> AttributionDeveloperKey{"AttributionDeveloperKey", ""};
    static constexpr Setting<std::string> StoreApplicationId{"StoreApplicationId", ""};
    static constexpr Setting<std::string> SupportUrl{"ZanterSupportUrl", ""};
    static constexpr Setting<std::string> TestAccountDomain{"TestAccountDomain", ""};  // such as "@example.com"
    static constexpr Setting<std::string> TestAccountPassword{"TestAccountPassword", ""};
    static constexpr Setting<bool> Maintenance{"Maintenance", false};
    static constexpr Setting<std::string> MaintenanceMessage{"MaintenanceMessage", ""};
    static constexpr Setting<int> PingRetry{"PingRetry", 3};
    static constexpr Setting<int> PingTimeout{"PingTimeout", 600'000};
    static constexpr Setting<bool> FaileSafeQorservicesExpired{"FaileSafeQorservicesExpired", false};
    static constexpr Setting<int> PingReadyTimeout{"PingReadyTimeout", 15'000};
    static constexpr Setting<float> PingIntervalInSeconds{"PingIntervalInSeconds", 0.05f, 0.001f, 3600};
    static constexpr Setting<int> PingRollingAverageWindowSize{"PingRollingAverageWindowSize", 15, 1, 10'000};
    static constexpr Setting<float> LowPingDisplayThresholdInMillis{"LowPingDisplayThresholdInMillis", 100};
    static constexpr Setting<float> MedPingDisplayThresholdInMillis{"MedPingDisplayThresholdInMillis", 150};
    static constexpr Setting<float> HighPingDisplayThresholdInMillis{"HighPingDisplayThresholdInMillis", 200};
  };

  struct NetworkFlow {
    static constexpr int DEFAULT_MAX_CONNECTIONS = 9;
    static constexpr Setting<int> MaxConnections{"MaxConnections", DEFAULT_MAX_CONNECTIONS};
    static constexpr Setting<int> DisconnectionTimeoutSec{"DisconnectionTimeoutSec", 30, 1, 1'000'000};
    /// Public key for the signatures of game servers: base64 of a 2048-bit RSA key. If it is empty, no server is
    /// trusted.
    static constexpr Setting<std::string> DHValidatorPublicKey{"DHValidatorPublicKey", ""};
    static constexpr Setting<uint32_t> CypherBlockIVFixedPart{"CypherBlockIVFixedPart", 0x3c8d5a26};
  };

  struct Feature {
    static constexpr Setting<bool> GameSessionData{"GameSessionData", true};
    static constexpr Setting<bool> EndMatchData{"EndMatchData", true};
    static constexpr Setting<bool> Encryption{"Encryption", false};
  };

  struct Client {
    /// Settings for detecting that the client is too slow for its own predictions.
    struct PerformanceTracker {
      static constexpr Setting<bool> IsTrackingEnabled{"IsTrackingEnabled", true};
      static constexpr Setting<bool> KickPlayers{"KickPlayers", true};
      static constexpr Setting<int> RollbackLimit{"RollbackLimit", 50};
      static constexpr Setting<float> FrameDurationLimit{"FrameDurationLimit", 0.05f};
      static constexpr Setting<float> RecoveryDurationMilliseconds{"RecoveryDuration", 5000};
    };
    static constexpr Setting<bool> ShowLogOnError{"ShowLogOnError", true};
    static constexpr Setting<int> ArenaLoadingTimeout{"ArenaLoadingTimeout", 60, 1, 1'000'000};
    static constexpr Setting<int> ClientFlowErrorStateTimeout{"ClientFlowErrorStateTimeout", 600};
    static constexpr Setting<int> WaitEndMatchDataTimeout{"WaitEndMatchDataTimeout", 30};
    static constexpr Setting<bool> EnableMultiFramePrediction{"EnableMultiFramePrediction", true};
    static constexpr Setting<int> PredictionBufferSize{"PredictionBufferSize", 60, 1, 10'000};
    static constexpr Setting<float> PredictedMovementMaxDiffPercent{"PredictedMovementMaxDiffPercent", 0.5f};
    static constexpr Setting<float> PredictionRollbackDiffPercent{"PredictionRollbackDiffPercent", 50};
  };
};

}  // namespace Zanter
