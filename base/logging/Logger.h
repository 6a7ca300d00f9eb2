#pragma once
#include <string>
#include <string_view>
#include <typeinfo>

namespace Velk::Corvale::Utils {

/// The logger of the framework libraries. Each class has one, which puts the class's full name before the text. The
/// lines go to the engine's log, and from there to the client's log in the category ENGINE.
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
