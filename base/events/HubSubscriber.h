#pragma once
#include <atomic>
#include <cassert>
#include <memory>

namespace Zanter {

/// Tracks whether a hub event is being fired. Only development builds keep count.
class HubFiring {
public:
#ifdef NDEBUG
  struct Scope {
    explicit Scope(HubFiring&) {}
  };
#else
  class Scope {
  public:
    explicit Scope(HubFiring& firing) : m_firing(firing) { ++firing.m_depth; }
    ~Scope() {
      if (--m_firing.m_depth == 0) m_firing.m_token = nullptr;
    }

  private:
    HubFiring& m_firing;
  };

private:
  friend class HubSubscriber;
  std::atomic<int> m_depth = 0;
  // Identifies the current Fire to listeners that unsubscribe during it, so that their destruction can be checked. Null
  // otherwise.
  std::shared_ptr<const char> m_token;
#endif
};

/// Base of plain objects that listen to the hub. They must unsubscribe before they are destroyed, and a handler must
/// not destroy a listener that the same Fire may still call. Development builds assert both.
class HubSubscriber {
#ifdef NDEBUG
public:
  void OnSubscribed() {}
  void OnUnsubscribed(HubFiring&) {}
#else
public:
  HubSubscriber() = default;
  HubSubscriber(const HubSubscriber&) {}
  // NOLINTNEXTLINE(bugprone-unhandled-self-assignment): copies nothing
  HubSubscriber& operator=(const HubSubscriber&) { return *this; }
  ~HubSubscriber() {
    assert(m_subscriptions == 0 && "a listener of the hub has ended without unsubscribing");
    assert(m_unsubscribedDuring.expired() && "a listener of the hub was ended by a firing that may still call it");
  }

  void OnSubscribed() { ++m_subscriptions; }
  void OnUnsubscribed(HubFiring& firing) {
    --m_subscriptions;
    if (firing.m_depth == 0) return;
    if (!firing.m_token) firing.m_token = std::make_shared<char>();
    m_unsubscribedDuring = firing.m_token;
  }

private:
  std::atomic<int> m_subscriptions = 0;
  std::weak_ptr<const char> m_unsubscribedDuring;
#endif
};

}  // namespace Zanter
