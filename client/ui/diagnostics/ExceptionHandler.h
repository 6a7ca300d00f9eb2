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

/// Shows an exception's text, and notes what its reader wants.
class ExceptionDialogUI : public Component {
public:
  enum class DialogResultType : int32_t { None, ExitApplication, IgnoneAndContiue, CreateBugReport };

  const std::string& ExceptionText() const { return m_ExceptionText; }
  void SetExceptionText(std::string text);
  DialogResultType DialogResult() const { return m_DialogResult; }

  void OnExitAppClicked() { m_DialogResult = DialogResultType::ExitApplication; }
  void OnIgnoreClicked() { m_DialogResult = DialogResultType::IgnoneAndContiue; }
  /// Opens the bug reporter's popup. The dialog stays.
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

/// Opens a dialog for an exception that nobody caught, on whatever thread. The game goes on behind it, and further
/// exceptions only reach the log meanwhile.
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

/// The same for a program without content, in immediate mode: it stops the game for good at the first exception. Its
/// owner derives from it and calls the hooks. The client has no such owner.
class ExceptionHandler {
public:
  void OnEnable();
  void OnDisable();
  /// In each frame.
  void OnGUI();

protected:
  explicit ExceptionHandler(Engine::World& world) : m_world(world) {}
  ~ExceptionHandler() { OnDisable(); }

private:
  void HandleLog(const Engine::LogEntry& entry);

  Engine::World& m_world;
  std::optional<Engine::LogEntry> m_exception;
  Engine::DebugGui::Place statsRect{100, 100, 800, 600};
};

}  // namespace Tessaryn::Exception::Handler
