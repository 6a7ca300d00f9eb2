#pragma once
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/app/TestApp.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/input/InputScript.h"
#include "shared/bots/patrol/WayPoint.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/data/TutorialWorkshop.h"
#include "shared/pawn/core/PawnProto.h"
#include "tests/scenarios/Controls.h"

#include <deque>

/// Plays the tutorial like a person with one device, using only what the client shows. It doesn't access the server,
/// which can be another process.
///
///     TutorialPlayer player(match.m_client, Controls::Pad(), [&] { match.Frame(); });
///     ASSERT_TRUE(player.PlayThrough()) << player.m_story;
class TutorialPlayer : public Zanter::HubSubscriber {
public:
  static constexpr int Workshops = 7;
  static constexpr std::string_view WholeStory = "(1Skate)(2LockOn)(3Attack)(4Block)(5Dodge)(6Power)(7Zone)";

  /// Must be created before the tutorial begins. `frame` runs one frame of the client, and of a server in the same
  /// process.
  TutorialPlayer(Engine::TestApp& app, Controls controls, std::function<void()> frame)
      : m_app(app), m_controls(std::move(controls)), m_frame(std::move(frame)) {
    using Hub = Zanter::EventsContainer::Gameplay;
    m_hub.Add<&TutorialPlayer::OnStart>(Hub::LaunchTutorialWorkshopStart, this);
    m_hub.Add<&TutorialPlayer::OnEnd>(Hub::LaunchTutorialWorkshopEnd, this);
    m_hub.Add<&TutorialPlayer::OnPopup>(Hub::ModalPopupDisplayed, this);
  }
  TutorialPlayer(const TutorialPlayer&) = delete;
  ~TutorialPlayer() {
    m_hub.Clear();
    for (Engine::InputScript& script : m_scripts) m_app.GetInput().RemoveSource(script);
  }

  /// Plays from the current workshop until the end of the match. Returns false if it gets stuck.
  bool PlayThrough() {
    return PlayUntil(Workshops) && ClosePopup() && WaitFor([] { return !Zanter::LocalPawn(); }, 20);
  }
  /// Plays until this many workshops have ended.
  bool PlayUntil(int workshops) {
    while (m_ended < workshops) {
      if (!BeginWorkshop() || !DoWorkshop()) return false;
    }
    return true;
  }
  /// Closes the popup that explains the next workshop, unless a workshop is running.
  bool BeginWorkshop() {
    return IsInWorkshop() || (ClosePopup() && WaitFor([&] { return IsInWorkshop(); }, 10));
  }

  template <class F> bool WaitFor(F condition, double seconds) {
    for (const double end = m_app.GetClock().Now() + seconds; !condition(); m_frame()) {
      if (m_app.GetClock().Now() >= end) return false;
    }
    return true;
  }
  void Wait(double seconds) {
    WaitFor([] { return false; }, seconds);
  }
  void Hold(const Controls::Gesture& gesture, double seconds, double pause = 0.1) {
    for (const std::string& line : gesture.m_begin) Play("0 " + line);
    Wait(seconds);
    for (const std::string& line : gesture.m_end) Play("0 " + line);
    Wait(pause);
  }

  /// Does one step: turns towards the target, moves closer, or performs the gesture `there` when it is near enough.
  void Approach(Engine::Vec3 target, float metres, const Controls::Gesture* there = nullptr, double holding = 0.1) {
    using namespace Engine;
    const Vec3 toTarget = ProjectOnPlane(target - Zanter::LocalPawn()->GetNode().Position(), Vec3::Up);
    const Vec3 view = ProjectOnPlane(Zanter::CameraSystem::InGame()->GetNode().Forward(), Vec3::Up);
    const float degrees = SignedAngle(view, toTarget, Vec3::Up);
    if (Abs(degrees) > 10 && toTarget.Length() > 0.5f) {
      Play(m_controls.m_turn(Clamp(degrees, -45, 45)));
      Wait(0.6);
    } else if (toTarget.Length() > metres) {
      Hold(m_controls.m_forward, double(Clamp((toTarget.Length() - 0.8f * metres) / 6, 0.05f, 1)));
    } else {
      there ? Hold(*there, holding, 0.8) : Wait(0.5);
    }
  }

  /// Events of the workshops: "(1Skate)" means that workshop 1, Skate, has started and ended.
  std::string m_story;
  /// Called when a picture could be taken. `moment` is "popup", "task" or "done", followed by the number of workshops
  /// that have ended.
  std::function<void(const std::string& moment)> m_lookAt = [](const std::string&) {};

private:
  static constexpr uint32_t Coach = 2;

  void OnStart(Zanter::TutorialWorkshop* workshop) {
    ++m_started;
    m_story += "(" + std::string(workshop->Name());
  }
  void OnEnd(Zanter::TutorialWorkshop*) {
    ++m_ended;
    m_story += ")";
  }
  void OnPopup(bool isOpen) { m_isPopupOpen = isOpen; }
  bool IsInWorkshop() const { return m_started > m_ended; }

  bool ClosePopup() {
    if (!WaitFor([&] { return m_isPopupOpen; }, 60)) return false;
    Wait(1.2);
    m_lookAt(Engine::Format("{0}popup", m_ended));
    Play(m_controls.m_choose.empty() ? "0 touch btnContinue" : "0 " + m_controls.m_choose + " tap");
    return WaitFor([&] { return !m_isPopupOpen; }, 2);
  }

  bool DoWorkshop() {
    const int workshop = m_ended;
    Wait(0.5);
    m_lookAt(Engine::Format("{0}task", workshop));
    for (int tries = 0; tries < 40 && IsInWorkshop(); ++tries) Try(workshop);
    m_lookAt(Engine::Format("{0}done", workshop));
    return !IsInWorkshop();
  }

  void Try(int workshop) {
    using Zanter::GameModeItemType;
    if (Zanter::LocalPawn()->IsDead()) return Wait(1);
    switch (workshop) {
      case 0: return Approach(PositionOf(GameModeItemType::Waypoint, "beacon"), 1);
      case 1: return Approach(CoachPosition(), 8, &m_controls.m_lock);
      case 2: return Approach(CoachPosition(), 1.8f, &m_controls.m_attack);
      case 3: return Approach(CoachPosition(), 6, &m_controls.m_block, 3);
      case 4: return Hold(m_controls.m_dodge, 0.1, 1);
      case 5: return Hold(m_controls.m_powers[0], 0.1, 1);
      default: return Approach(PositionOf(GameModeItemType::ControlZone, "zoneA"), 2);
    }
  }

  static Engine::Vec3 PositionOf(Zanter::GameModeItemType type, const std::string& identifier) {
    return Zanter::Main::Instance->GameModeItemManager().SelectItems(type, &identifier).at(0)->GetNode().Position();
  }
  static Engine::Vec3 CoachPosition() {
    return Zanter::Main::Instance->GameManager()->GetPawnProtoFromNetworkID(Coach)->GetNode().Position();
  }
  void Play(const std::string& script) {
    m_scripts.emplace_back(script).m_view =
        std::make_unique<Engine::CanvasSearch>(Engine::Canvases::Of(m_app.GetWorld()));
    m_app.GetInput().AddSource(m_scripts.back());
  }

  Engine::TestApp& m_app;
  const Controls m_controls;
  const std::function<void()> m_frame;
  Zanter::HubSubscriptions m_hub;
  std::deque<Engine::InputScript> m_scripts;
  int m_started = 0, m_ended = 0;
  bool m_isPopupOpen = false;
};
