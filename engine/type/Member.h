#pragma once
#include "engine/type/Attributes.h"
#include "engine/type/Value.h"

#include <span>

namespace Engine {

namespace Detail {
template <class F> struct WithObject;
template <class R, class... A> struct WithObject<R(A...)> { using Type = R(void* object, A...); };
}  // namespace Detail

/// Something that data binding may read, or that files may call.
struct Member {
  /// A function of any type, as Schema stores it.
  struct Function {
    const std::type_info* m_signature;
    void (*m_typed)();                                        // really R (*)(void* object, A...)
    Value (*m_simple)(void* object, const Value* arguments);  // none when an argument is no simple value
    size_t m_arguments;
  };

  std::string m_name;
  Function m_function;
  ptrdiff_t m_offset = 0;  // of the class that lists it, in the whole object
  Attributes m_attributes;

  void* In(void* object) const { return static_cast<char*>(object) + m_offset; }

  /// The plain function behind a member of that signature, else none: `As<std::string(int)>()(member.In(object), 2)`.
  /// What the class passes as `const T&` counts as T.
  template <class F> auto As() const {
    using Typed = typename Detail::WithObject<F>::Type;
    return *m_function.m_signature == typeid(F) ? reinterpret_cast<Typed*>(m_function.m_typed) : nullptr;
  }

  /// Calls it with simple values. Missing ones are none, and so is a result that is no simple value.
  Value Call(void* object, std::span<const Value> arguments = {}) const;
};

}  // namespace Engine
