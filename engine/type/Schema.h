#pragma once
#include "engine/object/Component.h"
#include "engine/type/FieldTypeOf.h"
#include "engine/type/MemberFunction.h"
#include "engine/type/TypeInfo.h"

#include <bit>

namespace Engine {

/// Used by a class to describe its members, in its source file:
///
///     void Gate::Describe(Schema<Gate>& s) {
///       s.Fields<&Gate::m_opened, &Gate::m_hinge>();  // "opened" and "hinge" in files
///       s.Calls<&Gate::Open>();
///     }
///
/// Names are taken from the compiler. Private members and members of base classes can be listed as well.
template <class T> class Schema {
public:
  explicit Schema(TypeInfo& type) : m_type(type) {}

  /// Lists the fields that files can set. A leading `m_` is removed from their names.
  template <auto... M> Schema& Fields() {
    const TypeInfo::FieldLayout layouts[] = {LayoutOf(M)...};
    m_type.AddFields(Detail::PrettyMembers<M...>(), layouts);
    return *this;
  }
  /// Lists fields whose references may be empty. For all others, strict content reports an empty reference.
  template <auto... M> Schema& Optional() {
    Fields<M...>();
    (Annotate<M>(MayBeEmpty()), ...);
    return *this;
  }
  /// Lists a field with a different name in files: `s.Named<&T::m_id>("idempotencyID")`.
  template <auto M> Schema& Named(std::string_view name) {
    const TypeInfo::FieldLayout layout = LayoutOf(M);
    m_type.AddFields(Detail::PrettyMembers<M>(), &layout, name);
    return *this;
  }

  /// Lists the functions that files and animations may call. They can't call any others.
  template <auto... M> Schema& Calls() {
    static_assert((FunctionOf<M>::s_isSimple && ...),
                  "files pass flags, numbers, enumerators, texts, colours and references");
    const Member::Function functions[] = {FunctionOf<M>::Make()...};
    m_type.AddCalls(Detail::PrettyMembers<M...>(), functions);
    return *this;
  }
  /// Lists the functions and fields that data binding can read. They can have any type.
  template <auto... M> Schema& Members() {
    const Member::Function functions[] = {FunctionOf<M>::Make()...};
    m_type.AddMembers(Detail::PrettyMembers<M...>(), functions);
    return *this;
  }

  /// Adds data to the class or to a member that was listed before. Attributes::Find returns it by its type.
  template <class Attribute> Schema& Annotate(Attribute attribute) {
    m_type.m_attributes.Put(std::move(attribute));
    return *this;
  }
  template <auto M, class Attribute> Schema& Annotate(const Attribute& attribute) {
    m_type.AnnotateAll(Detail::PrettyMembers<M>(), [&](Attributes& attributes) { attributes.Put(attribute); });
    return *this;
  }

private:
  template <auto M> using FunctionOf = decltype(Detail::FunctionOf<T, M>(M));

  /// Returns the field's type and its offset in T.
  template <class C, class F> static TypeInfo::FieldLayout LayoutOf(F C::*member) {
    return {&FieldTypeOf<F>, std::bit_cast<ptrdiff_t>(static_cast<F T::*>(member))};
  }

  TypeInfo& m_type;
};

template <class T> TypeInfo& DescriptionOf() {
  static TypeInfo& type = *[] {
    void* (*make)() = nullptr;
    if constexpr (std::default_initializable<T>) make = []() -> void* { return new T(); };
    auto* made = new TypeInfo(TypeName<T>(), typeid(T), make);  // never deleted
    Schema<T> schema(*made);
    if constexpr (std::derived_from<T, Component>) schema.Annotate(ComponentKind::Of<T>());
    if constexpr (requires { T::Describe(schema); }) T::Describe(schema);
    return made;
  }();
  return type;
}

}  // namespace Engine
