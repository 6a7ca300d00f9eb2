#pragma once
#include "base/logging/Logs.h"

#include <string>

/// Collects the lines that the client logs during its lifetime. They look like "GS     - text".
class LogCapture {
public:
  LogCapture() { Zanter::Logs::OnLogMessage.Add(m_listener); }
  LogCapture(const LogCapture&) = delete;
  ~LogCapture() { Zanter::Logs::OnLogMessage.Remove(m_listener); }

  const std::string& Lines() const { return m_lines; }
  const std::vector<std::string>& Errors() const { return m_errors; }

private:
  void Add(Zanter::Logs::Cat, Zanter::Logs::Level level, const std::string& line, bool) {
    m_lines += line + "\n";
    if (level == Zanter::Logs::Level::ERROR) m_errors.push_back(line);
  }

  std::string m_lines;
  std::vector<std::string> m_errors;
  decltype(Zanter::Logs::OnLogMessage)::Listener m_listener = Engine::Bind<&LogCapture::Add>(this);
};
