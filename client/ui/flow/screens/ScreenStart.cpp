#include "client/ui/flow/screens/ScreenStart.h"

#include "base/settings/Settings.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void ScreenStart::Describe(Schema<ScreenStart>& schema) {
  schema.Fields<&ScreenStart::m_ctaTXT, &ScreenStart::m_btnStart, &ScreenStart::m_startButtonPressed>();
}

void ScreenStart::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  ShowMaintenance(Main::Instance &&
                  GetWorld().Get<ClientFlow>()->LastBootingContext() == ClientFlow::BootingContext::Maintenance);
  if (!m_isInMaintenanceMode) m_ctaTXT->SetText("START");
}

void ScreenStart::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (const auto* callback = std::any_cast<CompletionCallback>(&info)) onCompleteCallback = *callback;
}

void ScreenStart::RegisterEvents() {
  m_btnStart->m_clicked.Add(Bind<&ScreenStart::TryExitTheScreen>(this));
  GetInput().WhenPressed(InputActionIds::MenuStart).Add(Bind<&ScreenStart::OnInputUISubmit>(this));
  GetInput().m_raw.Add(Bind<&ScreenStart::OnKey>(this));
  if (!Main::Instance) return;  // the UI test scene shows this screen without services
  GetWorld().Get<ClientFlow>()->MaintenanceEnded.Add(Bind<&ScreenStart::OnMaintenanceEndedEvent>(this));
}

void ScreenStart::UnregisterEvents() {
  GetInput().WhenPressed(InputActionIds::MenuStart).RemoveAllOf(this);
  GetInput().m_raw.RemoveAllOf(this);
  if (Main::Instance) GetWorld().Get<ClientFlow>()->MaintenanceEnded.RemoveAllOf(this);
}

void ScreenStart::OnKey(const InputEvent& event) {
  m_spaceWentDown |= event.m_element == Element::Space && event.m_value > 0 && !event.m_repeated;
}

void ScreenStart::OnUpdate(float) {
  const bool spaceWentDown = std::exchange(m_spaceWentDown, false);
  if (!OnlineManager::Current() || !OnlineManager::Current()->IsRunning(true)) return m_ctaTXT->SetText("...");
  ShowMaintenance(Settings::Online::Maintenance.Value());
  if (spaceWentDown) TryExitTheScreen();
}

void ScreenStart::ShowMaintenance(bool isInMaintenance) {
  m_isInMaintenanceMode = isInMaintenance;
  m_ctaTXT->SetText(isInMaintenance ? "We are currently in maintenance..." : "Press <size=150%>Start</size> to play");
}

void ScreenStart::TryExitTheScreen() {
  if (m_isInMaintenanceMode) return;
  onCompleteCallback();
  m_startButtonPressed.Play();
}

}  // namespace Zanter
