#pragma once
#include "client/game/match/camera/CameraHandler.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/animation/Animator.h"
#include "engine/input/InputScript.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/pawn/data/PawnUtils.h"
#include "tests/scenarios/Controls.h"
#include "tests/scenarios/LocalMatch.h"

#include <deque>

/// The player and one rival in the yard. The round trip to the server takes 80 ms. The player has sword and shield by
/// default.
class Duel : public LocalMatch {
public:
  using Skater = Zanter::Server::Skater;
  using Vec3 = Engine::Vec3;

  explicit Duel(const Setup& setup, uint64_t seed = 1, double seconds = 200,
                Zanter::WeaponClass weapons = Zanter::WeaponClass::SwordAndShield)
      : LocalMatch(SearchingByItself(setup)) {
    Zanter::Server::MatchOrder order = Order();
    order.m_SimulationLevel = Zanter::Server::SimulationLevel::Match;
    order.m_Bots = Zanter::BotSpawnMode::SingleEnemy;
    order.m_GameDuration = seconds;
    order.m_Seed = seed;
    Serve(order);
    m_memory.SetQuality({.m_latency = 0.04});
    const auto isFight = [weapons] {
      const Zanter::PawnUtils& pawns = Zanter::Main::Instance->PawnUtils();
      Zanter::Main::Instance->DataManager().m_lastGameStartConfig.m_selectedPawnDescriptor =
          pawns.ResolvePawnDescriptorID(pawns.ResolveWeaponClass(weapons));
      return LocalPawn() && Zanter::Main::Instance->GameManager()->GameMode()->IsInGame();
    };
    if (!RunUntil(isFight)) throw std::runtime_error("the fight doesn't begin");
  }

  // The skaters on the server.
  Skater& Player() { return m_server->GetMatch().GetSimulation()->Skaters()[0]; }
  Skater& Foe() { return m_server->GetMatch().GetSimulation()->Skaters()[1]; }
  static float Health(const Skater& skater) {
    return skater.Pawn().GetAttributeValue(Zanter::GameplayAttributeType::Health);
  }
  static Engine::Node& View() { return Zanter::CameraSystem::InGame()->GetNode(); }
  bool IsLockedOn() { return Zanter::CameraHandler::Of(*LocalPawn())->CurrentTargetID() == Foe().Id(); }

  // Preparing the scene

  /// Replaces the rival's bot by the commands of the test.
  void TameFoe() {
    m_server->GetMatch().Pawns().Pawns()[1]->m_isReplacementBot = false;
    m_isFoeTame = true;
  }
  /// Places both skaters. `yaw` is the direction in which the player looks, in degrees.
  void Place(Vec3 player, float yaw, Vec3 foe) {
    const Engine::Quat view = Engine::Quat::AngleAxis(yaw, Vec3::Up);
    Player().Teleport(player, view);
    Zanter::CameraHandler::Of(*LocalPawn())->SetRotationOverride(view);
    Foe().Teleport(foe);
    Wait(0.3);
  }
  /// The button that the rival holds. After TameFoe, the rival always faces the player.
  std::optional<Zanter::ButtonType> m_foeHolds;

  // Playing

  void Play(const std::string& script) {
    m_client.GetInput().AddSource(m_scripts.emplace_back(script));
    EXPECT_EQ(m_scripts.back().Error(), "");
  }
  void Begin(const Controls::Gesture& gesture) { Play(gesture.m_begin); }
  void End(const Controls::Gesture& gesture) { Play(gesture.m_end); }
  /// Waits for `pause` seconds after the gesture.
  void Hold(const Controls::Gesture& gesture, double seconds, double pause = 0.1) {
    Begin(gesture);
    Wait(seconds);
    End(gesture);
    Wait(pause);
  }
  void Tap(const Controls::Gesture& gesture, double pause = 0.1) { Hold(gesture, 0.08, pause); }

  template <class F> bool WaitFor(F condition, double seconds) {
    return RunUntil(
        [&] {
          Watch();
          return condition();
        },
        seconds);
  }
  void Wait(double seconds) {
    WaitFor([] { return false; }, seconds);
  }

  /// Returns the abilities that the server started for the player, and the actions that their body played, since the
  /// last call.
  std::vector<std::string> TakeAbilities() { return std::exchange(m_abilities, {}); }
  std::vector<Engine::NameId> TakeActions() { return std::exchange(m_actions, {}); }
  /// The smallest distance of the camera from the player's head while their whole body was visible, in metres.
  float m_nearestToHead = 10;

private:
  /// Searches for the match through the client flow, because the abilities of other skaters only run in its match
  /// state.
  static Setup SearchingByItself(Setup setup) {
    setup.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding", "-afk"};
    return setup;
  }

  void Play(const std::vector<std::string>& lines) {
    std::string script;
    for (const std::string& line : lines) script += "0 " + line + "\n";
    Play(script);
  }

  void Watch() {
    if (m_isFoeTame) CommandFoe();
    Player().Abilities().ForEachActiveAbility([this](const Zanter::BaseAbility& ability) {
      const std::string& path = ability.AbilityData()->Path();
      const bool isNew = m_known.emplace(path, ability.AbilityState().m_StartTick).second;
      if (isNew) m_abilities.push_back(path.substr(path.rfind('/') + 1));
    });
    const Zanter::ProtoVisual& body = LocalPawn()->ProtoBB().CurrentVisual();
    if (!LocalPawn()->ProtoBB().IsFirstPerson()) {
      m_nearestToHead = std::min(m_nearestToHead, Distance(View().Position(), body.m_HeadTransform->Position()));
    }
    const Engine::NameId action = body.m_AnimController->Now(1).m_id;
    if (std::exchange(m_action, action) != action && action != Engine::NameId("None")) m_actions.push_back(action);
  }

  void CommandFoe() {
    Zanter::ControlInputClass command;
    command.m_CameraForward = (Player().Position() - Foe().Position()).Normalized();
    command.m_CameraUp = Vec3::Up;
    if (m_foeHolds) command.SetButtonPressed(*m_foeHolds, true);
    Foe().Command(command);
  }

  bool m_isFoeTame = false;
  std::deque<Engine::InputScript> m_scripts;
  std::set<std::pair<std::string, int32_t>> m_known;  // abilities that were seen, with their start tick
  std::vector<std::string> m_abilities;
  Engine::NameId m_action = "None";
  std::vector<Engine::NameId> m_actions;
};
