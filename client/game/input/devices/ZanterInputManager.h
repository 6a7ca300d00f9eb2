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

/// Tracks which input device the player uses, and how long the player has been inactive.
class ZanterInputManager : public ZanterBehaviour {
public:
  /// Types of controllers. A touch screen counts as keyboard and mouse.
  enum class ZanterControllerType : int32_t { None, Gamepad, KeyboardMouse };

  /// The type of controller that was used last. `None` until one is used.
  ZanterControllerType CurrentActiveControllerType() const { return m_currentActiveControllerType; }
  bool IsGamepadActive() const { return m_currentActiveControllerType == ZanterControllerType::Gamepad; }
  Event<ZanterControllerType> ActiveControllerChanged;
  /// The controller that was used last; initially the keyboard. Null in a world without devices.
  const Controller* CurrentActiveController() const;

  // The HUD of a match has one touch control on each side, which is registered while it exists. A second one is
  // rejected.
  void RegisterLeftTouchControl(const Ref<ILeftTouchControl>& control);
  void UnRegisterLeftTouchControl(const Ref<ILeftTouchControl>& control);
  void RegisterRightTouchControl(const Ref<Zanter::RightTouchControl>& control);
  void UnRegisterRightTouchControl(const Ref<Zanter::RightTouchControl>& control);
  // The touch controls on the screen. They are null without a touch HUD.
  const Ref<ILeftTouchControl>& LeftTouchControl() const { return m_LeftTouchControl; }
  const Ref<Zanter::RightTouchControl>& RightTouchControl() const { return m_RightTouchControl; }

  void ResetAfkCounter();
  float m_afkInactivityTimeCounter = 0;  // seconds since the player's last input

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  void OnLastActiveControllerChangeDelegate(const Controller& controller);

  Input* m_input = nullptr;  // null in a world without devices
  ZanterControllerType m_currentActiveControllerType = ZanterControllerType::None;
  Ref<ILeftTouchControl> m_LeftTouchControl;
  Ref<Zanter::RightTouchControl> m_RightTouchControl;
  double m_afkLastResetTimeStamp = 0;  // in the time of the input devices
};

}  // namespace Zanter
