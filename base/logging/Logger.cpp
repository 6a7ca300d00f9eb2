#include "base/logging/Logger.h"

#include "engine/log/Log.h"
#include "engine/text/Format.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace Velk::Corvale::Utils {

using Engine::Format;
using Engine::LogKind;

Logger::Logger(const std::type_info& type) {
  const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                    std::free);
  m_type = name ? name.get() : type.name();
}

void Logger::Info(std::string_view text) const { Log(LogKind::Message, Format("[INFO][{0}] {1}", m_type, text)); }
void Logger::Warn(std::string_view text) const { Log(LogKind::Warning, Format("[WARN][{0}] {1}", m_type, text)); }
void Logger::Error(std::string_view text) const { Log(LogKind::Error, Format("[ERR][{0}] {1}", m_type, text)); }

}  // namespace Velk::Corvale::Utils
