#include "client/root/devtools/console/ConsoleWindow.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/drawing/Quad.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/text/Markup.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <sstream>

namespace Zanter {

using ZanterDevConsole::ZanterConsole;

namespace {

Colour32 ColourOf(const ZanterConsole::Entry& entry) {
  using enum ZanterConsole::Entry::Kind;
  if (entry.m_colour) return *entry.m_colour;
  return entry.m_kind == Error ? Colour{1, 0.4f, 0.4f} : entry.m_kind == Warning ? Colour{1, 0.85f, 0.3f} : Colour();
}

}  // namespace

void ConsoleWindow::Describe(Schema<ConsoleWindow>& schema) {
  using T = ConsoleWindow;
  schema.Fields<&T::m_window, &T::m_scroll, &T::m_output, &T::m_input>();
}

void ConsoleWindow::WhenWoken() {
  GetWorld().Get<Input>()->m_raw.Add(Bind<&ConsoleWindow::OnInput>(this));
  m_input->m_entered.Add(Bind<&ConsoleWindow::Enter>(this));
  ZanterConsole::Written.Add(Bind<&ConsoleWindow::Add>(this));
}

bool ConsoleWindow::IsOpen() const { return m_window->IsSwitchedOn(); }

/// Opens and closes the console here, after all key events of the frame. The open key therefore writes no letter into
/// the input field, and Escape doesn't reach the game.
void ConsoleWindow::EachFrame() {
  m_window->SetActive(m_isWanted);
  if (!m_isWanted) {
    m_recalled = 0;
    return m_input->SetText("");  // it could be an incomplete password
  }
  m_input->Begin();
  if (std::exchange(m_hasNewLines, false)) ShowLines();
}

// Keys

void ConsoleWindow::OnInput(const InputEvent& event) {
  if (event.m_kind != InputKind::Change || event.m_value == 0) return;
  if (event.m_element == OpenKey && !event.m_repeated) m_isWanted = !m_isWanted && ZanterConsole::s_hasOpenKey;
  if (!IsOpen()) return;
  if (event.m_element == Element::Escape) m_isWanted = false;
  if (event.m_element == Element::Up) Recall(1);
  if (event.m_element == Element::Down) Recall(-1);
  if (event.m_element == Element::Tab) Complete();
}

void ConsoleWindow::Enter(const std::string& line) {
  SetInput("");
  m_recalled = 0;
  ZanterConsole::Execute(line);
}

void ConsoleWindow::Recall(int step) {
  const std::vector<std::string>& history = ZanterConsole::History();
  m_recalled = std::clamp(m_recalled + step, 0, int(history.size()));
  SetInput(m_recalled > 0 ? history.end()[-m_recalled] : "");
}

/// Completes the name as far as all matching commands agree. Lists the commands if there are several.
void ConsoleWindow::Complete() {
  const std::string typed = m_input->Text();
  std::vector<std::string_view> names;
  for (const ZanterConsole::Command& command : ZanterConsole::Commands()) {
    if (EqualsIgnoringCase(command.m_name.substr(0, typed.size()), typed)) names.push_back(command.m_name);
  }
  if (names.empty()) return;
  if (names.size() == 1) return SetInput(std::string(names[0]) + " ");
  std::string_view common = names[0];
  std::string all;
  for (const std::string_view name : names) {
    common = {common.begin(), std::ranges::mismatch(common, name).in1};
    all += Format("{0}  ", name);
  }
  ZanterConsole::LogInfo(all);
  if (common.size() >= typed.size()) SetInput(common);
}

/// Replaces the input and moves the caret to its end.
void ConsoleWindow::SetInput(std::string_view line) {
  m_input->End();
  m_input->SetText(line);
  m_input->Begin();
}

// Output

void ConsoleWindow::Add(const ZanterConsole::Entry& entry) {
  const Colour32 c = ColourOf(entry);
  std::istringstream text(entry.m_text);
  for (std::string line; std::getline(text, line);) {
    m_lines.push_back(Format("<color=#{0:X2}{1:X2}{2:X2}>{3}</color>", c.r, c.g, c.b, Escape(line)));
    if (m_lines.size() > MaxLines) m_lines.pop_front();
  }
  m_hasNewLines = true;
}

void ConsoleWindow::Clear() {
  m_lines.clear();
  m_hasNewLines = true;
}

void ConsoleWindow::ShowLines() {
  std::string text;
  for (const std::string& line : m_lines) text += (text.empty() ? "" : "\n") + line;
  m_output->SetText(text);
  Canvases::Of(GetWorld()).Layout();  // updates the height of the text before scrolling to its end
  m_scroll->SetPosition({0, 0});
}

}  // namespace Zanter
