#pragma once
#include "engine/object/Object.h"

#include <memory>
#include <utility>

namespace Engine {

/// The part of a Callback that doesn't depend on its signature, so that copying, comparing and listing callbacks needs
/// no templates.
class CallbackBase {
public:
  /// False for an empty callback, and when the scene object that it belongs to has been destroyed.
  explicit operator bool() const { return m_function && g_generations[m_slot] == m_generation; }

  /// The object that the callback belongs to. Null for a plain function.
  const void* Target() const { return m_owner; }

  /// Equal when object and function are equal. A copy of a callback to a lambda equals the original.
  friend bool operator==(const CallbackBase& a, const CallbackBase& b) {
    return a.m_target == b.m_target && a.m_function == b.m_function && a.m_generation == b.m_generation;
  }

  /// The address of the complete object that `base` is a part of, so that the owner is the same for each of its bases.
  template <class T> static const void* MostDerived(const T* base) {
    if constexpr (std::is_polymorphic_v<T>) {
      return dynamic_cast<const void*>(base);
    } else {
      return base;
    }
  }

protected:
  template <class T> void BelongTo(T* owner) {
    m_owner = MostDerived(owner);
    if constexpr (std::derived_from<T, Object>) {
      m_slot = uint32_t(owner->Id());
      m_generation = uint32_t(owner->Id() >> 32);
    }
  }

  void* m_target = nullptr;  // passed to the function: the object, or the lambda's captures
  const void* m_owner = nullptr;
  void (*m_function)() = nullptr;  // really R (*)(void* target, A...)
  // Slot and generation of a scene object. A plain object has slot 0, whose generation always matches.
  uint32_t m_slot = 0, m_generation = 0;
  std::shared_ptr<void> m_held;  // a lambda's captures
};

template <class F> class Callback;

/// The type of all callbacks, for methods, functions and lambdas. Calling an empty one does nothing and returns a
/// default value. Create one with Bind below.
template <class R, class... A> class Callback<R(A...)> : public CallbackBase {
public:
  Callback() = default;
  template <class F>
  requires(!std::derived_from<std::remove_cvref_t<F>, CallbackBase> && std::is_invocable_r_v<R, F&, A...>)
      Callback(F&& f) {  // NOLINT(bugprone-forwarding-reference-overload): the constraint excludes callbacks
    if constexpr (std::is_convertible_v<F, R (*)(A...)>) {  // a plain function, or a lambda without captures
      R (*plain)(A...) = f;
      m_target = reinterpret_cast<void*>(plain);
      Set([](void* t, A... a) -> R { return reinterpret_cast<R (*)(A...)>(t)(std::forward<A>(a)...); });
    } else {
      Hold(std::forward<F>(f));
    }
  }

  R operator()(A... a) const { return m_function ? Invoke(std::forward<A>(a)...) : R(); }
  /// Like operator(), but the callback must not be empty.
  R Invoke(A... a) const {
    if (g_generations[m_slot] != m_generation) [[unlikely]]
      return R();
    return reinterpret_cast<R (*)(void*, A...)>(m_function)(m_target, std::forward<A>(a)...);
  }

  template <auto M, class T> static Callback OfMethod(T* target) {
    Callback c;
    c.m_target = const_cast<std::remove_const_t<T>*>(target);
    c.BelongTo(target);
    c.Set([](void* t, A... a) -> R { return (static_cast<T*>(t)->*M)(std::forward<A>(a)...); });
    return c;
  }
  /// Calls a plain function and passes `held` to it each time.
  template <class T>
  static Callback OfFunction(T* owner, const std::shared_ptr<void>& held, R (*function)(void* held, A...)) {
    Callback c;
    c.m_held = held;
    c.m_target = c.m_held.get();
    c.Set(function);
    c.BelongTo(owner);
    return c;
  }
  template <class T, class F> static Callback OfLambda(T* owner, F&& f) {
    Callback c;
    c.Hold(std::forward<F>(f));
    c.BelongTo(owner);
    return c;
  }

private:
  template <class F> void Hold(F&& f) {
    using Held = std::remove_cvref_t<F>;
    m_held = std::make_shared<Held>(std::forward<F>(f));
    m_target = m_held.get();
    Set([](void* t, A... a) -> R { return (*static_cast<Held*>(t))(std::forward<A>(a)...); });
  }
  void Set(R (*function)(void*, A...)) { m_function = reinterpret_cast<void (*)()>(function); }
};

namespace Detail {
template <class C, class R, class... A> C* ClassOf(R (C::*)(A...));
template <class C, class R, class... A> const C* ClassOf(R (C::*)(A...) const);
template <class C, class R, class... A> Callback<R(A...)> CallbackOf(R (C::*)(A...));
template <class C, class R, class... A> Callback<R(A...)> CallbackOf(R (C::*)(A...) const);
}  // namespace Detail

/// Binds a method to an object: `Bind<&Hud::Show>(this)`. The owner is converted to the class that declares the method,
/// so callbacks made from a base class and from a derived class are equal.
template <auto M, class T> auto Bind(T* target) {
  std::remove_pointer_t<decltype(Detail::ClassOf(M))>* owner = target;
  return decltype(Detail::CallbackOf(M))::template OfMethod<M>(owner);
}

/// Binds a lambda to an owner. If the owner is a scene object, the lambda isn't called after the owner was destroyed.
/// Event::RemoveAllOf removes it together with the owner's other listeners.
template <class T, class F> auto Bind(T* owner, F f) {
  return decltype(Detail::CallbackOf(&F::operator()))::OfLambda(owner, std::move(f));
}

/// Selects one overload of a method: `Bind<Overload<int>(&T::SetKey)>(this)`.
template <class... A> struct OverloadOf {
  template <class R, class T> constexpr auto operator()(R (T::*f)(A...)) const { return f; }
  template <class R, class T> constexpr auto operator()(R (T::*f)(A...) const) const { return f; }
};
template <class... A> inline constexpr OverloadOf<A...> Overload{};

}  // namespace Engine
