#include "client/ui/diagnostics/LogConsoleUI.h"

#include "base/utils/SBExtension.h"
#include "base/utils/Utils.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/content/Files.h"
#include "engine/device/Device.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

namespace Zanter {
namespace {

constexpr int32_t MinFontSize = 6, MaxFontSize = 73;
/// Number of lines stored in the retail build. Players can't open the console, and only the last 64 lines are ever
/// requested.
constexpr size_t LinesForPlayers = 64;

Colour ColourOf(Logs::Level level) {
  switch (level) {
    case Logs::Level::ERROR: return {1, 0, 0};
    case Logs::Level::WARNING: return {1, 0.92156863f, 0.015686275f};
    case Logs::Level::INFO: return {0, 1, 0};
    case Logs::Level::VERBOSE: return {0.7f, 0.7f, 0.7f};
    default: return {1, 1, 1};
  }
}

}  // namespace

// A slot

void LogConsoleUILine::Describe(Schema<LogConsoleUILine>& schema) {
  schema.Fields<&LogConsoleUILine::m_Text>().Calls<&LogConsoleUILine::ButtonOnSelect>();
}

void LogConsoleUILine::Init(LogConsoleUI& owner) { m_Owner = &owner; }

void LogConsoleUILine::SetText(std::string_view text, Colour colour, int32_t fontSize) {
  m_Text->SetText(text);
  m_Text->m_tint = colour;
  m_Text->m_size = float(fontSize);
}

std::string LogConsoleUILine::GetText() const { return m_Text->PlainText(); }

void LogConsoleUILine::ButtonOnSelect() {
  if (m_Owner) m_Owner->OnSelectLog(*this);
}

// Initialization and updates

void LogConsoleUI::Describe(Schema<LogConsoleUI>& schema) {
  using T = LogConsoleUI;
  schema.Fields<&T::m_LogLineTemplate, &T::m_LogLinesRoot, &T::m_NumLinesToLog, &T::m_FontSize, &T::m_SelectedText,
                &T::m_Count, &T::m_Scrollbar>();
  schema.Calls<&T::ButtonFontPlus, &T::ButtonFontMinus, &T::ButtonTopMost, &T::ButtonBottomMost, &T::ButtonPageUp,
               &T::ButtonPageDown, &T::ButtonUpOneLine, &T::ButtonDownOneLine, &T::ButtonCopySelected,
               &T::ButtonDumpInTextFile, &T::ClearLog, &T::Toggle>();
}

void LogConsoleUI::OnAwake(ZanterBehaviourRegister& rbr) {
  if (m_Scrollbar) m_Scrollbar->m_changed.Add(Bind<&LogConsoleUI::OnScrollbar>(this));
  Logs::OnLogMessage.Add(Bind<&LogConsoleUI::AddLog>(this));
  rbr.Set(this, true, 2000);
}

void LogConsoleUI::OnDestroying() { Logs::OnLogMessage.Remove(Bind<&LogConsoleUI::AddLog>(this)); }

void LogConsoleUI::OnStart() {
  const std::pair<bool, std::string_view> parts[] = {{bool(m_LogLineTemplate), "m_LogLineTemplate"},
                                                     {bool(m_LogLinesRoot), "m_LogLinesRoot"},
                                                     {bool(m_SelectedText), "m_SelectedText"},
                                                     {bool(m_Count), "m_Count"},
                                                     {bool(m_Scrollbar), "m_Scrollbar"}};
  for (const auto& [isThere, name] : parts) {
    if (!isThere) return Logs::LogError(Logs::Cat::NETWORK, "LogConsoleUI {0} is null.", name);
  }
  ReInitButtons();
}

void LogConsoleUI::ReInitButtons() {
  for (const Ref<LogConsoleUILine>& slot : std::exchange(m_LogLineUI, {})) Destroy(slot->GetNode());
  for (int32_t i = 0; i < Slots(); ++i) {
    const Ref<LogConsoleUILine> slot = GetWorld().Instantiate(m_LogLineTemplate, {.m_parent = m_LogLinesRoot});
    slot->GetNode().SetName(Format("LogLine_{0}", i));
    slot->Init(*this);
    m_LogLineUI.push_back(slot);
  }
  RefillAllText();
}

void LogConsoleUI::Toggle() {
  GetNode().SetActive(!GetNode().IsSwitchedOn());
  ButtonBottomMost();
}

// Lines

LogConsoleUI::LogLineAttribute& LogConsoleUI::Append(Lines& lines, ObjectPool<LogLineAttribute>& pool) {
  if (!Utils::IsInRetail || lines.size() < LinesForPlayers) return *lines.emplace_back(pool.GetFromPool());
  std::rotate(lines.begin(), lines.begin() + 1, lines.end());
  return *lines.back();
}

void LogConsoleUI::AddLog(Logs::Cat category, Logs::Level level, const std::string& text, bool) {
  if (Main::IsInMainThread()) return Store(category, level, text);
  const std::lock_guard lock(m_Lock);
  LogLineAttribute& line = Append(m_LogLinesThreadSafe, m_LogLinesPoolThreadSafe);
  line.Category = category;
  line.Type = level;
  line.m_Line = text;
}

void LogConsoleUI::OnUpdate(float) {
  Lines lines;
  {
    const std::lock_guard lock(m_Lock);  // held only briefly, because threads that log wait for it
    lines.swap(m_LogLinesThreadSafe);
  }
  if (lines.empty()) return;
  for (const auto& line : lines) Store(line->Category, line->Type, line->m_Line);
  const std::lock_guard lock(m_Lock);
  for (auto& line : lines) m_LogLinesPoolThreadSafe.ReturnToPool(std::move(line));
}

void LogConsoleUI::Store(Logs::Cat category, Logs::Level level, std::string_view text) {
  LogLineAttribute& line = Append(m_LogLines, m_LogLinesPool);
  line.Category = category;
  line.Type = level;
  line.Color = ColourOf(level);
  char frame[24];
  line.m_Line.assign(FormatTo(frame, "[{0}]", GetWorld().GetTime().Frame())).append(text);
  CheckUI();
}

void LogConsoleUI::ClearLog() {
  for (std::unique_ptr<LogLineAttribute>& line : m_LogLines) m_LogLinesPool.ReturnToPool(std::move(line));
  m_LogLines.clear();
  ScrollTo(0);
}

std::vector<std::string> LogConsoleUI::GetLogs(size_t count) const {
  std::vector<std::string> texts;
  for (const auto& line : std::span(m_LogLines).last(std::min(count, m_LogLines.size()))) texts.push_back(line->m_Line);
  return texts;
}

// Buttons

void LogConsoleUI::SetFontSize(int32_t size) {
  m_FontSize = std::clamp(size, MinFontSize, MaxFontSize);
  RefillAllText();
}

void LogConsoleUI::ScrollTo(int32_t topLine) {
  m_TopLine = std::max(topLine, 0);
  RefillAllText();
}

void LogConsoleUI::ButtonPageDown() {
  if (m_TopLine < Overflow()) ScrollTo(m_TopLine + Slots());
}
void LogConsoleUI::ButtonUpOneLine() {
  if (m_TopLine > 0) MoveSlotsByOne(-1);
}
void LogConsoleUI::ButtonDownOneLine() {
  if (m_TopLine < Overflow()) MoveSlotsByOne(1);
}

/// Moves the slot that leaves the view to the opposite end, so that only one text has to change.
void LogConsoleUI::MoveSlotsByOne(int32_t step) {
  if (m_LogLineUI.empty()) return;
  std::rotate(m_LogLineUI.begin(), step > 0 ? m_LogLineUI.begin() + 1 : m_LogLineUI.end() - 1, m_LogLineUI.end());
  const size_t moved = step > 0 ? m_LogLineUI.size() - 1 : 0;
  m_LogLineUI[moved]->GetNode().SetSiblingIndex(moved);
  m_TopLine += step;
  FillSlot(moved);
  FixScrollBar();
}

void LogConsoleUI::OnSelectLog(const LogConsoleUILine& line) { m_SelectedText->SetText(line.GetText()); }
void LogConsoleUI::ButtonCopySelected() { GetWorld().Get<Device>()->SetClipboard(m_SelectedText->Text()); }

void LogConsoleUI::ButtonDumpInTextFile() {
  std::string text;
  for (const auto& line : m_LogLines) text.append(line->m_Line) += '\n';
  const Files& files = *GetWorld().Get<Files>();
  const Files::Result result = files.WriteAtomically(DumpFile, text);
  if (!result) throw std::runtime_error(Format("{0} can't be written: {1}", DumpFile, result.m_error));
  GetWorld().Get<Device>()->ShowFolder(std::filesystem::path(files.PathOf(DumpFile)).parent_path());
}

// Displayed lines and scroll bar

void LogConsoleUI::CheckUI() {
  m_TopLine < Overflow() ? FixScrollBar() : RefillAllText();
  FillTopbar();
}

void LogConsoleUI::FillSlot(size_t slot) {
  const size_t index = size_t(m_TopLine) + slot;
  if (index >= m_LogLines.size()) return m_LogLineUI[slot]->SetText({}, {0, 0, 0}, m_FontSize);
  m_LogLineUI[slot]->SetText(m_LogLines[index]->m_Line, m_LogLines[index]->Color, m_FontSize);
}

void LogConsoleUI::RefillAllText() {
  for (size_t slot = 0; slot < m_LogLineUI.size(); ++slot) FillSlot(slot);
  FixScrollBar();
}

// The scroll bar's position is 0 at the bottom, whereas lines are counted from the top.

void LogConsoleUI::FixScrollBar() {
  if (!m_Scrollbar) return;
  const bool overflows = Overflow() > 0;
  m_isFixingScrollBar = true;
  m_Scrollbar->SetVisibleFraction(overflows ? 1 / std::ceil(float(m_LogLines.size()) / float(Slots())) : 1);
  m_Scrollbar->SetPosition(overflows ? 1 - float(m_TopLine) / float(Overflow()) : 1);
  m_isFixingScrollBar = false;
}

void LogConsoleUI::OnScrollbar(float position) {
  if (!m_isFixingScrollBar && Overflow() > 0) ScrollTo(int32_t(std::nearbyint((1 - position) * float(Overflow()))));
}

void LogConsoleUI::FillTopbar() {
  if (!m_Count) return;
  const auto add = [this](std::string_view name, int number) {
    SBExtension::AppendNumber(m_CountContent.append(name), number);
  };
  const Ref<Main>& main = Main::Instance;
  m_CountContent = "Build:";
  if (Boot::Instance) m_CountContent += Boot::Instance->VersionStampData().BuildVersion();
  if (main && !main->ServerBuildVersion().empty()) m_CountContent.append(", Server:") += main->ServerBuildVersion();
  add(", Port:", ZanterNetworkManager::PortId());
  if (main && main->IsInitialized()) add(", SPort:", main->NetworkManager().m_serverPort);
  add(", pID:", getpid());
  add(", LogCount:", int(m_LogLines.size()));
  m_Count->SetText(m_CountContent);
}

}  // namespace Zanter
