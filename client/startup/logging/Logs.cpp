#include "client/startup/logging/Logs.h"

#include "engine/log/Log.h"
#include "engine/type/Enum.h"

namespace Zanter {

constinit Logs::Level Logs::s_levels[] = {
    Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING,
    Level::WARNING, Level::WARNING, Level::INFO,    Level::WARNING, Level::WARNING, Level::WARNING,
    Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING,
    Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING,
    Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING, Level::WARNING};

void Logs::InternalLog(Cat category, Level level, std::string_view format, std::span<const FormatArgument> arguments) {
  const std::string text = arguments.empty() ? std::string(format) : FormatAll(format, arguments);
  const LogKind kind = level == Level::ERROR     ? LogKind::Error
                       : level == Level::WARNING ? LogKind::Warning
                                                 : LogKind::Message;
  Engine::Log(kind, Format("{0,-6} - {1}", category, text));
}

}  // namespace Zanter
