#pragma once
#include "engine/type/Member.h"

#include <utility>

namespace Engine::Detail {

/// Treats `const T&` as T, so that callers needn't know how a member was declared.
template <class T> struct ByValueIf { using Type = T; };
template <class T> struct ByValueIf<const T> { using Type = T; };
template <class T> struct ByValueIf<const T&> { using Type = T; };
template <class T> struct ByValueIf<T&&> { using Type = T; };
template <class T> using ByValue = typename ByValueIf<T>::Type;

/// A member of T as two plain functions: one with its own types, and one whose arguments and result are Values.
template <class T, auto M, class R, class... A> struct MemberFunction {
  static constexpr bool s_isSimple = (Simple<A> && ...);

  static R Typed(void* object, A... arguments) {
    if constexpr (std::is_member_object_pointer_v<decltype(M)>) {
      return static_cast<T*>(object)->*M;
    } else {
      return (static_cast<T*>(object)->*M)(std::forward<A>(arguments)...);
    }
  }
  static Value Simply(void* object, const Value* arguments) {
    return [&]<size_t... I>(std::index_sequence<I...>) {
      if constexpr (std::is_void_v<R>) {
        Typed(object, arguments[I].template As<A>()...);
        return Value();
      } else {
        return Value::From(Typed(object, arguments[I].template As<A>()...));
      }
    }
    (std::index_sequence_for<A...>());
  }
  static Member::Function Make() {
    Value (*simply)(void*, const Value*) = nullptr;
    if constexpr (s_isSimple) simply = &Simply;
    return {&typeid(R(A...)), reinterpret_cast<void (*)()>(&Typed), simply, sizeof...(A)};
  }
};

template <class T, auto M, class C, class R, class... A>
MemberFunction<T, M, ByValue<R>, ByValue<A>...> FunctionOf(R (C::*)(A...));
template <class T, auto M, class C, class R, class... A>
MemberFunction<T, M, ByValue<R>, ByValue<A>...> FunctionOf(R (C::*)(A...) const);
template <class T, auto M, class C, class F>
requires std::is_object_v<F> MemberFunction<T, M, ByValue<F>> FunctionOf(F C::*);

}  // namespace Engine::Detail
