#include "engine/input/InputScript.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace Engine {
namespace {

constexpr int ScriptedPad = 1000;  // higher than the numbers of real gamepads
constexpr int TouchingFinger = 1000;
constexpr Vec2 Shake{0.002f, 0};  // movement of a finger during a tap, as a fraction of the screen

template <class T> T Read(std::istream& line, const char* what) {
  T value{};
  if (!(line >> value)) throw std::runtime_error(std::string("expected ") + what);
  return value;
}

Vec2 ReadPosition(std::istream& line) {
  const auto x = Read<float>(line, "a position, such as 0.5 0.25");
  return {x, Read<float>(line, "the second number of the position")};
}

/// Reads a word and returns its value. Throws an exception if the word isn't in the list.
template <class T> T Choose(std::istream& line, std::initializer_list<std::pair<const char*, T>> choices) {
  std::string expected;
  for (const auto& [word, value] : choices) expected += (expected.empty() ? "" : ", ") + std::string(word);
  const auto found = Read<std::string>(line, expected.c_str());
  for (const auto& [word, value] : choices) {
    if (found == word) return value;
  }
  throw std::runtime_error("expected " + expected + " instead of " + found);
}

void ReadFinger(std::istream& line, InputEvent& event) {
  event.m_device = Read<int>(line, "a finger's number");
  event.m_kind = Choose<InputKind>(
      line, {{"down", InputKind::FingerDown}, {"at", InputKind::FingerMove}, {"up", InputKind::FingerUp}});
  if (event.m_kind != InputKind::FingerUp) event.m_position = ReadPosition(line);
}

float ToNumber(const std::string& word) {
  std::istringstream in(word);
  const auto number = Read<float>(in, "down, up, tap or a number");
  if (!in.eof()) throw std::runtime_error(word + " isn't a number");
  return number;
}

void Press(Vec2 position, bool withFinger, double now, std::vector<InputEvent>& to) {
  if (withFinger) {
    for (const InputKind kind : {InputKind::FingerDown, InputKind::FingerMove, InputKind::FingerUp}) {
      const Vec2 at = kind == InputKind::FingerDown ? position : position + Shake;
      to.push_back({.m_time = now, .m_kind = kind, .m_device = TouchingFinger, .m_position = at});
    }
    return;
  }
  to.push_back({.m_time = now, .m_kind = InputKind::Point, .m_position = position});
  for (const float value : {1.f, 0.f}) to.push_back({.m_time = now, .m_element = Element::MouseLeft, .m_value = value});
}

}  // namespace

InputScript::InputScript(std::string_view text) {
  std::istringstream in{std::string(text)};
  int number = 0;
  try {
    for (std::string line; std::getline(in, line);) {
      ++number;
      std::istringstream words(line.substr(0, line.find('#')));
      if ((words >> std::ws).eof()) continue;
      ReadLine(words);
      if (!(words >> std::ws).eof()) throw std::runtime_error("unexpected text at the end of the line");
    }
  } catch (const std::exception& e) {
    m_error = "line " + std::to_string(number) + ": " + e.what();
    m_events.clear();
    m_commands.clear();
  }
}

double InputScript::ReadTime(std::istream& line) {
  const bool isRelative = line.peek() == '+' && line.get();
  const double seconds = isRelative && std::isspace(line.peek()) ? 0.1 : Read<double>(line, "a time in seconds");
  const double time = isRelative ? m_lastTime + seconds : seconds;
  if (time < m_lastTime) throw std::runtime_error("the time is before that of the previous line");
  return m_lastTime = time;
}

bool InputScript::ReadCommand(const std::string& word, std::istream& line) {
  // In the order of Command::Kind.
  constexpr std::string_view words[] = {"wait", "see", "click", "touch", "picture", "quit"};
  const auto found = std::ranges::find(words, word);
  if (found == std::end(words)) return false;
  Command command{Command::Kind(found - words), "", m_lastTime, m_events.size()};
  std::getline(line >> std::ws, command.m_argument);
  command.m_argument.erase(command.m_argument.find_last_not_of(" \t\r") + 1);
  if (command.m_argument.empty() && command.m_kind != Command::Kind::Quit)
    throw std::runtime_error(word + " needs an argument");
  m_commands.push_back(command);
  return true;
}

