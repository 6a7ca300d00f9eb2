#pragma once
#include "base/events/HubSubscriptions.h"
#include "client/game/streaming/crowd/CrowdOperations.h"

namespace Zanter {

/// Plays the sounds of the crowd, which isn't visible. It doesn't chant words, and reports the end of each turn.
class CrowdPresentation : public Component {
public:
  static void Describe(Schema<CrowdPresentation>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override { m_hub.Clear(); }

  void OnClapCrowd(const TwitchClapOperationConfiguration&) { m_clap.Play(); }
  void OnChantCapo(const std::string& text, ChantOperationStep step, const TwitchCrowdChantOperationConfiguration&);
  void OnChantCrowd(const std::string& text, ChantOperationStep step, const TwitchCrowdChantOperationConfiguration&);
  Routine Chant();

  HubSubscriptions m_hub;
  MultiSoundEvent m_clap, m_capoChant, m_crowdChant;
  float m_chantSeconds = 1.5f;
};

}  // namespace Zanter
