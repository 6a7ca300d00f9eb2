#pragma once
#include "client/game/online/core/OnlineManager.h"
#include "client/game/telemetry/analytics/AnalyticsCore.h"
#include "engine/world/World.h"

namespace Zanter {

namespace Reported {
inline std::string OrUnknown(std::string_view text) { return std::string(text.empty() ? "?" : text); }
inline Velk::Corvale::AnalyticsCore::Payload::Value OrNull(std::string_view text) {
  if (text.empty()) return {};
  return std::string(text);
}
}  // namespace Reported

/// Looks up values that several events report. Strings are empty if the value isn't known.
class ReportedValues {
public:
  explicit ReportedValues(const OnlineManager& online) : m_online(online) {}

  const OnlineManager& Online() const { return m_online; }
  /// Returns whether Main exists with all its managers.
  bool HasAllManagers() const;
  /// Returns a manager of Main, or the match. Null if it doesn't exist.
  template <class T> const T* Find() const { return m_online.Context().m_world.Get<T>(); }
  /// Returns a manager that must exist, which is the case for all managers while HasAllManagers returns true.
  template <class T> const T& Get() const { return *Find<T>(); }

  std::string ConnectionType() const;
  std::string DataCenter() const;
  std::string_view Playlist() const;
  std::string_view MatchmakingId() const;
  std::string_view MatchId() const;

private:
  const OnlineManager& m_online;
};

}  // namespace Zanter
