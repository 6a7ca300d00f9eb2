#pragma once
#include <functional>
#include <utility>
#include <vector>

namespace Zanter {

/// Hub subscriptions that unsubscribe together: with Clear, or when this object is destroyed. A ZanterBehaviour has its
/// own; any other listener keeps one as a member:
///
///     m_hub.Add<&PlayerStatsTracker::OnMatchEnded>(EventsContainer::Gameplay::MatchEnded, this);
class HubSubscriptions {
public:
  HubSubscriptions() = default;
  HubSubscriptions(const HubSubscriptions&) = delete;
  HubSubscriptions& operator=(const HubSubscriptions&) = delete;
  ~HubSubscriptions() { Clear(); }

  template <auto Method, class HubEventType, class T> void Add(HubEventType& event, T* listener) {
    event.template Subscribe<Method>(listener);
    m_unsubscribers.push_back([&event, listener] { event.template Unsubscribe<Method>(listener); });
  }
  void Clear() {
    for (const auto& unsubscribe : std::exchange(m_unsubscribers, {})) unsubscribe();
  }

private:
  std::vector<std::function<void()>> m_unsubscribers;
};

}  // namespace Zanter
