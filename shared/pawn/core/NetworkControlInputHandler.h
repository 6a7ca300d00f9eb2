#pragma once
#include "base/debug/DebugPanel.h"
#include "base/logging/Logs.h"
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"

namespace Zanter {

/// Holds the message with the commands of the local player's pawn. Each pawn that the player controls gets its own, so
/// commands of a previous pawn are never sent for the next one.
class NetworkControlInputHandler {
public:
  static constexpr std::string_view DEBUG_NETWORK_INPUTS_CATEGORY = "NETWORK INPUTS";

  /// Shows a command on the debug panel.
  static void ProcessControlInputsListToPlayer(const ControlInputClass& command) {
    if (!Logs::IsLogCatActive(Logs::Cat::BOLT) || !DebugPanel::Enabled()) return;
    const auto show = [](std::string_view key, const auto& value) {
      DebugPanel::Log(key, DEBUG_NETWORK_INPUTS_CATEGORY, Format(" = {0}", value));
    };
    show("C_000_FRAME COUNT", DebugPanel::s_frame);
    const auto direction = [](Vec3 v) { return Format("({0:F1}, {1:F1}, {2:F1})", v.x, v.y, v.z); };
    const auto stick = [](Vec2 v) { return Format("({0:F1}, {1:F1})", v.x, v.y); };
    show("C_001_CameraForward", direction(command.m_CameraForward));
    show("C_001_CameraUp", direction(command.m_CameraUp));
    show("C_002_MoveInput", stick(command.m_MoveInput));
    show("C_003_CamInput", stick(command.m_CamInput));
  }

  ControlInputMessageData m_Message;
};

}  // namespace Zanter
