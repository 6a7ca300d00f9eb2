#include "client/ui/flow/menus/ScreenPlayMenu.h"

#include "base/logging/Logs.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/events/EventTrigger.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

constexpr NameId PlayIsConfirmed = "IsConfirm", PlayDescription = "DescriptionState";

}  // namespace

template <auto onClick, auto onSelect> void ScreenPlayMenu::Listen(ZanterButton& button) {
  button.m_clicked.Add(Bind<onClick>(this));
  EventTrigger::On(button.GetNode()).m_triggered.Add(Bind(this, [this](EventTrigger::Kind kind) {
    if (kind == EventTrigger::Kind::PointerEnter || kind == EventTrigger::Kind::Select) (this->*onSelect)();
  }));
}

void ScreenPlayMenu::RegisterEvents() {
  using T = ScreenPlayMenu;
  Listen<&T::BtnQuickMatch_OnClick, &T::BtnQuickMatch_OnSelect>(*m_btnQuickMatch);
  Listen<&T::BtnRankedMatch_OnClick, &T::BtnRankedMatch_OnSelect>(*m_btnRankedMatch);
  Listen<&T::BtnTraining_OnClick, &T::BtnTraining_OnSelect>(*m_btnTraining);
  Listen<&T::BtnTrainingBots_OnClick, &T::BtnTrainingBots_OnSelect>(*m_btnTrainingBots);
  m_btnBack->m_clicked.Add(Bind<&T::BtnBack_OnClick>(this));
}

void ScreenPlayMenu::Search(std::string_view logLine) {
  Logs::LogInfo(Logs::Cat::SYSTEM, logLine);
  m_animator->Set(PlayIsConfirmed, true);
  if (GetWorld().Get<ClientFlow>()->LaunchStandardMatchmaking(Type())) Back();
}

void ScreenPlayMenu::BtnTrainingBots_OnClick() { Logs::LogInfo(Logs::Cat::SYSTEM, "BtnTrainingBots_OnClick"); }

void ScreenPlayMenu::ShowDescription(int state, std::string_view text) {
  m_buttonDescription->SetText(text);
  m_animator->Set(PlayDescription, float(state));
}

bool ScreenPlayMenu::BackInternal() {
  m_animator->Set(PlayIsConfirmed, false);
  GetMenuFlow().Back();
  return true;
}

void ScreenPlayMenu::Describe(Schema<ScreenPlayMenu>& schema) {
  using T = ScreenPlayMenu;
  schema.Fields<&T::m_animator, &T::m_buttonDescription, &T::m_btnQuickMatch, &T::m_btnRankedMatch, &T::m_btnTraining,
                &T::m_btnTrainingBots, &T::m_btnBack>();
}

}  // namespace Zanter
