#include "client/ui/flow/screens/ScreenComponents.h"

#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/animation/Animator.h"
#include "engine/type/Schema.h"

namespace Zanter {
namespace {

constexpr NameId FreeLookParameter = "FreeLook";

}  // namespace

void ScreenComponentBackButton::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  m_backButton->m_clicked.Add(Bind<&ScreenComponentBackButton::OnBackButtonPressed>(this));
}

void ScreenComponentBackButton::WhenDisabled() {
  UIBehaviour::WhenDisabled();
  if (m_backButton) m_backButton->m_clicked.RemoveAllOf(this);
}

void ScreenComponentBackButton::OnBackButtonPressed() {
  if (IMenuNavigation* menus = ScreenManager::Get()->m_menuNavigation) menus->Back();
}

void ScreenComponentBackButton::Describe(Schema<ScreenComponentBackButton>& schema) {
  schema.Fields<&ScreenComponentBackButton::m_backButton>();
}

void ScreenComponentFreeLook::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  FreeLookOnButton->m_clicked.Add(Bind(this, [this] { SetState(true); }));
  FreeLookOffButton->m_clicked.Add(Bind(this, [this] { SetState(false); }));
}

void ScreenComponentFreeLook::WhenDisabled() {
  UIBehaviour::WhenDisabled();
  for (const Ref<ZanterButton>& button : {FreeLookOnButton, FreeLookOffButton}) {
    if (button) button->m_clicked.RemoveAllOf(this);
  }
}

void ScreenComponentFreeLook::SetState(bool freeLookActive) { m_animator->Set(FreeLookParameter, freeLookActive); }

void ScreenComponentFreeLook::Describe(Schema<ScreenComponentFreeLook>& schema) {
  using T = ScreenComponentFreeLook;
  schema.Fields<&T::m_animator, &T::FreeLookOnButton, &T::FreeLookOffButton>();
}

void ScreenOpener::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  ScreenManager::Get()->OpenScreen(m_Screen);
}

void ScreenOpener::Describe(Schema<ScreenOpener>& schema) { schema.Fields<&ScreenOpener::m_Screen>(); }

}  // namespace Zanter
