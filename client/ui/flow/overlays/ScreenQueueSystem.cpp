#include "client/ui/flow/overlays/ScreenQueueSystem.h"

#include "base/events/UIEvents.h"
#include "engine/canvas/text/Label.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void ScreenQueueSystem::Describe(Schema<ScreenQueueSystem>& schema) { schema.Fields<&ScreenQueueSystem::m_txtInfo>(); }

void ScreenQueueSystem::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseScreen::OnAwake(rbr);
  EventsContainer::UI::FireVideoIsStarted();
}

void ScreenQueueSystem::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  UpdateDisplayText();
  if (m_timeRemaining > 1) Run(UpdateTimeRemaining());
}

void ScreenQueueSystem::UpdateDisplayText() {
  m_txtInfo->SetText("We have a lot of players enjoying the game at the moment… <br>" +
                     (m_timeRemaining < 2 ? "Please wait as we prepare a spot for you!"
                                          : Format("We are saving you a spot in {0} minutes!", m_timeRemaining)));
}

Routine ScreenQueueSystem::UpdateTimeRemaining() {
  while (m_timeRemaining > 1) {
    co_await Seconds(60);
    --m_timeRemaining;
    UpdateDisplayText();
  }
}

}  // namespace Zanter
