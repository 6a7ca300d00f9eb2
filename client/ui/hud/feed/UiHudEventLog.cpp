#include "client/ui/hud/feed/UiHudEventLog.h"

#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/canvas/text/Markup.h"
#include "engine/text/Utf8.h"
#include "engine/world/World.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

using Tessaryn::Localization::LocalizationDB;

void UiHudEventLog::Describe(Schema<UiHudEventLog>& schema) {
  using T = UiHudEventLog;
  schema.Fields<&T::m_eventLogContent, &T::m_textObject, &T::m_eventLogMaxMessages, &T::m_eventLogMessageTimeout>();
}

void UiHudEventLog::OnStart() {
  using T = UiHudEventLog;
  Listen<&T::OnPlayerLeftMatch>(Gameplay::EventLogPlayerLeftMatch);
  Listen<&T::OnPointsScored>(Gameplay::EventLogPointsScored);
  Listen<&T::OnZoneCaptured>(Gameplay::ZoneCaptured);
  Listen<&T::OnPlayerKilled>(Gameplay::EventPlayerKilled);
  Listen<&T::OnWidgetVisibility>(UI::UpdateUIWidgetVisibility);
  for (int i = 0; i < m_eventLogMaxMessages; ++i) {
    m_pooledEventLogMessages.emplace_back(GetWorld().Instantiate(m_textObject, {.m_parent = m_eventLogContent.Get()}))
        ->SetActive(false);
  }
  SetVisible(!GameManager::IsSinglePlayerGameMode());
}

void UiHudEventLog::SendToEventLog(const Callback<std::string()>& compose) {
  if (m_pooledEventLogMessages.empty() && !m_eventLog.empty()) RemoveOldest();
  if (m_pooledEventLogMessages.empty()) return;
  const Ref<Node> line = m_pooledEventLogMessages.back();
  m_pooledEventLogMessages.pop_back();
  line->SetSiblingIndex(m_eventLogContent->Children().size() - 1);
  line->SetActive(true);
  m_eventLog.push_back({line, compose});
  m_texts.Compose(Bind<&UiHudEventLog::ShowTexts>(this));
}

void UiHudEventLog::ShowTexts() {
  for (const EventLogMessage& message : m_eventLog) {
    message.m_line->Find<Label>(In::Children)->SetText(message.m_compose());
  }
}

void UiHudEventLog::RemoveOldest() {
  m_pooledEventLogMessages.emplace_back(m_eventLog.front().m_line)->SetActive(false);
  m_eventLog.erase(m_eventLog.begin());
}

void UiHudEventLog::OnUpdate(float deltatime) {
  for (EventLogMessage& message : m_eventLog) message.m_age += deltatime;
  while (!m_eventLog.empty() && m_eventLog.front().m_age >= float(m_eventLogMessageTimeout)) RemoveOldest();
}

// Texts of the lines

std::string UiHudEventLog::GetColoredTeamString(std::string_view message, uint8_t team) {
  return Format("<color={0}>{1}</color>", CustomizationUtilities::RetrieveTeamColor(team).ToText().substr(0, 7),
                message);
}

std::string UiHudEventLog::GetNoParseString(std::string_view text) { return Escape(text); }

std::string UiHudEventLog::GetNameString(const PawnProto& pawn) {
  constexpr size_t MaxCharacters = 18;
  const std::string name(pawn.GetName());
  const std::string_view shown = FirstCharacters(name, MaxCharacters);
  return GetNoParseString(shown) + (shown.size() < name.size() ? "…" : "");
}

std::string UiHudEventLog::GetPawnColoredString(const PawnProto& pawn) {
  return GetColoredTeamString(GetNameString(pawn), pawn.GetTeamId());
}

void UiHudEventLog::OnZoneCaptured(ControlZone* zone, uint8_t previousOwner, uint8_t currentOwner) {
  constexpr int32_t HasCaptured = 175;
  if (previousOwner == currentOwner) return;
  SendToEventLog([letter = zone->DisplayName(), currentOwner] {
    return GetColoredTeamString(
        LocalizationDB::LocalizeFormat(HasCaptured, letter, CustomizationUtilities::RetrieveTeamName(currentOwner)),
        currentOwner);
  });
}

void UiHudEventLog::OnPlayerKilled(PawnProto* killer, PawnProto* target, Gameplay::KillEventScoring) {
  constexpr int32_t HasTakenOut = 318;
  if (!killer || !target) return;
  SendToEventLog([killer = GetPawnColoredString(*killer), weapons = killer->Descriptor().m_PawnWeaponClass,
                  target = GetPawnColoredString(*target)] {
    return LocalizationDB::LocalizeFormat(HasTakenOut, killer, weapons, target);
  });
}

void UiHudEventLog::OnPlayerLeftMatch(PawnProto* player) {
  SendContextualMessage(GetNameString(*player) + " left the match", player->GetTeamId());
}

void UiHudEventLog::OnEventLogPlayerJoinedMatch(PawnProto* player) {
  SendContextualMessage(GetNameString(*player) + (Main::Local() ? " joined the match!" : " joined with ZERO fans!"),
                        player->GetTeamId());
}

void UiHudEventLog::OnPointsScored(PawnProto* player, int32_t points) {
  SendContextualMessage(
      GetNameString(*player) + (points == 1 ? " scored a point" : Format(" scored {0} points", points)),
      player->GetTeamId());
}

void UiHudEventLog::OnEventLogChatDisabled(float timeout) {
  SendContextualMessage(Format("Chat Disabled for {0} seconds", timeout), 0);
}

void UiHudEventLog::OnWidgetVisibility(WidgetType widget, bool isVisible) {
  if (widget == WidgetType::KillFeed) SetVisible(isVisible);
}

}  // namespace Zanter
