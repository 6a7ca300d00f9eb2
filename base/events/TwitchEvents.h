#pragma once
#include "base/events/EventsContainer.h"

#include <cstdint>
#include <string>

namespace Zanter {

struct TwitchClapOperationConfiguration;
struct TwitchCommand;
struct TwitchCrowdChantOperationConfiguration;
struct TwitchCrowdReactionOperationConfiguration;
struct TwitchCrowdWaveOperationConfiguration;
enum class ChantOperationStep : int32_t;

/// Events for chat commands from a live stream, and for the steps of the crowd actions that they start.
struct EventsContainer::Twitch {
  static inline HubEvent<const TwitchCommand&> TwitchCommandReceived;
  static void FireTwitchCommandEvent(const TwitchCommand& messageData) { TwitchCommandReceived.Fire(messageData); }
  static inline HubEvent<> Text2CrowdPlaybackStarted;
  static void FireText2CrowdPlaybackStarted() { Text2CrowdPlaybackStarted.Fire(); }
  static inline HubEvent<> Text2CrowdPlaybackCompleted;
  static void FireText2CrowdPlaybackCompleted() { Text2CrowdPlaybackCompleted.Fire(); }
  static inline HubEvent<const TwitchCrowdReactionOperationConfiguration&> TwitchCrowdReactionProcessed;
  static void FireTwitchCrowdReactionProcessed(
      const TwitchCrowdReactionOperationConfiguration& crowdReactionConfiguration) {
    TwitchCrowdReactionProcessed.Fire(crowdReactionConfiguration);
  }
  static inline HubEvent<const std::string&, ChantOperationStep, const TwitchCrowdChantOperationConfiguration&>
      TwitchChantCapoProcessed;
  static void FireTwitchChantCapoProcessed(const std::string& chantText, ChantOperationStep step,
                                           const TwitchCrowdChantOperationConfiguration& crowdChantConfiguration) {
    TwitchChantCapoProcessed.Fire(chantText, step, crowdChantConfiguration);
  }
  static inline HubEvent<const std::string&, ChantOperationStep, const TwitchCrowdChantOperationConfiguration&>
      TwitchChantCrowdProcessed;
  static void FireTwitchChantCrowdProcessed(const std::string& chantText, ChantOperationStep step,
                                            const TwitchCrowdChantOperationConfiguration& crowdChantConfiguration) {
    TwitchChantCrowdProcessed.Fire(chantText, step, crowdChantConfiguration);
  }
  static inline HubEvent<const TwitchClapOperationConfiguration&> TwitchClapCapoProcessed;
  static void FireTwitchClapCapoProcessed(const TwitchClapOperationConfiguration& clapConfiguration) {
    TwitchClapCapoProcessed.Fire(clapConfiguration);
  }
  static inline HubEvent<const TwitchClapOperationConfiguration&> TwitchClapCrowdProcessed;
  static void FireTwitchClapCrowdProcessed(const TwitchClapOperationConfiguration& clapConfiguration) {
    TwitchClapCrowdProcessed.Fire(clapConfiguration);
  }
  static inline HubEvent<const TwitchCrowdWaveOperationConfiguration&> TwitchCrowdWaveProcessed;
  static void FireTwitchCrowdWaveProcessed(const TwitchCrowdWaveOperationConfiguration& crowdWaveConfiguration) {
    TwitchCrowdWaveProcessed.Fire(crowdWaveConfiguration);
  }
  static inline HubEvent<> TwitchCrowdConfettiProcessed;
  static void FireTwitchCrowdConfettiProcessed() { TwitchCrowdConfettiProcessed.Fire(); }
  static inline HubEvent<> TwitchCapoSelectionProcessed;
  static void FireTwitchCapoSelectionProcessed() { TwitchCapoSelectionProcessed.Fire(); }
};

}  // namespace Zanter
