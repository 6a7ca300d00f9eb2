#include "client/ui/hud/map/UIObjectiveWidget.h"

#include "shared/match/data/ActivateObjectiveWidgetNotification.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

namespace Zanter {

void UIObjectiveWidget::Initialize(const SpawnInfoMessageData& spawnInfo) { m_NetworkID = spawnInfo.m_networkId; }

void UIObjectiveWidget::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  ListenForMatchEnd();
  ActivateObjectiveWidgetNotification::NotificationReceivedEvent.Add(
      Bind(this, [this](const ActivateObjectiveWidgetNotification& notification) {
        if (notification.m_TargetId == m_NetworkID) SetVisible(notification.m_UseObjectiveWidget);
      }));
}

void UIObjectiveWidget::OnDestroying() {
  UIHUDWidget::OnDestroying();
  OnGameManagerDestroyed();
}

void UIObjectiveWidget::OnGameManagerDestroyed() {
  ActivateObjectiveWidgetNotification::NotificationReceivedEvent.RemoveAllOf(this);
}

}  // namespace Zanter
