#include "client/game/input/devices/ZanterInputManager.h"

#include "base/debug/DebugPanel.h"
#include "base/logging/Logs.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

template <class Control> void RegisterControl(Ref<Control>& slot, const Ref<Control>& control, std::string_view side) {
  if (!slot) return void(slot = control);
  Logs::LogError(Logs::Cat::SYSTEM,
                 "InputManager - Trying to register a {0} touch control, but one is already registered, skipping.",
                 side);
}

template <class Control>
void UnregisterControl(Ref<Control>& slot, const Ref<Control>& control, std::string_view side) {
  if (slot && slot == control) return void(slot = {});
  Logs::LogError(Logs::Cat::SYSTEM, "InputManager - Trying to unregister a {0} touch control, but {1}", side,
                 slot ? "this is not the Active one." : "none was registered");
}

}  // namespace

void ZanterInputManager::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  m_input = GetWorld().Get<Input>();
  if (m_input) m_input->m_lastActiveChanged.Add(Bind<&ZanterInputManager::OnLastActiveControllerChangeDelegate>(this));
  if (!CurrentActiveController()) {
    Logs::LogError(Logs::Cat::SYSTEM, "ZanterInputManager.OnAwake - Unable to get a valid Controller!");
  }
  ResetAfkCounter();
}

void ZanterInputManager::OnDestroying() {
  if (m_input) m_input->m_lastActiveChanged.RemoveAllOf(this);
}

void ZanterInputManager::OnLastActiveControllerChangeDelegate(const Controller& controller) {
  ResetAfkCounter();
  const ZanterControllerType type = controller.m_kind == ControllerKind::Joystick ? ZanterControllerType::Gamepad
                                                                                  : ZanterControllerType::KeyboardMouse;
  if (std::exchange(m_currentActiveControllerType, type) != type) ActiveControllerChanged.Raise(type);
}

const Controller* ZanterInputManager::CurrentActiveController() const {
  if (!m_input) return nullptr;
  const Controller* used = m_input->LastActive();
  return used || m_input->Controllers().empty() ? used : &m_input->Controllers().front();
}

// Touch controls

void ZanterInputManager::RegisterLeftTouchControl(const Ref<ILeftTouchControl>& control) {
  RegisterControl(m_LeftTouchControl, control, "left");
}
void ZanterInputManager::UnRegisterLeftTouchControl(const Ref<ILeftTouchControl>& control) {
  UnregisterControl(m_LeftTouchControl, control, "left");
}
void ZanterInputManager::RegisterRightTouchControl(const Ref<Zanter::RightTouchControl>& control) {
  RegisterControl(m_RightTouchControl, control, "right");
}
void ZanterInputManager::UnRegisterRightTouchControl(const Ref<Zanter::RightTouchControl>& control) {
  UnregisterControl(m_RightTouchControl, control, "right");
}

// Inactivity

void ZanterInputManager::ResetAfkCounter() {
  m_afkInactivityTimeCounter = 0;
  m_afkLastResetTimeStamp = GetWorld().GetClock().Now();
}

void ZanterInputManager::OnUpdate(float deltatime) {
  const Controller* controller = CurrentActiveController();
  if (controller) {
    m_afkInactivityTimeCounter += deltatime;
    const bool isActive = controller->m_lastActive >= m_afkLastResetTimeStamp;
    if (isActive && GetWorld().Get<Device>()->HasFocus()) ResetAfkCounter();
  }

  if (!DebugPanel::Enabled() || !Logs::IsLogCatActive(Logs::Cat::SYSTEM)) return;
  constexpr std::string_view group = "ZanterInputManager";
  DebugPanel::Log("Afk Controller Type", group, controller ? NameOf(controller->m_kind) : "None");
  DebugPanel::Log("Afk Last Time Active", group, controller ? Format("{0:F2}", controller->m_lastActive) : "");
  DebugPanel::Log("Afk Inactivity Counter", group, m_afkInactivityTimeCounter);
  DebugPanel::Log("Afk Last Reset TimeStamp", group, m_afkLastResetTimeStamp);
}

}  // namespace Zanter
