#include "client/input/ZanterInputManager.h"

#include "client/startup/logging/Logs.h"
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

void ZanterInputManager::RegisterLeftTouchControl(ILeftTouchControl& control) {
  if (m_LeftTouchControl) {
    return Logs::LogError(
        Logs::Cat::SYSTEM,
        "InputManager - Trying to register a left touch control, but one is already registered, skipping.");
  }
  m_LeftTouchControl = &control;
}

void ZanterInputManager::UnRegisterLeftTouchControl(ILeftTouchControl& control) {
  if (m_LeftTouchControl != &control) {
    return Logs::LogError(Logs::Cat::SYSTEM, "InputManager - Trying to unregister a left touch control, but {0}",
                          m_LeftTouchControl ? "this is not the Active one." : "none was registered");
  }
  m_LeftTouchControl = nullptr;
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
