#include "client/input/ZanterInputManager.h"

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

namespace Zanter {

void ZanterInputManager::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  m_input = GetWorld().Get<Input>();
  if (m_input) m_input->m_lastActiveChanged.Add(Bind<&ZanterInputManager::OnLastActiveControllerChange>(this));
  ResetAfkCounter();
}

void ZanterInputManager::OnDestroying() {
  if (m_input) m_input->m_lastActiveChanged.RemoveAllOf(this);
}

void ZanterInputManager::OnLastActiveControllerChange(const Controller& controller) {
  ResetAfkCounter();
  const ZanterControllerType type = controller.m_kind == ControllerKind::Joystick ? ZanterControllerType::Gamepad
                                                                                  : ZanterControllerType::KeyboardMouse;
  if (std::exchange(m_currentActiveControllerType, type) != type) ActiveControllerChanged.Raise(type);
}

void ZanterInputManager::ResetAfkCounter() {
  m_afkInactivityTimeCounter = 0;
  m_afkLastResetTimeStamp = GetWorld().GetClock().Now();
}

void ZanterInputManager::OnUpdate(float deltatime) {
  if (WasUsedSinceReset()) return ResetAfkCounter();
  m_afkInactivityTimeCounter += deltatime;
}

/// What happens in the background isn't the player's doing.
bool ZanterInputManager::WasUsedSinceReset() const {
  const Device* device = GetWorld().Get<Device>();
  const Controller* controller = m_input ? m_input->LastActive() : nullptr;
  return device && device->HasFocus() && controller && controller->m_lastActive >= m_afkLastResetTimeStamp;
}

}  // namespace Zanter
