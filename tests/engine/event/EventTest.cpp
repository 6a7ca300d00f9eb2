#include "engine/event/Event.h"

#include <gtest/gtest.h>

#include <string>
#include <thread>

using namespace Engine;

namespace {

struct Padding {
  virtual ~Padding() = default;
  int m_pad[3] = {};
};
struct Listener : Padding, Object {
  std::string* m_trace = nullptr;
  char m_name = '?';
  void OnEvent(int n) { *m_trace += std::string(1, m_name) + std::to_string(n) + " "; }
};

struct EventTest : testing::Test {
  std::string m_trace;
  Event<int> m_event;
};

TEST_F(EventTest, ListenersRunInOrderAndRemoveTakesTheLast) {
  Listener a, b;
  a.m_trace = b.m_trace = &m_trace;
  a.m_name = 'a';
  b.m_name = 'b';
  m_event.Add(Bind<&Listener::OnEvent>(&a));
  m_event.Add(Bind<&Listener::OnEvent>(&b));
  m_event.Add(Bind<&Listener::OnEvent>(&a));
  m_event.Raise(1);
  m_event.Remove(Bind<&Listener::OnEvent>(&a));
  m_event.Raise(2);
  m_event.RemoveAllOf(static_cast<Object*>(&a));
  m_event.Raise(3);
  EXPECT_EQ(m_trace, "a1 b1 a1 a2 b2 b3 ");
}

TEST_F(EventTest, ChangesDuringRaiseApplyToTheNext) {
  Event<int>* event = &m_event;
  int added = 0, removed = 0;
  auto late = Bind(&added, [&](int) { ++added; });
  auto other = Bind(&removed, [&](int) { ++removed; });
  m_event.Add(Bind(event, [&](int) {
    event->Add(late);
    event->Remove(other);
  }));
  m_event.Add(other);
  m_event.Raise(0);
  EXPECT_EQ(std::pair(added, removed), std::pair(0, 1));
  m_event.Raise(0);
  EXPECT_EQ(std::pair(added, removed), std::pair(1, 1));
}

TEST_F(EventTest, SkipsDestroyedListenersAndSurvivesExceptions) {
  auto a = std::make_unique<Listener>();
  a->m_trace = &m_trace;
  m_event.Add(Bind<&Listener::OnEvent>(a.get()));
  int received = 0;
  m_event.Add(Bind(&received, [](int) { throw std::runtime_error("expected by this test"); }));
  m_event.Add(Bind(&received, [&](int n) { received += n; }));
  a.reset();
  m_event.Raise(5);
  EXPECT_EQ(received, 5);
  EXPECT_THROW(m_event.RaiseThrough(5), std::runtime_error);
  EXPECT_EQ(received, 5);
}

TEST_F(EventTest, ListenerMayDestroyTheEvent) {
  auto event = std::make_unique<Event<>>();
  int calls = 0;
  event->Add(Bind(&calls, [&] { event.reset(); }));
  event->Add(Bind(&calls, [&] { ++calls; }));
  event->Raise();
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(event);
}

TEST_F(EventTest, ThreadsMayChangeListenersDuringRaise) {
  int received = 0;
  auto churn = [&](int* owner) {
    for (int i = 0; i < 200; ++i) {
      auto call = Bind(owner, [](int) {});
      m_event.Add(call);
      if (i % 2) m_event.Remove(call);
    }
  };
  int a = 0, b = 0;
  m_event.Add(Bind(&received, [&](int) { ++received; }));
  {
    std::jthread first(churn, &a), second(churn, &b);
    for (int i = 0; i < 1000; ++i) m_event.Raise(i);
  }
  EXPECT_EQ(received, 1000);
  EXPECT_EQ(m_event.Count(), 201u);
}

}  // namespace
