#pragma once
#include "engine/type/Attributes.h"
#include "engine/type/Value.h"

#include <span>

namespace Engine {

namespace Detail {
template <class F> struct WithObject;
template <class R, class... A> struct WithObject<R(A...)> { using Type = R(void* object, A...); };
}  // namespace Detail

/// A function or field that data binding can read, or that content files can call.
struct Member {
  /// A function of any type, as Schema stores it.
  struct Function {
    const std::type_info* m_signature;
    void (*m_typed)();                                        // really R (*)(void* object, A...)
    Value (*m_simple)(void* object, const Value* arguments);  // null if a Value can't hold one of the arguments
    size_t m_arguments;
  };

  std::string m_name;
  Function m_function;
  ptrdiff_t m_offset = 0;  // offset of the class that lists the member, in the complete object
  Attributes m_attributes;

  void* In(void* object) const { return static_cast<char*>(object) + m_offset; }

  /// Returns the function if it has that signature, else null: `As<std::string(int)>()(member.In(object), 2)`.
  /// Parameters of type `const T&` count as T.
  template <class F> auto As() const {
    using Typed = typename Detail::WithObject<F>::Type;
    return *m_function.m_signature == typeid(F) ? reinterpret_cast<Typed*>(m_function.m_typed) : nullptr;
  }

  /// Calls the function. Missing arguments are passed as null values. Returns a null value if a Value can't hold the
  /// result. If it can't hold one of the arguments, the function isn't called.
  Value Call(void* object, std::span<const Value> arguments = {}) const;
};

}  // namespace Engine
