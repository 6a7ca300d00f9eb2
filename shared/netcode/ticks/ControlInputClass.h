#pragma once
#include "engine/math/Quat.h"
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"
#include "shared/netcode/ticks/ButtonType.h"

namespace Zanter {
using namespace Engine;

/// One command: a player's input for their pawn in one tick. The pawn's brain fills it, prediction stores and replays
/// it, and the server executes it in the same tick.
struct ControlInputClass {
  static constexpr uint32_t InvalidBillboardID = 0xFFFFFFFF;

  int32_t m_ClientTick = -1;               // -1: no command
  int32_t m_AckknowledgedServerTick = -1;  // tick of the newest snapshot that the client has applied
  int32_t m_ButtonStateArray = 0;          // one bit for each ButtonType
  int32_t m_clientButtonStateArray = 0;    // one bit for each ClientButtonType
  Vec3 m_CameraForward, m_CameraUp;
  Vec3 m_CameraOffset;  // relative to the pawn's visual, in its local space
  Quat m_AimAssistAimRotation;
  Vec2 m_MoveInput;  // the stick's direction in world space (x and z), calculated from the camera's direction
  Vec2 m_RawInput;   // the stick's position without changes
  Vec2 m_SwipeStartPoint, m_SwipeEndPoint;
  Vec2 m_CamInput;  // the stick, mouse or finger that turns the camera
  // Aim assist: a target near the centre of the screen attracts the camera.
  Vec2 m_CamAdhesionDir;  // from the centre of the screen to the target
  bool m_CamInAdhesionHardZone = false;
  float m_CamInAdhesionLevelMultiplier = 0;

  bool m_CamTargetLocked = false;
  float m_FreeCamFov = 0;
  Vec2 m_FreeCamMoveInput;
  uint32_t m_BillboardTargetNetworkID = 0;      // the pawn aimed at
  uint32_t m_BillboardLockTargetNetworkID = 0;  // the pawn that the camera is locked on to
  bool m_ModalFlipSwitch = false;               // changes whenever the player closes a modal popup

  void ResetAll();
  /// Releases all buttons and sticks before the next tick. Keeps the ticks and what lasts longer than one tick: the
  /// camera's offset, the free camera's inputs and the modal switch.
  void ResetInputs();
  void ResetButtons() { m_ButtonStateArray = m_clientButtonStateArray = 0; }

  void CopyTo(ControlInputClass& destination) const { destination = *this; }
  void CopyAnalogInputsTo(ControlInputClass& destination) const;
  void CopyDiscreteInputsTo(ControlInputClass& destination) const;
  /// Merges this command into an older one: adds its pressed buttons and replaces all other inputs.
  void MergeTo(ControlInputClass& destination) const;

  bool IsMoveInput() const { return !NearlyEqual(m_MoveInput.SquaredLength(), 0); }
  bool IsButtonPressed(ButtonType button) const { return m_ButtonStateArray >> int(button) & 1; }
  bool IsButtonPressed(ClientButtonType button) const { return m_clientButtonStateArray >> int(button) & 1; }
  void SetButtonPressed(ButtonType button, bool isPressed) { Set(m_ButtonStateArray, int(button), isPressed); }
  void SetButtonPressed(ClientButtonType button, bool isPressed) {
    Set(m_clientButtonStateArray, int(button), isPressed);
  }
  void FlipModalSwitch() { m_ModalFlipSwitch = !m_ModalFlipSwitch; }

private:
  static void Set(int32_t& buttons, int bit, bool isPressed) {
    buttons = (buttons & ~(1 << bit)) | int32_t(isPressed) << bit;
  }
};

}  // namespace Zanter
