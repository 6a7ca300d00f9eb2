#include "client/ui/hud/modes/OtherPanels.h"

#include "base/debug/ZanterConsole.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/hud/models/GameModeDataManager.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

/// The arguments of the format string are minutes and seconds.
void ShowClock(Label& label, std::string_view format, float timer) {
  char room[64];
  const int seconds = int(Clamp(timer, 0, 1e6f));
  label.SetText(FormatTo(room, format, seconds / 60, seconds % 60));
}

ReplayManager* RunningReplay() {
  const Ref<GameManager> match = Main::Instance->GameManager();
  return match ? &match->ReplayManager() : nullptr;
}

}  // namespace

// The ball mode

void UiHudGameModeClassic::Describe(Schema<UiHudGameModeClassic>& schema) {
  using T = UiHudGameModeClassic;
  schema.Fields<&T::m_scoreBarAnimator, &T::m_txtTimer, &T::m_txtBallOwnerPlayerName, &T::m_lapArrow, &T::m_lapSegments,
                &T::m_countdown, &T::m_txtCountdown, &T::m_txtScoreBlue, &T::m_txtScoreRed>();
}

void UiHudGameModeClassic::OnAwake(ZanterBehaviourRegister& rbr) {
  using T = UiHudGameModeClassic;
  rbr.Set(this);
  Listen<&T::OnGameTimerChanged>(Gameplay::GameTimerChanged);
  Listen<&T::OnCountdownChanged>(Gameplay::CountdownNewBallChanged);
  Listen<&T::OnBallActivated>(Gameplay::BallActivated);
  Listen<&T::OnAdditionalTime>(Gameplay::AdditionalTimeStarted);
  Listen<&T::OnEntranceEnd>(Gameplay::EntranceEnd);
  m_lapArrow->m_tint = Colour::White;
  for (const Ref<Image>& segment : m_lapSegments) segment->SetEnabled(false);
  m_countdown->SetActive(false);
}

void UiHudGameModeClassic::ShowPlay() {
  m_scoreBarAnimator->Set("state", 2);
  m_countdown->SetActive(false);
}

void UiHudGameModeClassic::OnBallActivated() {
  ShowPlay();
  m_scoreBarAnimator->Set("showBallOwnerInfo", 0);
}

void UiHudGameModeClassic::OnGameTimerChanged(float timer, float) {
  ShowPlay();
  ShowClock(*m_txtTimer, "<mspace=0.7em>{0:D2}:{1:D2}</mspace>", timer);
}

void UiHudGameModeClassic::OnCountdownChanged(int32_t counter) {
  m_countdown->SetActive(true);
  m_scoreBarAnimator->Set("showBallOwnerInfo", 1);
  m_txtBallOwnerPlayerName->SetText("NEW BALL");
  m_txtCountdown->SetText(counter == 0 ? "GO" : std::to_string(counter));
}

void UiScoreboard::Describe(Schema<UiScoreboard>& schema) {
  schema.Fields<&UiScoreboard::m_txtTimer, &UiScoreboard::m_txtScoreBlue, &UiScoreboard::m_txtScoreRed>();
}

void UiScoreboard::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&UiScoreboard::OnGameTimerChanged>(Gameplay::GameTimerChanged);
}

void UiScoreboard::OnGameTimerChanged(float timer, float) {
  ShowClock(*m_txtTimer, "<mspace=0em>{0:D2}</mspace>:<mspace=0em>{1:D2}</mspace>", timer);
}

// Time attack

void UiHudPlayerTime::Describe(Schema<UiHudPlayerTime>& schema) {
  schema.Fields<&UiHudPlayerTime::m_txtPlayerName, &UiHudPlayerTime::m_txtPlayerTime>();
}

void UiHudPlayerTime::Initialize(std::string_view playerName, std::string_view time) {
  ShowName(*m_txtPlayerName, playerName);
  m_txtPlayerTime->SetText(time);
}

void UiHudGameModeTimeAttack::Describe(Schema<UiHudGameModeTimeAttack>& schema) {
  using T = UiHudGameModeTimeAttack;
  schema.Fields<&T::m_txtTimer, &T::m_playerTimeContainer, &T::m_pnlPlayerTimePrefab, &T::m_txtLastLapTime>();
}

