// What the chat's commands make the crowd do. Operations show nothing: they tell the hub of their steps. The capo is
// the crowd's leader, who goes first in a clap or a chant.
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

/// Only its start sounds are heard.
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

/// The capo chants the command's message twice, the crowd answers, and both once more. After each of the crowd's turns
/// it waits until the presentation reports that. Runs that overlap share their step and their text.
class TwitchCrowdChantOperation : public CrowdOperation<TwitchCrowdChantOperationConfiguration>, public HubSubscriber {
public:
  static constexpr size_t MAX_CHANT_MESSAGE_LENGTH = 13;  // 16-bit units
  static constexpr float TEXT_2_CROWD_GENERATION_TIME_PER_CHAR = 0.13f;

  using CrowdOperation::CrowdOperation;
  void Start(const TwitchCommand& command) override;

  /// The seconds that the presentation gets to form the text.
  float GetText2CrowdGenerationTime() const;

private:
  std::string ChantText() const;
  void OnText2CrowdPlaybackCompleted();
  /// These go to a step, and tell of it.
  void Capo(ChantOperationStep step);
  void Crowd(ChantOperationStep step);

  Routine ChantOperationRoutine();
  Routine OnFirstChantCrowdCompleted();
  Routine OnSecondChantCrowdCompleted();

  ChantOperationStep m_CurrentStep = ChantOperationStep::None;
};

}  // namespace Zanter
