#include "client/game/ui_toolkit/states/StateButtons.h"

#include "client/game/ui_toolkit/states/StateMachineManager.h"
#include "engine/input/Input.h"

namespace Velk::Corvale::Orvix {

void StatePush::PreloadIfAsked(World& world) const {
  Loomark::Initalisation::CreateLoomarkController(world);
  if (m_preloadState) m_stateConfig->PreloadScene();
}

void StatePush::Push() const { StateMachineManager::instance().PushState(*m_stateConfig); }

void StatePush::Describe(Schema<StatePush>& s) { s.Fields<&StatePush::m_stateConfig, &StatePush::m_preloadState>(); }

void BackStateButton::WhenEnabled() { GetWorld().Get<Input>()->m_raw.Add(Bind<&BackStateButton::OnInput>(this)); }

void BackStateButton::WhenDisabled() { GetWorld().Get<Input>()->m_raw.RemoveAllOf(this); }

void BackStateButton::OnInput(const InputEvent& event) {
  if (!m_allowPhoneInput || !m_state || !IsBackKeyPress(event)) return;
  const Ref<StateConfiguration> current = StateMachineManager::instance().lastInQueue();
  if (current && current->GetID() == m_state->GetID()) OnButtonClick({});
}

void BackStateButton::OnButtonClick(Vec2) {
  const uint64_t frame = GetWorld().GetTime().Frame();
  if (std::exchange(m_lastFrameClicked, frame) != frame) StateMachineManager::instance().BackToPreviousStateOnStack();
}

void BackStateButton::Describe(Schema<BackStateButton>& s) { s.Fields<&BackStateButton::m_allowPhoneInput>(); }

}  // namespace Velk::Corvale::Orvix
