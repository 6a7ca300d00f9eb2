#pragma once
#include "base/debug/ZanterConsole.h"
#include "engine/device/InputEvent.h"
#include "engine/object/Component.h"

#include <deque>

namespace Engine {
class Label;
class ScrollView;
class TextInput;
}  // namespace Engine

namespace Zanter {
using namespace Engine;

/// The developer console. The key left of 1 opens it if ZanterConsole::s_hasOpenKey is true; the same key or Escape
/// closes it. Up and Down go through the history, and Tab completes a command's name. The game receives no keys while
/// the console is open.
class ConsoleWindow : public Component {
public:
  static constexpr Element OpenKey = Element::Backquote;

  bool IsOpen() const;
  void Clear();

  static void Describe(Schema<ConsoleWindow>& schema);

private:
  static constexpr size_t MaxLines = 200;

  void WhenWoken() override;
  void EachFrame() override;

  void OnInput(const InputEvent& event);
  void Enter(const std::string& line);
  /// Shows an older (1) or newer (-1) entry of the history.
  void Recall(int step);
  void Complete();
  void SetInput(std::string_view line);
  void Add(const ZanterDevConsole::ZanterConsole::Entry& entry);
  void ShowLines();

  Ref<Node> m_window;
  Ref<ScrollView> m_scroll;
  Ref<Label> m_output;
  Ref<TextInput> m_input;

  std::deque<std::string> m_lines;  // texts with markup tags
  bool m_hasNewLines = false;
  bool m_isWanted = false;  // whether the console is open from the end of this frame on
  int m_recalled = 0;       // number of steps back in the history
};

}  // namespace Zanter
