#pragma once
#include <cstdint>

namespace Zanter {

/// The stick on the left side of a touch screen, which can do more than steer.
class ILeftTouchControl {
public:
  enum class UISprintState : int32_t {
    Standby,
    Sprinting,
    SprintingLock,  // straight ahead, without a finger
  };

  virtual ~ILeftTouchControl() = default;
  virtual bool IsShieldActivated() const = 0;
  virtual UISprintState CurrentUISprintState() const = 0;
};

}  // namespace Zanter
