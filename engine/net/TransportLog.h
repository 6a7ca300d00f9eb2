#pragma once
#include "engine/event/ThreadEvent.h"

#include <string>

namespace Engine {

/// What transports have to say, on whatever thread. While nobody listens, it goes to the engine's log.
inline ThreadEvent<LogKind, const std::string&> g_transportLog;
/// The steps of each handshake, for who follows them. Nobody else hears of these.
inline ThreadEvent<const std::string&> g_transportVerbose;

}  // namespace Engine
