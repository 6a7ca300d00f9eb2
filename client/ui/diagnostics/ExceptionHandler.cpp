#include "client/ui/diagnostics/ExceptionHandler.h"

#include "client/game/startup/reports/QuenridgeEngineClient.h"
#include "engine/app/App.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"

namespace {

std::string TextOfException(const Engine::LogEntry& entry) {
  return Engine::Format("{0}: {1}\n{2}", entry.m_kind, entry.m_text, entry.m_stack.ToString());
}

}  // namespace

namespace Zanter {

// The dialog

void ExceptionDialogUI::Describe(Schema<ExceptionDialogUI>& schema) {
  using T = ExceptionDialogUI;
  schema.Fields<&T::m_ExceptionTextControl, &T::m_btnReport>();
  schema.Calls<&T::OnExitAppClicked, &T::OnIgnoreClicked, &T::OnCreateBugReportClicked, &T::OnCopyToClipboardClicked>();
}

void ExceptionDialogUI::WhenWoken() {
  if (m_btnReport) m_btnReport->m_locked = !GetWorld().Find<Quenridge::QuenridgeEngineClient>();
}

void ExceptionDialogUI::SetExceptionText(std::string text) {
  m_ExceptionText = std::move(text);
  UpdateUI();
}

void ExceptionDialogUI::UpdateUI() {
  const Ref<Label> label = m_ExceptionTextControl ? m_ExceptionTextControl->Find<Label>() : nullptr;
  if (label && !m_ExceptionText.empty()) label->SetText(m_ExceptionText);
}

void ExceptionDialogUI::OnCreateBugReportClicked() {
  m_DialogResult = DialogResultType::CreateBugReport;
  Quenridge::QuenridgeEngineClient::ShowFlagPopup();
}

void ExceptionDialogUI::OnCopyToClipboardClicked() { GetWorld().Get<Device>()->SetClipboard(m_ExceptionText); }

// The handler

void ExceptionHandler::Describe(Schema<ExceptionHandler>& schema) {
  schema.Fields<&ExceptionHandler::m_dialogTemplate>();
}

void ExceptionHandler::Initialize() { AddLogListener(Bind<&ExceptionHandler::OnLogMessageReceivedThreaded>(this)); }
void ExceptionHandler::Teardown() { RemoveLogListener(Bind<&ExceptionHandler::OnLogMessageReceivedThreaded>(this)); }

void ExceptionHandler::OnLogMessageReceivedThreaded(const LogMessageInfo& message) {
  if (message.m_kind != LogKind::Exception) return;
  const std::lock_guard lock(m_lock);
  m_MessagesFromThreads.push_back(message);
}

void ExceptionHandler::EachFrame() {
  std::vector<LogMessageInfo> messages;
  {
    const std::lock_guard lock(m_lock);  // released before the dialog opens, because opening it may log
    messages.swap(m_MessagesFromThreads);
  }
  for (const LogMessageInfo& message : messages) OnLogMessageReceived(message);

  if (!m_ExceptionUIInstance) return;
  using enum ExceptionDialogUI::DialogResultType;
  if (m_ExceptionUIInstance->DialogResult() == ExitApplication) return GetWorld().Get<App>()->Quit();
  if (m_ExceptionUIInstance->DialogResult() == IgnoneAndContiue) DestroyExeceptionWindow();
}

void ExceptionHandler::OnLogMessageReceived(const LogMessageInfo& message) {
  if (!m_ExceptionUIInstance) ShowExeceptionWindow(message);
}

void ExceptionHandler::ShowExeceptionWindow(const LogMessageInfo& message) {
  if (!m_dialogTemplate) return;
  m_ExceptionUIInstance = GetWorld().Instantiate(m_dialogTemplate, {.m_parent = &GetNode()});
  m_ExceptionUIInstance->SetExceptionText(TextOfException(message));
}

void ExceptionHandler::DestroyExeceptionWindow() { Destroy(std::exchange(m_ExceptionUIInstance, {})->GetNode()); }

}  // namespace Zanter

namespace Tessaryn::Exception::Handler {

void ExceptionHandler::OnEnable() {
  AddLogListener(Engine::Bind<&ExceptionHandler::HandleLog>(this), m_world.GetInbox());
}
void ExceptionHandler::OnDisable() { RemoveLogListener(Engine::Bind<&ExceptionHandler::HandleLog>(this)); }

void ExceptionHandler::HandleLog(const Engine::LogEntry& entry) {
  if (!m_exception && entry.m_kind == Engine::LogKind::Exception) m_exception = entry;
}

void ExceptionHandler::OnGUI() {
  if (!m_exception) return;
  Engine::DebugGui& gui = Engine::DebugGui::Of(m_world);
  const auto row = [this](float top, float height) {
    return Engine::DebugGui::PixelRect{statsRect.x + 10, statsRect.y + top, statsRect.width - 20, height};
  };
  gui.Box(statsRect, "Exception !!!");
  gui.Text(row(30, statsRect.height - 110), TextOfException(*m_exception));
  if (gui.Button(row(statsRect.height - 75, 30), "Copy to clipboard")) {
    m_world.Get<Engine::Device>()->SetClipboard(TextOfException(*m_exception));
  }
  if (gui.Button(row(statsRect.height - 40, 30), "Exit application")) m_world.Get<Engine::App>()->Quit();
  m_world.GetTime().SetScale(0);
}

}  // namespace Tessaryn::Exception::Handler
