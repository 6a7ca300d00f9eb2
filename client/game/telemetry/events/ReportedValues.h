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

/// Looks up what several events report. Texts are empty for what isn't known.
class ReportedValues {
public:
  explicit ReportedValues(const OnlineManager& online) : m_online(online) {}

  const OnlineManager& Online() const { return m_online; }
  /// Whether Main runs, with all its managers.
  bool IsClientWhole() const;
  /// One of these managers, or the match: null when there is none.
  template <class T> const T* Find() const { return m_online.Surroundings().m_world.Get<T>(); }
  /// One that is there, as all managers are while the client is whole.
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
