#pragma once
#include "base/core/Singleton.h"
#include "engine/canvas/debug/DebugGui.h"
#include "engine/log/LogListener.h"

#include <mutex>
#include <optional>

namespace Engine {
class Button;
}

namespace Zanter {

/// Dialog that shows an exception's text and stores the button that the player chose.
class ExceptionDialogUI : public Component {
public:
  enum class DialogResultType : int32_t { None, ExitApplication, IgnoneAndContiue, CreateBugReport };

  const std::string& ExceptionText() const { return m_ExceptionText; }
  void SetExceptionText(std::string text);
  DialogResultType DialogResult() const { return m_DialogResult; }

  void OnExitAppClicked() { m_DialogResult = DialogResultType::ExitApplication; }
  void OnIgnoreClicked() { m_DialogResult = DialogResultType::IgnoneAndContiue; }
  /// Opens the bug reporter's popup. The dialog stays open.
  void OnCreateBugReportClicked();
  void OnCopyToClipboardClicked();

  static void Describe(Schema<ExceptionDialogUI>& schema);

private:
  void WhenWoken() override;
  void UpdateUI();

  Ref<Node> m_ExceptionTextControl;
  Ref<Button> m_btnReport;
  DialogResultType m_DialogResult = DialogResultType::None;
  std::string m_ExceptionText;
};

/// Opens a dialog for an uncaught exception from any thread. The game continues behind the dialog. Exceptions that
/// occur while it is open are only logged.
class ExceptionHandler : public Singleton<ExceptionHandler> {
public:
  static void Describe(Schema<ExceptionHandler>& schema);

private:
  using LogMessageInfo = LogEntry;

  void OnAwake() override { Initialize(); }
  void EachFrame() override;
  void WhenDestroyed() override { Teardown(); }

  void Initialize();
  void Teardown();
  void OnLogMessageReceivedThreaded(const LogMessageInfo& message);
  void OnLogMessageReceived(const LogMessageInfo& message);
  void ShowExeceptionWindow(const LogMessageInfo& message);
  void DestroyExeceptionWindow();

  Ref<ExceptionDialogUI> m_dialogTemplate;
  Ref<ExceptionDialogUI> m_ExceptionUIInstance;
  std::mutex m_lock;
  std::vector<LogMessageInfo> m_MessagesFromThreads;
};

}  // namespace Zanter

namespace Tessaryn::Exception::Handler {

/// The same in immediate mode, for programs without content. It stops the game permanently at the first exception. The
/// program derives a class from it and calls the hooks. The client doesn't use it.
class ExceptionHandler {
public:
  void OnEnable();
  void OnDisable();
  /// Must be called in each frame.
  void OnGUI();

protected:
  explicit ExceptionHandler(Engine::World& world) : m_world(world) {}
  ~ExceptionHandler() { OnDisable(); }

private:
  void HandleLog(const Engine::LogEntry& entry);

  Engine::World& m_world;
  std::optional<Engine::LogEntry> m_exception;
  Engine::DebugGui::PixelRect statsRect{100, 100, 800, 600};
};

}  // namespace Tessaryn::Exception::Handler
