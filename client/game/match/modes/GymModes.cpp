/*
 * Implements a ball mode, target practice and a mode without rules. The classic mode copies its
 * parameters from the global config when it is initialized and polls a reset key in marketing
 * matches. Training moves its target with each applied state and starts the match when all players
 * are ready, whereas the empty mode starts it during its own initialization.
 */
#include "client/game/match/modes/GymModes.h"

#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "client/game/match/modes/GameModeView.h"
#include "client/game/match/props/GoalProps.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/netcode/messages/session/GenericMessageParamI.h"

namespace Zanter {

void GameModeClassic::Describe(Schema<GameModeClassic>& schema) { schema.Optional<&GameModeClassic::m_ballPrefab>(); }

void GameModeClassic::DoInitialize() {
  TemplatedGameModeBase::DoInitialize();
  // Without a config, m_params keeps its default values.
  if (const Ref<GameModeConfig> config = GetWorld().Get<GlobalConfigsAsset>()->m_GameModeConfig) {
    m_params = ChooseParams(*config);
  }
  GetWorld().Get<DataManager>()->m_LastEndMatchResults.Reset();
}

// Returns a reference into the config, which the caller copies. An unexpected type is logged and
// then treated like the classic one.
const GameModeClassicParams& GameModeClassic::ChooseParams(const GameModeConfig& config) const {
  switch (GameModeBlueprint()->GetGameModeType()) {
    case GameModeType::Marketing: return config.m_GameModeMarketingParams;
    case GameModeType::AITraining: return config.m_GameModeAITrainingParams;
    case GameModeType::Classic:
    case GameModeType::MatchTraining:
    case GameModeType::MatchTrainingWithBots: break;
    default: Logs::LogError(Logs::Cat::GAMEPLAY, "GameMode Blueprint is not setup properly");
  }
  return config.m_GameModeClassicParams;
}

/// In the game mode for marketing films, the key 0 restarts the match.
void GameModeClassic::OnUpdate(float) {
  if (GameModeBlueprint()->GetGameModeType() != GameModeType::Marketing) return;
  const bool isDown = GetWorld().Get<Input>()->Value(Element::Digit0) != 0;
  // The exchange stores the current key state in every case, so a reset is sent only at the moment
  // of a press. The sequence up, down, down, up, down sends two resets.
  if (std::exchange(m_wasResetKeyDown, isDown) || !isDown) return;
  GenericMessageParamI reset;
  (void)GetWorld().Get<ZanterNetworkManager>()->SendC2SZanterMessage(ZanterMessageGroupIds::C2S_RESET_GAMEMODE, reset,
                                                                     false);
}

Vec3 GameModeClassic::GoalPosition() const {
  // The cast gives null both for a missing view and for a view of another type, and either leads
  // to the zero position.
  const auto* view = dynamic_cast<const ClassicModeView*>(GameModeView::Of(GameModeBlueprint()).Get());
  const Ref<GoalGameplay> goal = view ? view->m_goalGameplay : nullptr;
  return goal && goal->GoalTrigger() ? goal->GoalTrigger()->Position() : Vec3::Zero;
}

void GameModeTraining::Describe(Schema<GameModeTraining>& schema) {
  schema.Optional<&GameModeTraining::m_ballPrefab>();
}

void GameModeTraining::DoInitialize() {
  TemplatedGameModeBase::DoInitialize();
  Listen<&GameModeTraining::OnAllPlayersReady>(EventsContainer::Network::AllPlayersReady);
}

void GameModeTraining::OnAllPlayersReady() { EventsContainer::Gameplay::FireMatchStarted(); }

void GameModeTraining::OnApplyState() {
  // The ingredients are null if the blueprint has another type. Only the first target of the list
  // follows the token.
  if (!m_GameModeIngredients || m_GameModeIngredients->m_trainingTargetList.empty()) return;
  m_GameModeIngredients->m_trainingTargetList.front().MoveTo(m_StateToken.m_currentTargetPosition);
}

void GameModeEmpty::DoInitialize() {
  TemplatedGameModeBase::DoInitialize();
  EventsContainer::Gameplay::FireMatchStarted();
}

}  // namespace Zanter
