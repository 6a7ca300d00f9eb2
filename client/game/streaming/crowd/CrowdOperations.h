// Operations that let the crowd react to commands from the chat. They display nothing themselves, but raise hub events
// for their steps. The capo is the leader of the crowd, who starts each clap or chant.
#pragma once
#include "base/events/HubSubscriber.h"
#include "client/game/streaming/crowd/CrowdConfigurations.h"
#include "engine/world/Routine.h"

namespace Zanter {

template <class C> class CrowdOperation : public TwitchOperationBase {
public:
  using Configuration = C;
  explicit CrowdOperation(const C& configuration)
      : TwitchOperationBase(configuration), m_Configuration(configuration) {}
  void ProgressOperation() override {}

protected:
  const C& m_Configuration;
};

struct TwitchCapoOperation : CrowdOperation<TwitchCapoOperationConfiguration> {
  using CrowdOperation::CrowdOperation;
  void Start(const TwitchCommand& command) override;
};

/// Only plays its start sounds.
struct TwitchJumbotronTextOperation : CrowdOperation<TwitchJumbotronTextOperationConfiguration> {
  using CrowdOperation::CrowdOperation;
  void Start(const TwitchCommand& command) override;
};

struct TwitchCrowdConfettiOperation : CrowdOperation<TwitchCrowdConfettiOperationConfiguration> {
  using CrowdOperation::CrowdOperation;
  void ProgressOperation() override;
};

struct TwitchCrowdReactionOperation : CrowdOperation<TwitchCrowdReactionOperationConfiguration> {
  using CrowdOperation::CrowdOperation;
  void ProgressOperation() override;
};

struct TwitchCrowdWaveOperation : CrowdOperation<TwitchCrowdWaveOperationConfiguration> {
  using CrowdOperation::CrowdOperation;
  void ProgressOperation() override;
};

class TwitchClapOperation : public CrowdOperation<TwitchClapOperationConfiguration> {
public:
  using CrowdOperation::CrowdOperation;
  void Start(const TwitchCommand& command) override;

private:
  Routine ClapRoutine();
};

enum class ChantOperationStep : int32_t {
  None,
  Capo_PrepareFirstChant,
  Capo_FirstChant,
  Capo_EndFirstChant,
  Capo_SecondChant,
  Capo_EndSecondChant,
  Crowd_FirstChant,
  Crowd_EndFirstChant,
  Capo_ThirdChant,
  Capo_EndThirdChant,
  Crowd_SecondChant,
  Crowd_EndSecondChant,
  Finished,
};

/// The capo chants the message of the command, and the crowd repeats it. This happens twice. After each turn of the
/// crowd, the operation waits until the presentation reports that the turn has ended. Simultaneous runs share their
/// step and text.
class TwitchCrowdChantOperation : public CrowdOperation<TwitchCrowdChantOperationConfiguration>, public HubSubscriber {
public:
  static constexpr size_t MAX_CHANT_MESSAGE_LENGTH = 13;  // in UTF-16 code units
  static constexpr float TEXT_2_CROWD_GENERATION_TIME_PER_CHAR = 0.13f;

  using CrowdOperation::CrowdOperation;
  void Start(const TwitchCommand& command) override;

  /// Returns the time in seconds that the presentation has for forming the text.
  float GetText2CrowdGenerationTime() const;

private:
  std::string ChantText() const;
  void OnText2CrowdPlaybackCompleted();
  /// These switch to a step and raise the event for it.
  void Capo(ChantOperationStep step);
  void Crowd(ChantOperationStep step);

  Routine ChantOperationRoutine();
  Routine OnFirstChantCrowdCompleted();
  Routine OnSecondChantCrowdCompleted();

  ChantOperationStep m_CurrentStep = ChantOperationStep::None;
};

}  // namespace Zanter
