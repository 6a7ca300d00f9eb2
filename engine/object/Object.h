#pragma once
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <type_traits>

namespace Engine {

/// The current generation of each slot in which an object can live. A Ref is valid if it has the same generation. An
/// odd generation means that the slot is in use. Slot 0 is never used and stays 0. The array takes 4 MB of address
/// space, but only the pages that are used take memory.
inline constexpr uint32_t MaxObjects = 1u << 20;
inline constinit uint32_t g_generations[MaxObjects] = {};

/// A class that files, bindings or dumps should know declares `static void Describe(Schema<T>&)`
/// (engine/type/Schema.h).
template <class T> class Schema;

/// Base class of everything that can be destroyed while other objects still refer to it: nodes, components, assets. To
/// keep a reference beyond a callback, use a Ref. Objects are created and destroyed on the main thread.
class Object {
public:
  Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  /// Called after the object's fields have been read from a file.
  virtual void WhenLoaded() {}

  /// Unique and never reused, so it can serve as a key even after the object was destroyed.
  uint64_t Id() const { return uint64_t(m_generation) << 32 | m_slot; }

private:
  friend class RefBase;
  friend void Invalidate(const Object&);
  uint32_t m_slot, m_generation;
};

/// Makes every Ref to the object null. Its memory may be freed later.
void Invalidate(const Object&);

/// Number of objects that currently exist.
size_t CountObjects();

/// Throws the exception for using an empty Ref.
[[noreturn]] void ThrowEmptyRef(const char* function);

/// The part of a Ref that doesn't depend on its type.
class RefBase {
public:
  explicit operator bool() const { return g_generations[m_slot] == m_generation; }

  /// The object's id, also after the object was destroyed. 0 if the Ref never referred to an object.
  uint64_t Id() const { return m_slot ? uint64_t(m_generation) << 32 | m_slot : 0; }

  /// For loaders, which know the type only at run time. `as` points to the object, converted to the type of this Ref.
  void SetRaw(void* as, const Object& object) {
    m_object = as;
    m_slot = object.m_slot;
    m_generation = object.m_generation;
  }

protected:
  void* m_object = nullptr;
  uint32_t m_slot = 0, m_generation = 1;
};

/// A weak reference to an object, which becomes null when the object is destroyed: `if (door) door->Open();`.
/// Dereferencing a null Ref throws. T may be a base class, an interface, or a class that is only declared.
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

  /// Equal when both refer to the same object. All null references are equal.
  template <class U> friend bool operator==(const Ref& a, const Ref<U>& b) {
    return (a ? a.Id() : 0) == (b ? b.Id() : 0);
  }
  template <class U> friend bool operator==(const Ref& a, U* b) { return a == Ref<U>(b); }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
};
template <class U> Ref(U*) -> Ref<U>;

}  // namespace Engine
