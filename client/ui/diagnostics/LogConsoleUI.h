#pragma once
#include "base/core/ZanterBehaviour.h"
#include "base/logging/Logs.h"
#include "base/pools/ObjectPool.h"
#include "engine/math/Colour.h"

#include <mutex>

namespace Engine {
class Label;
class ScrollBar;
}  // namespace Engine

namespace Zanter {

class LogConsoleUI;

/// One visible row of the log console.
class LogConsoleUILine : public ZanterBehaviour {
public:
  void Init(LogConsoleUI& owner);
  void SetText(std::string_view text, Colour colour, int32_t fontSize);
  /// Returns the text without its markup tags.
  std::string GetText() const;
  void ButtonOnSelect();

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
  static void Describe(Schema<LogConsoleUILine>& schema);

private:
  Ref<Label> m_Text;
  Ref<LogConsoleUI> m_Owner;
};

/// On-screen log for developers. It stores every line, even while it is hidden, and displays a part of them, which
/// doesn't scroll when new lines arrive. Lines from other threads are added when the console is shown. In the retail
/// build no key opens it, and it stores only the latest lines.
class LogConsoleUI : public ZanterBehaviour {
public:
  /// Name of the file in the player's data folder.
  static constexpr std::string_view DumpFile = "LogConsole.txt";

  /// Thread-safe.
  void AddLog(Logs::Cat category, Logs::Level level, const std::string& text, bool isException);
  /// Shows or hides the console. It opens at the newest lines.
  void Toggle();
  /// Does nothing: the console doesn't open for log lines of any level.
  void ShowConsoleOnLog(Logs::Level) {}
  void ClearLog();
  /// Returns the latest `count` lines, oldest first.
  std::vector<std::string> GetLogs(size_t count) const;

  void ButtonFontPlus() { SetFontSize(m_FontSize + 1); }
  void ButtonFontMinus() { SetFontSize(m_FontSize - 1); }
  void ButtonTopMost() { ScrollTo(0); }
  void ButtonBottomMost() { ScrollTo(Overflow()); }
  void ButtonPageUp() { ScrollTo(m_TopLine - Slots()); }
  void ButtonPageDown();
  void ButtonUpOneLine();
  void ButtonDownOneLine();
  void ButtonCopySelected();
  /// Writes the log to DumpFile. Throws if the file can't be written.
  void ButtonDumpInTextFile();
  void OnSelectLog(const LogConsoleUILine& line);

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  void OnDestroying() override;
  static void Describe(Schema<LogConsoleUI>& schema);

private:
  struct LogLineAttribute {
    LogLineAttribute() { m_Line.reserve(256); }

    Logs::Cat Category{};
    Logs::Level Type{};
    Colour Color;
    std::string m_Line;
  };
  using Lines = std::vector<std::unique_ptr<LogLineAttribute>>;

  int32_t Slots() const { return int32_t(m_NumLinesToLog); }
  /// Returns how many lines don't fit on the screen. Negative if rows are free.
  int32_t Overflow() const { return int32_t(m_LogLines.size()) - Slots(); }

  static LogLineAttribute& Append(Lines& lines, ObjectPool<LogLineAttribute>& pool);
  void Store(Logs::Cat category, Logs::Level level, std::string_view text);
  void ReInitButtons();
  void CheckUI();
  void SetFontSize(int32_t size);
  void ScrollTo(int32_t topLine);
  void MoveSlotsByOne(int32_t step);
  void FillSlot(size_t slot);
  void RefillAllText();
  void FixScrollBar();
  void OnScrollbar(float position);
  void FillTopbar();

  // Set by the template
  Ref<LogConsoleUILine> m_LogLineTemplate;
  Ref<Node> m_LogLinesRoot;
  uint32_t m_NumLinesToLog = 15;
  int32_t m_FontSize = 10;
  Ref<Label> m_SelectedText, m_Count;
  Ref<ScrollBar> m_Scrollbar;

  int32_t m_TopLine = 0;
  bool m_isFixingScrollBar = false;
  std::vector<Ref<LogConsoleUILine>> m_LogLineUI;  // from top to bottom
  std::string m_CountContent;
  ObjectPool<LogLineAttribute> m_LogLinesPool{"LogConsoleUI", 5000, {}, 500};
  Lines m_LogLines;

  static inline std::mutex m_Lock;  // protects the two members below
  ObjectPool<LogLineAttribute> m_LogLinesPoolThreadSafe{"LogConsoleUI", 100, {}, 50};
  Lines m_LogLinesThreadSafe;
};

}  // namespace Zanter
