#include "base/logging/TransportLogBridge.h"

#include "base/logging/Logs.h"
#include "engine/net/TransportLog.h"

namespace Zanter {

void TransportLogBridge::Initialize() {
  static const auto listener = [](LogKind kind, const std::string& text) {
    const auto level = kind == LogKind::Message   ? Logs::Level::INFO
                       : kind == LogKind::Warning ? Logs::Level::WARNING
                                                  : Logs::Level::ERROR;
    Logs::Log(Logs::Cat::TRANSPORTNETWORKING, level, text);
  };
  g_transportLog.Remove(+listener);
  g_transportLog.Add(+listener);  // removed before, so that repeated calls don't add it twice
  static const auto verbose = [](const std::string& text) { Logs::LogVerbose(Logs::Cat::TRANSPORTNETWORKING, text); };
  g_transportVerbose.Remove(+verbose);
  g_transportVerbose.Add(+verbose);
}

}  // namespace Zanter
