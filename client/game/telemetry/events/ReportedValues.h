#pragma once
#include "client/game/telemetry/analytics/AnalyticsCore.h"

/// What several events tell. Texts are empty for what isn't known.
namespace Zanter::Reported {

using Value = Velk::Corvale::AnalyticsCore::Payload::Value;

inline std::string OrUnknown(std::string_view text) { return std::string(text.empty() ? "?" : text); }
inline Value OrNull(std::string_view text) { return text.empty() ? Value() : Value(std::string(text)); }

/// Whether there are Boot, its online manager, and Main with its managers.
bool IsClientWhole();
std::string ConnectionType();
std::string DataCenter();
std::string_view Playlist();
std::string_view MatchmakingId();
std::string_view MatchId();

}  // namespace Zanter::Reported
