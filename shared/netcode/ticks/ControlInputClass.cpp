#include "shared/netcode/ticks/ControlInputClass.h"

#include <algorithm>

namespace Zanter {

void ControlInputClass::ResetAll() {
  m_ClientTick = m_AckknowledgedServerTick = -1;
  ResetInputs();
}

void ControlInputClass::ResetInputs() {
  const ControlInputClass before = *this;
  *this = {};
  m_ClientTick = before.m_ClientTick;
  m_AckknowledgedServerTick = before.m_AckknowledgedServerTick;
  m_CameraUp = Vec3::Up;
  m_CamInAdhesionLevelMultiplier = 1;
  m_BillboardTargetNetworkID = m_BillboardLockTargetNetworkID = InvalidBillboardID;

  m_CameraOffset = before.m_CameraOffset;
  m_FreeCamFov = before.m_FreeCamFov;
  m_FreeCamMoveInput = before.m_FreeCamMoveInput;
  m_ModalFlipSwitch = before.m_ModalFlipSwitch;
}

void ControlInputClass::CopyAnalogInputsTo(ControlInputClass& destination) const {
  destination.m_CameraForward = m_CameraForward;
  destination.m_CameraUp = m_CameraUp;
  destination.m_CameraOffset = m_CameraOffset;
  destination.m_AimAssistAimRotation = m_AimAssistAimRotation;
  destination.m_MoveInput = m_MoveInput;
  destination.m_CamInput = m_CamInput;
  destination.m_RawInput = m_RawInput;
  destination.m_FreeCamFov = m_FreeCamFov;
  destination.m_FreeCamMoveInput = m_FreeCamMoveInput;
}

void ControlInputClass::CopyDiscreteInputsTo(ControlInputClass& destination) const {
  destination.m_ButtonStateArray = m_ButtonStateArray;
  destination.m_clientButtonStateArray = m_clientButtonStateArray;
  destination.m_BillboardTargetNetworkID = m_BillboardTargetNetworkID;
  destination.m_BillboardLockTargetNetworkID = m_BillboardLockTargetNetworkID;
  destination.m_SwipeStartPoint = m_SwipeStartPoint;
  destination.m_SwipeEndPoint = m_SwipeEndPoint;
  destination.m_ModalFlipSwitch = m_ModalFlipSwitch;
  destination.m_CamTargetLocked = m_CamTargetLocked;
}

void ControlInputClass::MergeTo(ControlInputClass& destination) const {
  const int32_t pressed = destination.m_ButtonStateArray, clientPressed = destination.m_clientButtonStateArray;
  CopyAnalogInputsTo(destination);
  CopyDiscreteInputsTo(destination);
  destination.m_ButtonStateArray |= pressed;
  destination.m_clientButtonStateArray |= clientPressed;
  destination.m_ClientTick = std::max(m_ClientTick, destination.m_ClientTick);
  destination.m_AckknowledgedServerTick = std::max(m_AckknowledgedServerTick, destination.m_AckknowledgedServerTick);
}

}  // namespace Zanter
