#include "engine/input/InputScript.h"

#include <sstream>
#include <stdexcept>

namespace Engine {
namespace {

constexpr int ScriptedPad = 1000;  // no real pad comes so far

template <class T> T Read(std::istream& line, const char* what) {
  T value{};
  if (!(line >> value)) throw std::runtime_error(std::string("expected ") + what);
  return value;
}

Vec2 ReadPlace(std::istream& line) {
  const auto x = Read<float>(line, "a place, such as 0.5 0.25");
  return {x, Read<float>(line, "the second number of the place")};
}

/// Picks what a word stands for.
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
  if (event.m_kind != InputKind::FingerUp) event.m_position = ReadPlace(line);
}

float ToNumber(const std::string& word) {
  std::istringstream in(word);
  const auto number = Read<float>(in, "down, up, tap or a number");
  if (!in.eof()) throw std::runtime_error(word + " is no number");
  return number;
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
      if (!(words >> std::ws).eof()) throw std::runtime_error("there is more than needed");
    }
  } catch (const std::exception& e) {
    m_error = "line " + std::to_string(number) + ": " + e.what();
    m_events.clear();
  }
}

void InputScript::ReadLine(std::istream& line) {
  InputEvent event;
  event.m_time = Read<double>(line, "a time in seconds");
  if (!m_events.empty() && event.m_time < m_events.back().m_time) throw std::runtime_error("the time goes back");

  const auto what = Read<std::string>(line, "what happens");
  if (what == "mouse") {
    event.m_kind = InputKind::Point;
    event.m_position = ReadPlace(line);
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

/// The rest of a line that begins with a key, button or axis.
void InputScript::ReadElement(const std::string& name, std::istream& line, InputEvent event) {
  const auto element = FromName<Element>(name);
  if (!element || *element == Element::None) throw std::runtime_error("nothing is called " + name);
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

void InputScript::Poll(double now, std::vector<InputEvent>& to) {
  if (m_begin < 0) m_begin = now;
  for (; m_next < m_events.size() && m_begin + m_events[m_next].m_time <= now; ++m_next) {
    to.push_back(m_events[m_next]);
    to.back().m_time += m_begin;
  }
}

}  // namespace Engine
