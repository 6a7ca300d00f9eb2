#pragma once
#include <cstdint>

namespace Zanter {

/// Buttons that are sent to the server.
enum class ButtonType : int32_t {
  Attack,
  CancelPrimaryAbility,
  PreciseShoot,
  Block,
  Dodge,
  Start,
  Cancel,
  Select,
  Power1,
  Power2,
  Power3,
  Sprint,
  Count,
};

/// Buttons that are only used by the client.
enum class ClientButtonType : int32_t {
  DroneToggleCockPitMode,
  DroneNextPlayer,
  DronePrevPlayer,
  DisplayQuickChat,
  ReplayZoomIn,
  ReplayZoomOut,
  FreeCamFovUpdateMode,
  FreeCamMoveSpeedUp,
  FreeCamMoveSpeedDown,
  FreeCamRotationSpeedUp,
  FreeCamRotationSpeedDown,
  FreeCamTiltRight,
  FreeCamTiltLeft,
  SpectateNext,
  SpectatePrev,
  SpectateBallOwner,
  SpectateToggleCamera,
  ReplayRewind,
  ReplayFastForward,
  ReplayPause,
  ReplayOffsetCamera,
  SpectateFreeLook,
  Count,
};

}  // namespace Zanter
