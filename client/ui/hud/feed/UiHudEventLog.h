#pragma once
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/canvas/text/Label.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Zanter {

/// The kill feed: a few lines with the newest at the bottom. Each disappears after a while. The nodes of the lines are
/// created once and reused.
class UiHudEventLog : public UIHUDWidget {
public:
  /// Adds a line, which may contain markup. When the log is full, the oldest line is removed.
  void SendToEventLog(const std::string& eventLogMessage) {
    SendToEventLog([eventLogMessage] { return eventLogMessage; });
  }
  /// Adds the line that `compose` returns. It is called again for each new line, and if the language changes.
  void SendToEventLog(const Callback<std::string()>& compose);
  void SendContextualMessage(std::string_view message, uint8_t team) {
    SendToEventLog(GetColoredTeamString(message, team));
  }
  /// Adds a line saying that the quick chat is disabled for `timeout` seconds.
  void OnEventLogChatDisabled(float timeout);
  void OnEventLogPlayerJoinedMatch(PawnProto* player);

  static std::string GetColoredTeamString(std::string_view message, uint8_t team);
  /// Wraps a text so that markup in it is shown literally.
  static std::string GetNoParseString(std::string_view text);
  /// Returns the pawn's name so that markup in it is shown literally, shortened so that two names fit into one line.
  static std::string GetNameString(const PawnProto& pawn);
  static std::string GetPawnColoredString(const PawnProto& pawn);
  static void Describe(Schema<UiHudEventLog>& schema);

private:
  struct EventLogMessage {
    Ref<Node> m_line;
    Callback<std::string()> m_compose;
    float m_age = 0;  // seconds
  };
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, HudPriority); }
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  void RemoveOldest();
  void ShowTexts();

  void OnZoneCaptured(ControlZone* zone, uint8_t previousOwner, uint8_t currentOwner);
  void OnPlayerKilled(PawnProto* killer, PawnProto* target, Gameplay::KillEventScoring);
  void OnPlayerLeftMatch(PawnProto* player);
  void OnPointsScored(PawnProto* player, int32_t points);
  void OnWidgetVisibility(WidgetType widget, bool isVisible);

  Ref<Node> m_eventLogContent, m_textObject;
  int m_eventLogMaxMessages = 4;
  int m_eventLogMessageTimeout = 6;                 // seconds
  std::vector<EventLogMessage> m_eventLog;          // oldest first
  std::vector<Ref<Node>> m_pooledEventLogMessages;  // hidden nodes, ready for reuse
  ComposedText m_texts;
};

}  // namespace Zanter
