#pragma once
#include "base/binding/BoundValue.h"
#include "engine/type/Schema.h"

#include <span>

namespace Velk::Corvale::Loomark {
using namespace Engine;

// Attributes

/// Marks a class as a data interface. `Bindable` adds it.
struct LMCustom {};

/// Makes the manager announce a change of this member in every frame (or late in every frame), without checking whether
/// it has changed. `WhenEnabled` has no effect.
struct LMUpdate {
  enum class UpdateType { WhenEnabled, EveryFrame, EveryLateFrame };
  UpdateType m_updateType;
};

/// Marks the class that the injector creates if no manager is registered for one of its interfaces.
struct LMMock {};

// Members

/// Result and parameter types of a bindable member, and a function that calls any member with these types.
struct Signature {
  static constexpr size_t MaxParameters = 4;
  using Arguments = std::array<BoundValue, MaxParameters>;

  SuperType m_result;
  std::vector<SuperType> m_parameters;
  /// Calls a member. `owner` is the manager, cast to the interface that declares the member.
  BoundValue (*m_invoke)(const Member& member, void* owner, const BoundValue* arguments, ResultBuffer& buffer);

  /// Returns the signature of a member, or null unless `Bindable` listed it.
  static const Signature* Of(const Member& member);

  template <class T, auto M, class R, class... A> static void Add(Engine::Detail::MemberFunction<T, M, R, A...>*) {
    static_assert(sizeof...(A) <= MaxParameters);
    Add(typeid(R(A...)), {SuperType::Create<R>(), {SuperType::Create<A>()...}, &Invoke<R, A...>});
  }

private:
  static void Add(const std::type_info& function, Signature signature);

  template <class R, class... A>
  static BoundValue Invoke(const Member& member, void* owner, const BoundValue* arguments, ResultBuffer& buffer) {
    const auto function = reinterpret_cast<R (*)(void*, A...)>(member.m_function.m_typed);
    return [&]<size_t... I>(std::index_sequence<I...>)->BoundValue {
      if constexpr (std::is_void_v<R>) {
        function(member.In(owner), Unbox<A>(arguments[I])...);
        return {};
      } else {
        return Box(function(member.In(owner), Unbox<A>(arguments[I])...), buffer);
      }
    }
    (std::index_sequence_for<A...>());
  }
};

/// Makes I a data interface, and lists the members that bindings may read and call. The type descriptor, the managers'
/// getters and the compiled table all use this list:
///
///     void IScore::Describe(Schema<IScore>& s) { Bindable<&IScore::Points, &IScore::TeamName, &IScore::Restart>(s); }
template <auto... M, class I> void Bindable(Schema<I>& schema) {
  schema.Annotate(LMCustom());
  schema.template Members<M...>();
  (Signature::Add(static_cast<decltype(Engine::Detail::FunctionOf<I, M>(M))*>(nullptr)), ...);
}

inline bool IsDataInterface(const TypeInfo* type) { return type && type->GetAttributes().Find<LMCustom>(); }

}  // namespace Velk::Corvale::Loomark
