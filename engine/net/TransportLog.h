#pragma once
#include "engine/event/ThreadEvent.h"

#include <string>

namespace Engine {

/// Log lines of all transports, raised on any thread. Without listeners, they go to the engine's log.
inline ThreadEvent<LogKind, const std::string&> g_transportLog;
/// The steps of each handshake, for debugging. Without listeners, they are dropped.
inline ThreadEvent<const std::string&> g_transportVerbose;

}  // namespace Engine
