#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/input/devices/ILeftTouchControl.h"
#include "engine/event/Event.h"

namespace Engine {
class Input;
struct Controller;
}  // namespace Engine

namespace Zanter {

class RightTouchControl;

/// Knows what the player holds, and for how long nothing was done with it.
class ZanterInputManager : public ZanterBehaviour {
public:
  /// Touch counts as keyboard and mouse.
  enum class ZanterControllerType : int32_t { None, Gamepad, KeyboardMouse };

  /// None until a controller is used.
  ZanterControllerType CurrentActiveControllerType() const { return m_currentActiveControllerType; }
  bool IsGamepadActive() const { return m_currentActiveControllerType == ZanterControllerType::Gamepad; }
  Event<ZanterControllerType> ActiveControllerChanged;
  /// The one that was used last, at first the keyboard. None in a world without devices.
  const Controller* CurrentActiveController() const;

  // The match's HUD has one control on each side, which registers itself while it is there. A second one is refused.
  void RegisterLeftTouchControl(const Ref<ILeftTouchControl>& control);
  void UnRegisterLeftTouchControl(const Ref<ILeftTouchControl>& control);
  void RegisterRightTouchControl(const Ref<Zanter::RightTouchControl>& control);
  void UnRegisterRightTouchControl(const Ref<Zanter::RightTouchControl>& control);
  // None without a touch HUD.
  const Ref<ILeftTouchControl>& LeftTouchControl() const { return m_LeftTouchControl; }
  const Ref<Zanter::RightTouchControl>& RightTouchControl() const { return m_RightTouchControl; }

  void ResetAfkCounter();
  float m_afkInactivityTimeCounter = 0;  // seconds since the player did anything

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  void OnLastActiveControllerChangeDelegate(const Controller& controller);

  Input* m_input = nullptr;  // none in a world without devices
  ZanterControllerType m_currentActiveControllerType = ZanterControllerType::None;
  Ref<ILeftTouchControl> m_LeftTouchControl;
  Ref<Zanter::RightTouchControl> m_RightTouchControl;
  double m_afkLastResetTimeStamp = 0;  // on the clock of the devices
};

}  // namespace Zanter
