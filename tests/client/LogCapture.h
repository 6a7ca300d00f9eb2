#pragma once
#include "client/startup/logging/Logs.h"

#include <string>

/// Collects what the client logs while it lives: lines like "GS     - text".
class LogCapture {
public:
  LogCapture() { Zanter::Logs::OnLogMessage.Add(m_listener); }
  LogCapture(const LogCapture&) = delete;
  ~LogCapture() { Zanter::Logs::OnLogMessage.Remove(m_listener); }

  const std::string& Lines() const { return m_lines; }

private:
  void Add(Zanter::Logs::Cat, Zanter::Logs::Level, const std::string& line, bool) { m_lines += line + "\n"; }

  std::string m_lines;
  decltype(Zanter::Logs::OnLogMessage)::Listener m_listener = Engine::Bind<&LogCapture::Add>(this);
};
