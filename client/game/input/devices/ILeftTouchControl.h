#pragma once
#include <cstdint>

namespace Zanter {

/// The stick on the left side of a touch screen. It also controls the shield and sprints.
class ILeftTouchControl {
public:
  enum class UISprintState : int32_t {
    Standby,
    Sprinting,
    SprintingLock,  // sprints straight ahead without a finger on the screen
  };

  virtual ~ILeftTouchControl() = default;
  virtual bool IsShieldActivated() const = 0;
  virtual UISprintState CurrentUISprintState() const = 0;
};

}  // namespace Zanter
