#pragma once
#include <string>
#include <string_view>
#include <typeinfo>

namespace Velk::Corvale::Utils {

/// How the framework libraries log: one logger for each class, which puts the class's full name in front. Its lines go
/// to the engine's log, and from there into the client's, as ENGINE.
class Logger {
public:
  explicit Logger(const std::type_info& type);
  virtual ~Logger() = default;

  virtual void Info(std::string_view text) const;
  virtual void Warn(std::string_view text) const;
  virtual void Error(std::string_view text) const;

private:
  std::string m_type;
};

}  // namespace Velk::Corvale::Utils
