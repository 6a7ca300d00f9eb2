#include "client/game/streaming/crowd/CrowdPresentation.h"

#include "base/events/TwitchEvents.h"
#include "engine/type/Schema.h"

namespace Zanter {

using TwitchHub = EventsContainer::Twitch;

void CrowdPresentation::Describe(Schema<CrowdPresentation>& schema) {
  using T = CrowdPresentation;
  schema.Fields<&T::m_clap, &T::m_capoChant, &T::m_crowdChant, &T::m_chantSeconds>();
}

void CrowdPresentation::WhenEnabled() {
  m_hub.Add<&CrowdPresentation::OnClapCrowd>(TwitchHub::TwitchClapCrowdProcessed, this);
  m_hub.Add<&CrowdPresentation::OnChantCapo>(TwitchHub::TwitchChantCapoProcessed, this);
  m_hub.Add<&CrowdPresentation::OnChantCrowd>(TwitchHub::TwitchChantCrowdProcessed, this);
}

void CrowdPresentation::OnChantCapo(const std::string&, ChantOperationStep step,
                                    const TwitchCrowdChantOperationConfiguration&) {
  using enum ChantOperationStep;
  if (step == Capo_FirstChant || step == Capo_SecondChant || step == Capo_ThirdChant) m_capoChant.Play();
}

void CrowdPresentation::OnChantCrowd(const std::string&, ChantOperationStep step,
                                     const TwitchCrowdChantOperationConfiguration&) {
  if (step == ChantOperationStep::Crowd_FirstChant || step == ChantOperationStep::Crowd_SecondChant) Run(Chant());
}

Routine CrowdPresentation::Chant() {
  TwitchHub::FireText2CrowdPlaybackStarted();
  m_crowdChant.Play();
  co_await Seconds(m_chantSeconds);
  TwitchHub::FireText2CrowdPlaybackCompleted();
}

}  // namespace Zanter
