#pragma once
#include "client/ui/hud/feed/UiHudEventLog.h"
#include "engine/world/World.h"
#include "shared/netcode/messages/session/ChatMessageDataBase.h"

#include <deque>

namespace Zanter {

enum class QuickChatCategory : int32_t { None, Reactions, Actions, Commands, EmotesAir, EmotesGround };
enum class InputDirection : int32_t { Up, Right, Down, Left };

struct QuickChat {
  std::string_view Description;

  static const QuickChat ReactionsUp, ReactionsLeft, ReactionsRight, ReactionsDown;
  static const QuickChat ActionsUp, ActionsLeft, ActionsRight, ActionsDown;
  static const QuickChat CommandsUp, CommandsLeft, CommandsRight, CommandsDown;
  /// Returns null for emotes, which have no text.
  static const QuickChat* Of(QuickChatCategory category, InputDirection direction);
};

/// Quick chat with two presses: the first direction opens a category, the second sends one of its four messages. A
/// player who sends too many messages is locked out for a while. Currently unused: the HUD keeps it switched off, and
/// no input is bound to it.
class UiHudQuickChat : public UIHUDWidget {
public:
  void DetermineLayerOfQuickChat(InputDirection direction);
  static QuickChatCategory DetermineQuickChatCategory(InputDirection direction);
  void ChangeCurrentState(QuickChatCategory category);
  void DisableQuickChat() { ChangeCurrentState(QuickChatCategory::None); }
  QuickChatCategory CurrentState() const { return m_CurrentState; }
  bool IsControllerImageDisplayed() const { return m_CurrentState != QuickChatCategory::None; }
  /// Returns whether the player may send a message now. Starts the lockout if they have sent too many.
  bool CheckMessageToTime();

  // While m_quickChatDisplayed is true, each of these sends the number of its direction as a message immediately.
  void OnInputUp() { SendDirectly(InputDirection::Up); }
  void OnInputRight() { SendDirectly(InputDirection::Right); }
  void OnInputDown() { SendDirectly(InputDirection::Down); }
  void OnInputLeft() { SendDirectly(InputDirection::Left); }
  void RestartDelayTimer(float time);
  bool m_quickChatDisplayed = false;
  float m_DisplayDelay = 0;  // seconds until the quick chat may be displayed again

  static void Describe(Schema<UiHudQuickChat>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, HudPriority); }
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  void Say(std::string_view message);
  void SendDirectly(InputDirection direction);
  void SendToServer(int32_t messageId);
  double RealTime() const { return GetWorld().GetTime().RealTotal(); }

  Ref<UiHudEventLog> m_pnlEventLog;
  Ref<Node> m_ReactionsControllerImage, m_ActionsControllerImage, m_CommandsControllerImage, m_EmotesAirControllerImage,
      m_EmotesGroundControllerImage;
  std::vector<Ref<Label>> m_CommandsText;
  // In seconds: how long a category stays open, the interval in which messages are counted, and the lockout.
  float m_quickChatTimeout = 3, m_quickChatInterval = 10, m_disableQuickChatTimeout = 10;
  float m_DisplayResetTime = 0.4f;  // initial value of m_DisplayDelay after a message
  int32_t m_maxMessagesSentInInterval = 4;

  QuickChatCategory m_CurrentState = QuickChatCategory::None;
  Colour m_teamColour;
  RoutineHandle m_closing;
  std::deque<double> m_sentAt;  // times of the sent messages in real time, oldest first
  double m_disabledUntil = 0;
  ChatClientToServerMessageData m_messageData;
};

}  // namespace Zanter
