#include "client/game/streaming/crowd/CrowdOperations.h"

#include "base/events/HubSubscriptions.h"
#include "base/events/TwitchEvents.h"
#include "base/logging/Logs.h"
#include "engine/text/Utf8.h"
#include "shared/streaming/TwitchCommand.h"

namespace Zanter {

using TwitchHub = EventsContainer::Twitch;

void TwitchCapoOperation::Start(const TwitchCommand& command) {
  TwitchOperationBase::Start(command);
  Logs::LogInfo(Logs::Cat::TWITCH, "A capo is selected: {0}", command.m_Message);
  Complete(true);
}

void TwitchJumbotronTextOperation::Start(const TwitchCommand& command) {
  TwitchOperationBase::Start(command);
  Complete(true);
}

// These operations complete before they raise their event. Otherwise, a listener that throws would be called again in
// every frame.

void TwitchCrowdConfettiOperation::ProgressOperation() {
  Complete(true);
  TwitchHub::FireTwitchCrowdConfettiProcessed();
}

void TwitchCrowdReactionOperation::ProgressOperation() {
  Complete(true);
  TwitchHub::FireTwitchCrowdReactionProcessed(m_Configuration);
}

void TwitchCrowdWaveOperation::ProgressOperation() {
  Complete(true);
  TwitchHub::FireTwitchCrowdWaveProcessed(m_Configuration);
}

// Clap

void TwitchClapOperation::Start(const TwitchCommand& command) {
  TwitchOperationBase::Start(command);
  m_host->Run(ClapRoutine());
}

Routine TwitchClapOperation::ClapRoutine() {
  TwitchHub::FireTwitchClapCapoProcessed(m_Configuration);
  co_await Seconds(0.5);
  TwitchHub::FireTwitchClapCrowdProcessed(m_Configuration);
  co_await Seconds(20);
  Complete(true);
}

// Chant

void TwitchCrowdChantOperation::Start(const TwitchCommand& command) {
  TwitchOperationBase::Start(command);
  m_host->Run(ChantOperationRoutine());
}

/// Shortens the text each time it is read, because later commands overwrite the message.
std::string TwitchCrowdChantOperation::ChantText() const {
  return std::string(FirstUnits(m_Command->m_Message, MAX_CHANT_MESSAGE_LENGTH));
}

float TwitchCrowdChantOperation::GetText2CrowdGenerationTime() const {
  return float(CountUnits(ChantText())) * TEXT_2_CROWD_GENERATION_TIME_PER_CHAR;
}

void TwitchCrowdChantOperation::Capo(ChantOperationStep step) {
  TwitchHub::FireTwitchChantCapoProcessed(ChantText(), m_CurrentStep = step, m_Configuration);
}

void TwitchCrowdChantOperation::Crowd(ChantOperationStep step) {
  TwitchHub::FireTwitchChantCrowdProcessed(ChantText(), m_CurrentStep = step, m_Configuration);
}

Routine TwitchCrowdChantOperation::ChantOperationRoutine() {
  using enum ChantOperationStep;
  if (ChantText().empty()) co_return Complete(false);
  HubSubscriptions hub;  // unsubscribes when the routine ends
  hub.Add<&TwitchCrowdChantOperation::OnText2CrowdPlaybackCompleted>(TwitchHub::Text2CrowdPlaybackCompleted, this);
  TwitchHub::FireTwitchChantCapoProcessed(ChantText(), Capo_PrepareFirstChant, m_Configuration);
  co_await Seconds(0.5);
  Capo(Capo_FirstChant);
  co_await Seconds(GetText2CrowdGenerationTime());
  Crowd(m_CurrentStep);
  co_await Seconds(0.5);
  Capo(Capo_EndFirstChant);
  co_await Seconds(2);
  Capo(Capo_SecondChant);
  co_await Seconds(1.5);
  Capo(Capo_EndSecondChant);
  co_await Seconds(GetText2CrowdGenerationTime() + 0.3);
  Crowd(Crowd_FirstChant);
  while (m_CurrentStep != Finished) co_await NextFrame();
  Complete(true);
}

void TwitchCrowdChantOperation::OnText2CrowdPlaybackCompleted() {
  if (m_CurrentStep == ChantOperationStep::Crowd_FirstChant) {
    m_host->Run(OnFirstChantCrowdCompleted());
  } else if (m_CurrentStep == ChantOperationStep::Crowd_SecondChant) {
    m_host->Run(OnSecondChantCrowdCompleted());
  }
}

Routine TwitchCrowdChantOperation::OnFirstChantCrowdCompleted() {
  using enum ChantOperationStep;
  Crowd(Crowd_EndFirstChant);
  co_await Seconds(0.5);
  Capo(Capo_ThirdChant);
  co_await Seconds(1.5);
  Capo(Capo_EndThirdChant);
  co_await Seconds(GetText2CrowdGenerationTime() + 0.3);
  Crowd(Crowd_SecondChant);
}

Routine TwitchCrowdChantOperation::OnSecondChantCrowdCompleted() {
  Crowd(ChantOperationStep::Crowd_EndSecondChant);
  co_await Seconds(2);
  m_CurrentStep = ChantOperationStep::Finished;
}

}  // namespace Zanter