void InputScript::ReadLine(std::istream& line) {
  InputEvent event;
  event.m_time = ReadTime(line);

  const auto what = Read<std::string>(line, "what happens");
  if (ReadCommand(what, line)) return;
  if (what == "mouse") {
    event.m_kind = InputKind::Point;
    event.m_position = ReadPosition(line);
    event.m_movement = event.m_position - std::exchange(m_mouse, event.m_position);
  } else if (what == "finger") {
    ReadFinger(line, event);
  } else if (what == "text") {
    event.m_kind = InputKind::Text;
    std::getline(line >> std::ws, event.m_text);
  } else if (what == "focus") {
    event.m_kind = Choose<InputKind>(line, {{"lost", InputKind::FocusLost}, {"gained", InputKind::FocusGained}});
  } else if (what == "pad") {
    event.m_device = ScriptedPad;
    event.m_kind = Choose<InputKind>(line, {{"unplugged", InputKind::PadRemoved}});
    m_hasPad = false;
  } else {
    return ReadElement(what, line, event);
  }
  m_events.push_back(event);
}

/// Reads the rest of a line that begins with a key, button or axis.
void InputScript::ReadElement(const std::string& name, std::istream& line, InputEvent event) {
  const auto element = FromName<Element>(name);
  if (!element || *element == Element::None) throw std::runtime_error("there is no element called " + name);
  if (KindOf(*element) == ControllerKind::Joystick) {
    event.m_device = ScriptedPad;
    if (!m_hasPad) AddPad(event);
  }
  event.m_element = *element;

  const auto value = Read<std::string>(line, "down, up, tap or a number");
  const bool isTap = value == "tap";
  event.m_value = value == "down" || isTap ? 1 : value == "up" ? 0 : ToNumber(value);
  m_events.push_back(event);
  if (!isTap) return;
  event.m_value = 0;
  m_events.push_back(event);
}

void InputScript::AddPad(InputEvent event) {
  event.m_kind = InputKind::PadAdded;
  event.m_text = "Scripted pad";
  m_events.push_back(event);
  m_hasPad = true;
}

void InputScript::PlayEvents(size_t end, double now, std::vector<InputEvent>& to) {
  for (; m_next < end && m_begin + m_events[m_next].m_time <= now; ++m_next) {
    to.push_back(m_events[m_next]);
    to.back().m_time += m_begin;
  }
}

bool InputScript::Play(const Command& command, double now, std::vector<InputEvent>& to) {
  using enum Command::Kind;
  m_problem = "it isn't visible";
  switch (command.m_kind) {
    case Wait: return m_view && m_view->ShowsElement(command.m_argument);
    case See: return m_view && m_view->ShowsText(command.m_argument);
    case Picture: m_savePicture(command.m_argument); return true;
    case Quit: m_quit(""); return true;
    case Click:
    case Touch: break;
  }
  const std::optional<Vec2> position = m_view ? m_view->PositionOf(command.m_argument, m_problem) : std::nullopt;
  if (position) Press(*position, command.m_kind == Touch, now, to);
  return position.has_value();
}

void InputScript::Poll(double now, std::vector<InputEvent>& to) {
  if (m_begin < 0) m_begin = now;
  if (m_nextCommand == m_commands.size()) return PlayEvents(m_events.size(), now, to);
  const Command& command = m_commands[m_nextCommand];
  PlayEvents(command.m_eventsBefore, now, to);
  const double late = now - (m_begin + command.m_time);
  if (late < 0) return;
  m_begin += late;
  m_waited += late;
  if (Play(command, now, to)) {
    ++m_nextCommand;
    m_waited = 0;
  } else if (m_waited > MaxWait) {
    m_quit("timed out waiting for " + command.m_argument + ": " + m_problem);
    m_next = m_events.size();
    m_nextCommand = m_commands.size();
  }
}

}  // namespace Engine
