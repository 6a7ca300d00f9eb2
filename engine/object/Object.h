#pragma once
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <type_traits>

namespace Engine {

/// One entry for each slot an object can live in: the generation that a Ref must have to reach it. An odd generation
/// means that somebody lives there. Slot 0 belongs to nobody and stays 0. Of the 4 MB only the used pages exist.
inline constexpr uint32_t MaxObjects = 1u << 20;
inline constinit uint32_t g_generations[MaxObjects] = {};

/// A class that files, bindings or dumps should know declares `static void Describe(Schema<T>&)`
/// (engine/type/Schema.h).
template <class T> class Schema;

/// Base of everything that can be destroyed while others still point to it: nodes, components, assets. Whoever keeps
/// one beyond a callback keeps a Ref. Objects are made and destroyed on the main thread.
class Object {
public:
  Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  /// Runs once the object's fields were filled from a file.
  virtual void WhenLoaded() {}

  /// Never used twice, so it serves as a key even after the object's end.
  uint64_t Id() const { return uint64_t(m_generation) << 32 | m_slot; }

private:
  friend class RefBase;
  friend void Retire(const Object&);
  uint32_t m_slot, m_generation;
};

/// From now on every Ref to the object reads none. Its memory may stay for a while.
void Retire(const Object&);

/// Objects that are alive at present.
size_t CountObjects();

/// What an empty Ref throws when it is used.
[[noreturn]] void ThrowEmptyRef(const char* function);

/// The part of a Ref that doesn't depend on its type.
class RefBase {
public:
  explicit operator bool() const { return g_generations[m_slot] == m_generation; }

  /// 0 for a Ref that never held anything; stays readable when the object is gone.
  uint64_t Id() const { return m_slot ? uint64_t(m_generation) << 32 | m_slot : 0; }

  /// For loaders, which know the type only at run time: `as` is the object, seen as the type of this Ref.
  void SetRaw(void* as, const Object& object) {
    m_object = as;
    m_slot = object.m_slot;
    m_generation = object.m_generation;
  }

protected:
  void* m_object = nullptr;
  uint32_t m_slot = 0, m_generation = 1;
};

/// Reaches an object as long as it lives, and reads none from then on: `if (door) door->Open();`. Using an empty one
/// throws. T may be a base class, an interface, or a class that is only declared.
template <class T> class Ref : public RefBase {
public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template <class U>
  requires std::convertible_to<U*, T*> Ref(U* object) {
    if (!object) return;
    if constexpr (std::derived_from<U, Object>) {
      SetRaw(const_cast<std::remove_const_t<T>*>(static_cast<T*>(object)), *object);
    } else if (auto* o = dynamic_cast<const Object*>(object)) {
      SetRaw(const_cast<std::remove_const_t<T>*>(static_cast<T*>(object)), *o);
    }
  }
  template <class U>
  requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other) {
    if (U* object = other.Get()) {
      static_cast<RefBase&>(*this) = other;
      m_object = const_cast<std::remove_const_t<T>*>(static_cast<T*>(object));
    }
  }

  T* Get() const { return *this ? static_cast<T*>(m_object) : nullptr; }
  T* operator->() const {
    if (!*this) [[unlikely]]
      ThrowEmptyRef(__PRETTY_FUNCTION__);
    return static_cast<T*>(m_object);
  }
  T& operator*() const { return *operator->(); }

  /// Equal when both reach the same object; everything that reaches none is equal.
  template <class U> friend bool operator==(const Ref& a, const Ref<U>& b) {
    return (a ? a.Id() : 0) == (b ? b.Id() : 0);
  }
  template <class U> friend bool operator==(const Ref& a, U* b) { return a == Ref<U>(b); }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
};
template <class U> Ref(U*) -> Ref<U>;

}  // namespace Engine
