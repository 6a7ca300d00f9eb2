#include "client/ui/hud/modes/UiHudGameModeDrone.h"

#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"

namespace Zanter {
namespace {

ReplayManager* RunningReplay() {
  const Ref<GameManager> match = Main::Instance->GameManager();
  return match ? &match->ReplayManager() : nullptr;
}

}  // namespace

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

}  // namespace Zanter
