#pragma once
#include "base/binding/SuperType.h"
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"
#include "engine/type/Value.h"

#include <any>
#include <variant>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// A value on its way between a data manager and a binder. It owns nothing, so passing it allocates nothing. A text is
/// a string view; a view without data is a null text, which isn't the same as an empty one. Enumerators are passed as
/// numbers, and types that have no alternative of their own as `std::any`.
using BoundValue = std::variant<std::monostate, bool, int32_t, int64_t, float, double, Colour, Vec2, std::string_view,
                                Ref<Object>, const std::any*>;

/// Stores what a member returned by value, while a BoundValue refers to it.
struct ResultBuffer {
  std::string m_text;
  std::any m_other;
};

template <class T>
concept BoundReference = std::is_class_v<Engine::Detail::TargetOf<T>>;
template <class T, class... A>
concept OneOf = (std::same_as<T, A> || ...);
template <class T>
concept BoundAsItIs = OneOf<T, bool, int32_t, int64_t, float, double, Colour, Vec2, std::string_view>;

/// The value that a binding shows when it can't be read.
template <class T> T DefaultOf() {
  if constexpr (std::same_as<T, Colour>) return Colour::Transparent;
  return T();
}

template <class T> BoundValue Box(T value, ResultBuffer& buffer) {
  if constexpr (BoundAsItIs<T>) {
    return value;
  } else if constexpr (std::is_enum_v<T>) {
    return int32_t(value);
  } else if constexpr (std::same_as<T, std::string>) {
    return std::string_view(buffer.m_text = std::move(value));
  } else if constexpr (BoundReference<T>) {
    return Ref<Object>(value ? &*value : nullptr);
  } else if constexpr (std::same_as<T, LMVoid>) {
    return {};
  } else {
    return &(buffer.m_other = std::move(value));
  }
}

/// Returns the default value if `value` is empty or has another type.
template <class T> T Unbox(const BoundValue& value) {
  if constexpr (BoundAsItIs<T>) {
    const T* held = std::get_if<T>(&value);
    return held ? *held : DefaultOf<T>();
  } else if constexpr (std::is_enum_v<T>) {
    return T(Unbox<int32_t>(value));
  } else if constexpr (std::same_as<T, std::string>) {
    return T(Unbox<std::string_view>(value));
  } else if constexpr (BoundReference<T>) {
    const auto* object = std::get_if<Ref<Object>>(&value);
    return dynamic_cast<Engine::Detail::TargetOf<T>*>(object ? object->Get() : nullptr);
  } else {
    const auto* other = std::get_if<const std::any*>(&value);
    const T* held = other ? std::any_cast<T>(*other) : nullptr;
    return held ? *held : T();
  }
}

/// True for an empty value, a null text, and an object that is null or destroyed.
inline bool IsNull(const BoundValue& value) {
  if (const auto* text = std::get_if<std::string_view>(&value)) return !text->data();
  if (const auto* object = std::get_if<Ref<Object>>(&value)) return !*object;
  return std::holds_alternative<std::monostate>(value);
}

}  // namespace Velk::Corvale::Loomark
