#include "client/ui/hud/feed/UiHudQuickChat.h"

#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/physics/CharacterController.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

bool IsEmote(QuickChatCategory category) { return category >= QuickChatCategory::EmotesAir; }

}  // namespace

const QuickChat QuickChat::ReactionsUp{"Ok."};
const QuickChat QuickChat::ReactionsLeft{"Nice One!"};
const QuickChat QuickChat::ReactionsRight{"Brutal!"};
const QuickChat QuickChat::ReactionsDown{"Sorry."};
const QuickChat QuickChat::ActionsUp{"Going for 1 more lap!"};
const QuickChat QuickChat::ActionsLeft{"Going for the shot!"};
const QuickChat QuickChat::ActionsRight{"Protecting the carrier."};
const QuickChat QuickChat::ActionsDown{"Going the other way!"};
const QuickChat QuickChat::CommandsUp{"Go for 1 more lap!"};
const QuickChat QuickChat::CommandsLeft{"Go for the shot!"};
const QuickChat QuickChat::CommandsRight{"Protect the carrier"};
const QuickChat QuickChat::CommandsDown{"Go the other way!"};

const QuickChat* QuickChat::Of(QuickChatCategory category, InputDirection direction) {
  static constexpr const QuickChat* Messages[][4] = {{&ReactionsUp, &ReactionsRight, &ReactionsDown, &ReactionsLeft},
                                                     {&ActionsUp, &ActionsRight, &ActionsDown, &ActionsLeft},
                                                     {&CommandsUp, &CommandsRight, &CommandsDown, &CommandsLeft}};
  if (category == QuickChatCategory::None || IsEmote(category)) return {};
  return Messages[size_t(category) - 1][size_t(direction)];
}

void UiHudQuickChat::Describe(Schema<UiHudQuickChat>& schema) {
  using T = UiHudQuickChat;
  schema.Fields<&T::m_ReactionsControllerImage, &T::m_ActionsControllerImage, &T::m_CommandsControllerImage,
                &T::m_EmotesAirControllerImage, &T::m_EmotesGroundControllerImage, &T::m_CommandsText,
                &T::m_quickChatTimeout, &T::m_quickChatInterval, &T::m_maxMessagesSentInInterval,
                &T::m_disableQuickChatTimeout, &T::m_DisplayResetTime>();
  schema.Optional<&T::m_pnlEventLog>();
}

void UiHudQuickChat::OnStart() {
  DisableQuickChat();
  if (LocalPawn()) m_teamColour = CustomizationUtilities::RetrieveTeamColor(LocalPawn()->GetTeamId());
  for (const Ref<Label>& label : m_CommandsText) label->SetText("I'm a fast cat");
}

void UiHudQuickChat::OnUpdate(float deltatime) {
  if (IsEmote(m_CurrentState)) ChangeCurrentState(DetermineQuickChatCategory(InputDirection::Down));
  m_DisplayDelay = Max(m_DisplayDelay - deltatime, 0);
  if (ScreenManager::Get()->IsScreenOpen(ScreenType::Control)) DisableQuickChat();
}

QuickChatCategory UiHudQuickChat::DetermineQuickChatCategory(InputDirection direction) {
  using enum QuickChatCategory;
  if (direction == InputDirection::Up) return Reactions;
  if (direction == InputDirection::Right) return Commands;
  if (direction == InputDirection::Left) return Actions;
  if (!LocalPawn()) return None;
  return LocalPawn()->CharacterController().IsGrounded() ? EmotesGround : EmotesAir;
}

void UiHudQuickChat::ChangeCurrentState(QuickChatCategory category) {
  m_CurrentState = category;
  for (int32_t shows = 1;
       const Ref<Node>& image : {m_ReactionsControllerImage, m_ActionsControllerImage, m_CommandsControllerImage,
                                 m_EmotesAirControllerImage, m_EmotesGroundControllerImage}) {
    image->SetActive(QuickChatCategory(shows++) == category);
  }
}

void UiHudQuickChat::DetermineLayerOfQuickChat(InputDirection direction) {
  m_closing.Stop();
  if (m_CurrentState != QuickChatCategory::None) {
    if (const QuickChat* message = QuickChat::Of(m_CurrentState, direction)) Say(message->Description);
    return DisableQuickChat();
  }
  const QuickChatCategory category = DetermineQuickChatCategory(direction);
  if (!IsEmote(category) && !CheckMessageToTime()) return;
  ChangeCurrentState(category);
  m_closing = After(m_quickChatTimeout, Bind<&UiHudQuickChat::DisableQuickChat>(this));
}

bool UiHudQuickChat::CheckMessageToTime() {
  while (!m_sentAt.empty() && RealTime() - m_sentAt.front() >= m_quickChatInterval) m_sentAt.pop_front();
  if (RealTime() < m_disabledUntil) return false;
  if (std::ssize(m_sentAt) < m_maxMessagesSentInInterval) return true;
  m_disabledUntil = RealTime() + m_disableQuickChatTimeout;
  if (m_pnlEventLog) m_pnlEventLog->OnEventLogChatDisabled(m_disableQuickChatTimeout);
  return false;
}

void UiHudQuickChat::Say(std::string_view message) {
  constexpr int32_t SpokenMessageId = 3;  // the protocol has no field for the text
  m_sentAt.push_back(RealTime());
  if (const PawnProto* localPawn = LocalPawn(); localPawn && m_pnlEventLog) {
    m_pnlEventLog->SendToEventLog(
        Format("<color={0}><b><uppercase>{1}</uppercase></b></color> <color=#FF00FF>{2}</color>",
               m_teamColour.ToText().substr(0, 7), UiHudEventLog::GetNameString(*localPawn),
               UiHudEventLog::GetNoParseString(message)));
  }
  SendToServer(SpokenMessageId);
}

void UiHudQuickChat::SendDirectly(InputDirection direction) {
  if (!CheckMessageToTime() || !m_quickChatDisplayed) return;
  SendToServer(int32_t(direction));
  RestartDelayTimer(m_DisplayResetTime);
}

void UiHudQuickChat::RestartDelayTimer(float time) {
  m_quickChatDisplayed = false;
  DisableQuickChat();
  m_DisplayDelay = time;
  m_sentAt.push_back(RealTime());
}

void UiHudQuickChat::SendToServer(int32_t messageId) {
  if (!LocalPawn()) return;
  m_messageData.m_messageID = messageId;
  m_messageData.m_senderID = LocalPawn()->PlayerID();
  (void)GetWorld().Get<ZanterNetworkManager>()->SendC2SZanterMessage(ZanterMessageGroupIds::C2S_CHAT_TO_SERVER,
                                                                     m_messageData, true);
}

}  // namespace Zanter