void UiHudGameModeTimeAttack::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, HudPriority);
  Listen<&UiHudGameModeTimeAttack::OnNewLap>(Gameplay::TimeAttackPlayerNewLap);
  Listen<&UiHudGameModeTimeAttack::OnNewBestLapTime>(Gameplay::TimeAttackPlayerNewBestLapTime);
}

void UiHudGameModeTimeAttack::Initialize(ScreenHud& screenHud) {
  UiHudGameModeBase::Initialize(screenHud);
  m_txtTimer->SetText("");
  m_txtLastLapTime->SetText("-");
}

void UiHudGameModeTimeAttack::OnNewLap(float lapTime) {
  m_lastLapBeginTime = 0;
  if (lapTime > 0) ShowLapTime(lapTime);
}

void UiHudGameModeTimeAttack::OnUpdate(float deltatime) {
  if (m_lastLapBeginTime) ShowLapTime(*m_lastLapBeginTime += deltatime);
}

void UiHudGameModeTimeAttack::ShowLapTime(float seconds) {
  char room[64];
  m_txtLastLapTime->SetText(FormatTo(room, "{0:F3}", seconds));
}

void UiHudGameModeTimeAttack::OnNewBestLapTime(float lapTime) {
  m_bestLapTime = lapTime;
  for (const auto& row : m_playerTimeContainer->Children()) Destroy(*row);
  const auto row = GetWorld().Instantiate(m_pnlPlayerTimePrefab, {.m_parent = m_playerTimeContainer});
  row->Initialize(OwnPawn() ? OwnPawn()->GetName() : "", Format("{0:0.000}", m_bestLapTime));
}

// Replays

void UiHudGameModeDrone::Describe(Schema<UiHudGameModeDrone>& schema) {
  using T = UiHudGameModeDrone;
  schema.Fields<&T::m_btnRewind, &T::m_btnPlay, &T::m_btnPause>();
  schema.Calls<&T::BtnRewind_OnClick, &T::BtnPlay_OnClick, &T::BtnPause_OnClick>();
}

void UiHudGameModeDrone::RegisterEvents() {
  m_btnRewind->m_clicked.Add(Bind<&UiHudGameModeDrone::BtnRewind_OnClick>(this));
  m_btnPlay->m_clicked.Add(Bind<&UiHudGameModeDrone::BtnPlay_OnClick>(this));
  m_btnPause->m_clicked.Add(Bind<&UiHudGameModeDrone::BtnPause_OnClick>(this));
}

void UiHudGameModeDrone::UnregisterEvents() {
  for (const Ref<Button>& button : {m_btnRewind, m_btnPlay, m_btnPause}) button->m_clicked.Clear();
}

void UiHudGameModeDrone::BtnRewind_OnClick() {
  if (ReplayManager* replay = RunningReplay()) replay->RewindReplay(-1);
}

void UiHudGameModeDrone::BtnPlay_OnClick() {
  if (ReplayManager* replay = RunningReplay()) replay->PauseReplay(false);
}

void UiHudGameModeDrone::BtnPause_OnClick() {
  if (ReplayManager* replay = RunningReplay()) replay->PauseReplay(true);
}

// The empty mode

void UiHudGameModeEmpty::Describe(Schema<UiHudGameModeEmpty>& schema) {
  schema.Fields<&UiHudGameModeEmpty::m_debugSpawnersContainer, &UiHudGameModeEmpty::m_btnDebugSpawn0>();
}

void UiHudGameModeEmpty::RegisterEvents() {
  m_btnDebugSpawn0->m_clicked.Add(Bind(this, [this] { GoToDebugSpawner(0); }));
}

void UiHudGameModeEmpty::Initialize(ScreenHud& screenHud) {
  static Ref<UiHudGameModeEmpty> latest;  // static, because console commands outlive matches
  UiHudGameModeBase::Initialize(screenHud);
  m_debugSpawnersContainer->SetActive(false);
  latest = this;
  ZanterDevConsole::ZanterConsole::Add(
      "DebugSpawnerUI", +[] {
        if (latest) latest->DebugSpawnerUI();
      });
}

}  // namespace Zanter
