#pragma once
#include "client/ui/hud/feed/UiHudEventLog.h"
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
  /// None for emotes, which say nothing.
  static const QuickChat* Of(QuickChatCategory category, InputDirection direction);
};

/// One direction opens a category, a second one says one of its four messages. Who says too much is locked out for a
/// while. The HUD keeps it switched off, and no input leads to it.
class UiHudQuickChat : public UIHUDWidget {
public:
  void DetermineLayerOfQuickChat(InputDirection direction);
  static QuickChatCategory DetermineQuickChatCategory(InputDirection direction);
  void ChangeCurrentState(QuickChatCategory category);
  void DisableQuickChat() { ChangeCurrentState(QuickChatCategory::None); }
  QuickChatCategory CurrentState() const { return m_CurrentState; }
  bool IsControllerImageDisplayed() const { return m_CurrentState != QuickChatCategory::None; }
  /// Whether the player may say something; begins the lockout when he has said too much.
  bool CheckMessageToTime();

  // While m_quickChatDisplayed, a direction sends its own number at once.
  void OnInputUp() { SendDirectly(InputDirection::Up); }
  void OnInputRight() { SendDirectly(InputDirection::Right); }
  void OnInputDown() { SendDirectly(InputDirection::Down); }
  void OnInputLeft() { SendDirectly(InputDirection::Left); }
  void RestartDelayTimer(float time);
  bool m_quickChatDisplayed = false;
  float m_DisplayDelay = 0;  // seconds until it should be displayed again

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
  float m_quickChatTimeout = 3, m_quickChatInterval = 10, m_disableQuickChatTimeout = 10;  // seconds
  float m_DisplayResetTime = 0.4f;
  int32_t m_maxMessagesSentInInterval = 4;

  QuickChatCategory m_CurrentState = QuickChatCategory::None;
  Colour m_teamColour;
  Running m_closing;
  std::deque<double> m_sentAt;  // in real time, the oldest first
  double m_disabledUntil = 0;
  ChatClientToServerMessageData m_messageData;
};

}  // namespace Zanter
