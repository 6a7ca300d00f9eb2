#pragma once
#include "engine/event/Event.h"
#include "engine/object/Component.h"
#include "engine/world/World.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Marks the table that answers the binders' reads. It implements the interfaces of TypedReturns.h.
class ICompiledBinder : public Object {};

/// The frame of the data binding: drives data managers and model views, after the game's own components. The events
/// are static, so anybody may listen before the controller exists. The data managers end with it.
class LoomarkController final : public Component {
public:
  static constexpr int Order = 100;
  static inline Event<> onPreUpdate, onUpdate, onPostUpdate;
  static inline Event<> onPreLateUpdate, onLateUpdate, onPostLateUpdate;

  /// The first class of the configured modules that is one. Throws when there is none, or no controller.
  static ICompiledBinder& compiledBinder();
  /// The table, seen as one of its interfaces: `CompiledBinderAs<IBoolReturn>()`. Throws when it isn't one.
  template <class I> static I& CompiledBinderAs() {
    static Ref<I> table;
    if (!table) table = &dynamic_cast<I&>(compiledBinder());
    return *table;
  }
  /// Another table, for as long as the controller lives.
  static void UseCompiledBinder(std::unique_ptr<ICompiledBinder> table);

  /// For data managers, which have no node. None without a controller.
  static World* CurrentWorld() { return s_instance ? &s_instance->GetWorld() : nullptr; }
  template <class T> static T* Module() { return s_instance ? s_instance->GetWorld().Get<T>() : nullptr; }

protected:
  void WhenWoken() override;
  void EachFrame() override;
  void EachLateFrame() override;
  void WhenDestroyed() override;

private:
  static inline Ref<LoomarkController> s_instance;
  std::unique_ptr<ICompiledBinder> m_compiledBinder;
};

struct Initalisation {
  /// Does nothing when there is a controller already.
  static void CreateLoomarkController(World& world);
};

/// Listens to one of the controller's events for as long as it lives.
class ControllerSubscription {
public:
  ControllerSubscription() = default;
  ControllerSubscription(const ControllerSubscription&) = delete;
  ~ControllerSubscription() { End(); }

  /// In place of what it listened to before.
  void Begin(Event<>& event, const Call<void()>& listener);
  void End();
  explicit operator bool() const { return m_event; }

private:
  Event<>* m_event = nullptr;
  Call<void()> m_listener;
};

}  // namespace Velk::Corvale::Loomark
